#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Makes the GUI camera on its object show at least this width: on a narrow screen everything gets smaller, so that it fits.
class LeastScreenWidth : public engine::Component
{
public:
    float width = 186;  ///< world units
    float height = 120; ///< on a screen that is wide enough

    static void Describe(engine::Fields<LeastScreenWidth>& fields);

protected:
    void OnCreate() override;

private:
    void Fit();
};
}
