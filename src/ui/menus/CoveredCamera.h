#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Rests the camera beside it while a menu covers its whole picture.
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
