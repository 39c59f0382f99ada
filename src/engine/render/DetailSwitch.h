#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Renderer;

/// Shows a simpler model of the same thing from afar.
class DetailSwitch : public Component
{
public:
    Handle<SceneObject> near;
    Handle<SceneObject> far;
    float distance = 60; ///< metres from the main camera to the middle of the near one's box, at full detail

    static void Describe(Fields<DetailSwitch>& fields);
    /// Of the far one, also while the near one is shown: the same outline in few triangles.
    const Handle<Renderer>& Plain() const { return plain; }

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    Vector3 middle; ///< from the own object, which may move
    Handle<Renderer> plain;
};
}
