#pragma once

#include "engine/object/Component.h"

namespace engine
{
/// Shows a simpler model of the same thing from afar.
class DetailSwitch : public Component
{
public:
    Handle<SceneObject> near;
    Handle<SceneObject> far;
    float distance = 60; ///< metres from the main camera to the middle of the near one's box, at full detail

    static void Describe(Fields<DetailSwitch>& fields);

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    Vector3 middle;
};
}
