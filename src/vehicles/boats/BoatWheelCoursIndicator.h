#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// A marker that follows the steering wheel, a little late.
class BoatWheelCoursIndicator : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> wheelTrans;
    float lerpSpeed = 2;

    static void Describe(engine::Fields<BoatWheelCoursIndicator>& fields);

protected:
    void OnEnable() override;
    void OnUpdate() override;
};
}
