#include "FrameValues.h"

#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/Light.h"

#include <OgreGpuProgramManager.h>

#include <array>

namespace engine
{
Vector4 ToLinear(const Color& color)
{
    const auto linear = [](float c) { return c <= 0.04045f ? c / 12.92f : std::pow((c + 0.055f) / 1.055f, 2.4f); };
    return {linear(color.r), linear(color.g), linear(color.b), color.a};
}

namespace
{
/// As in content/shaders/frame.glsl.
constexpr const char* names[] = {"cameraPosition", "cameraRight",    "cameraUp",      "sunDirection",
                                 "sunColor",       "ambientSky",     "ambientEquator", "ambientGround",
                                 "fogColor",       "fogRange",       "clock"};

Vector4 Pack(const Vector3& v) { return {v.x, v.y, v.z, 0}; }
}

FrameValues::FrameValues() : shared(Ogre::GpuProgramManager::getSingleton().createSharedParameters("frame"))
{
    for (const char* name : names)
        shared->addConstantDefinition(name, Ogre::GCT_FLOAT4);
}

void FrameValues::Set(const Camera& camera, const Environment& environment, const Light* sun, float time)
{
    const SceneObject& object = camera.Object();
    const float fogLength = std::max(environment.fogEnd - environment.fogStart, 0.01f);
    const std::array<Vector4, std::size(names)> values{
        Pack(object.Position()),
        Pack(object.Right()),
        Pack(object.Up()),
        Pack(sun ? -sun->Object().Forward() : Vector3::Up()),
        sun ? ToLinear(sun->color) * sun->intensity : Vector4{},
        ToLinear(environment.ambientSky),
        ToLinear(environment.ambientEquator),
        ToLinear(environment.ambientGround),
        ToLinear(environment.fogColor),
        {environment.fogStart, 1 / fogLength, environment.fog ? environment.fogMost : 0, 0},
        {time, 0, 0, 0},
    };
    for (std::size_t i = 0; i < values.size(); ++i)
        shared->setNamedConstant(names[i], &values[i].x, 4);
}
}
