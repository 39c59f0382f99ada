#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Disables the camera on its object while a menu covers the whole picture.
class CoveredCamera : public engine::Component
{
public:
    std::vector<std::string> menus; ///< that cover everything

    static void Describe(engine::Fields<CoveredCamera>& fields);

protected:
    void OnCreate() override;

private:
    void SetCovered(const std::string& menu, bool isCovered);
};
}
