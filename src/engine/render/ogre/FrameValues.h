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

/// Shader constants that all programs share: the present camera, the light, the haze and the shadows.
class FrameValues
{
public:
    FrameValues();

    void Set(const Camera& camera, const Environment& environment, const Light* sun, float time);
    /// Sets a constant by its name in content/shaders.
    void Set(const char* name, const Vector4& value) { shared->setNamedConstant(name, &value.x, 4); }
    /// Adds all constants but the time.
    void AddTo(Fingerprint& fingerprint) const;
    /// Makes the constants available to a program.
    void AddTo(Ogre::GpuProgramParameters& parameters) const { parameters.addSharedParameters(shared); }

private:
    Ogre::GpuSharedParametersPtr shared;
};

/// Converts sRGB to linear light.
Vector4 ToLinear(const Color& color);
}
