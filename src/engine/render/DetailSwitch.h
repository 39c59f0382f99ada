#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Renderer;

/// Level of detail: shows a simpler model from afar.
class DetailSwitch : public Component
{
public:
    Handle<SceneObject> near;
    Handle<SceneObject> far;
    float distance = 60; ///< metres from the main camera to the middle of the near one's box, at full detail

    static void Describe(Fields<DetailSwitch>& fields);
    /// Renderer of the far model, even while the near one is shown: the same outline in few triangles.
    const Handle<Renderer>& Plain() const { return plain; }

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    Vector3 middle; ///< relative to this object, which may move
    Handle<Renderer> plain;
};
}
