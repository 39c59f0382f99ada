#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
/// Can mirror the picture of the camera on its object.
class InvertCamera : public engine::Component
{
public:
    /// Toggles the mirroring.
    void Invert();

protected:
    void OnStart() override;

private:
    void Mirror();

    engine::Handle<engine::Camera> camera;
    bool invert = false;
};
}
