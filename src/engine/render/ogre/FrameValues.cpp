/*
 * Fills the block of values that shaders share under the name "frame". The constructor defines the
 * names, which must come before the first Set(); Set() then derives the values from one camera,
 * the environment and the sun. AddTo() feeds them to a fingerprint, so that a picture is drawn
 * again when one of them differs.
 */
#include "FrameValues.h"

#include "Foreground.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "engine/render/Light.h"

#include <OgreGpuProgramManager.h>

namespace engine
{
Vector4 ToLinear(const Color& color)
{
    // The sRGB curve, straight near black: 0.5 becomes about 0.214. Opacity is linear already and
    // stays as it is.
    const auto linear = [](float c) { return c <= 0.04045f ? c / 12.92f : std::pow((c + 0.055f) / 1.055f, 2.4f); };
    return {linear(color.r), linear(color.g), linear(color.b), color.a};
}

namespace
{
Vector4 Pack(const Vector3& v) { return {v.x, v.y, v.z, 0}; }
}

FrameValues::FrameValues() : shared(Ogre::GpuProgramManager::getSingleton().createSharedParameters("frame"))
{
    // "clock" has to remain the last name, because AddTo() leaves out the last four numbers. With
    // three names there would be 12 numbers, and 0 to 7 would count.
    for (const char* name :
         {"cameraPosition", "cameraRight",    "cameraUp",      "cameraForward", "cameraSpread", "sunDirection", "sunColor",
          "ambientSky",     "ambientEquator", "ambientGround", "fogColor",      "fogRange",     "sunRight",     "sunUp",
          "sunDepth",       "shadowMap0",     "shadowMap1",    "shadowMap2",    "shadowPixels", "hidingTree",   "treesAtEye",
          "bentHedge",      "kept",           "roofs",         "clock"})
        shared->addConstantDefinition(name, Ogre::GCT_FLOAT4);
}

void FrameValues::Set(const Camera& camera, const Environment& environment, const Light* sun, float time)
{
    const SceneObject& object = camera.Object();
    const Matrix4 projection = camera.Projection();
    Set("cameraPosition", Pack(object.Position()));
    Set("cameraRight", Pack(object.Right()));
    Set("cameraUp", Pack(object.Up()));
    Set("cameraForward", Pack(object.Forward()));
    // The inverse of the projection's scale: a scale of 2 gives 0.5, the sideways step per unit of
    // depth at the picture's edge.
    Set("cameraSpread", {1 / projection.columns[0].x, 1 / projection.columns[1].y, 0, 0});
    // Points towards the sun, against its light. Without a sun it is up, and the black colour
    // below makes it harmless.
    Set("sunDirection", Pack(sun ? -sun->Object().Forward() : Vector3::Up()));
    Set("sunColor", sun ? ToLinear(sun->color) * sun->intensity : Vector4{});
    Set("ambientSky", ToLinear(environment.ambientSky) * environment.ambientIntensity);
    Set("ambientEquator", ToLinear(environment.ambientEquator) * environment.ambientIntensity);
    Set("ambientGround", ToLinear(environment.ambientGround) * environment.ambientIntensity);
    Set("fogColor", ToLinear(environment.fogColor));
    // The cameras of maps and the GUI are far away, but see no haze.
    const bool fog = environment.fog && !camera.orthographic;
    // Passes the inverse of the fog's length, so shaders multiply instead of divide: from 100 to
    // 300 gives 0.005. The lower limit of 0.01 prevents a division by zero when start and end
    // coincide.
    Set("fogRange", {environment.fogStart, 1 / std::max(environment.fogEnd - environment.fogStart, 0.01f), fog ? environment.fogMost : 0,
                     fog ? 4 / camera.farClip : 0});
    Set("hidingTree", environment.hidingTree);
    Set("treesAtEye", environment.treesAtEye);
    Set("bentHedge", environment.bentHedge);
    Set("kept", Foreground(camera, environment).Circle());
    // Follows the same rule as Foreground: roofs open for the watching camera alone.
    Set("roofs", environment.watcher == &camera ? environment.openRoofs : Vector4());
    Set("clock", {time, environment.seaLevel, environment.swell, environment.marksFloat ? 1.0f : 0.0f});
}

void FrameValues::AddTo(Fingerprint& fingerprint) const
{
    const auto& numbers = shared->getFloatConstantList();
    for (std::size_t i = 0; i + 4 < numbers.size(); ++i) // leaves out the clock, which is the last one
        fingerprint.Add(numbers[i]);
}
}
