#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Makes the GUI camera beside it show at least so much: on a narrow screen everything is smaller, so that it has room.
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
