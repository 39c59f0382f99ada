#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

#include <memory>
#include <string>

namespace engine
{
class Material;
}

namespace Trevalo
{
/// The light of one time of day.
class TimeProperties : public engine::Component
{
public:
    std::string timeName;
    engine::Color grad1;  ///< light from the sky,
    engine::Color grad2;  ///< from the horizon
    engine::Color grad3;  ///< and from the ground
    engine::Color fogCol; ///< of the haze, and the sky's tint
    engine::Color lightColor;
    std::shared_ptr<engine::Material> skybox;
    float skyboxExposure = 1;
    float hazeEnd = 560; ///< metres
    float hazeMost = 0.7f;
    engine::Color windows{0, 0, 0}; ///< of lamps and lit windows
    bool isDark = false;            ///< street lamps and headlights are on
    float wet = 0;                  ///< 0 to 1: how much the roads shine

    static void Describe(engine::Fields<TimeProperties>& fields);
};
}
