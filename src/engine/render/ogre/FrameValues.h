#pragma once

#include "Fingerprint.h"
#include "engine/math/Color.h"
#include "engine/math/Matrix4.h"

#include <OgreGpuProgramParams.h>

namespace engine
{
class Camera;
class Light;
struct Environment;

/// What all programs know of the camera that draws, the light, the haze and the shadows.
class FrameValues
{
public:
    FrameValues();

    void Set(const Camera& camera, const Environment& environment, const Light* sun, float time);
    /// By its name in content/shaders.
    void Set(const char* name, const Vector4& value) { shared->setNamedConstant(name, &value.x, 4); }
    /// All but the time.
    void AddTo(Fingerprint& fingerprint) const;
    /// Gives them to a program.
    void AddTo(Ogre::GpuProgramParameters& parameters) const { parameters.addSharedParameters(shared); }

private:
    Ogre::GpuSharedParametersPtr shared;
};

/// From a picture's values to amounts of light.
Vector4 ToLinear(const Color& color);
}
