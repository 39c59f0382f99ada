#pragma once

#include "engine/math/Vector3.h"
#include "vehicles/driver/InputControll.h"

namespace Trevalo
{
/// Pulled while it is held.
class HandBrake : public InputControll
{
public:
    engine::Handle<engine::SceneObject> model; ///< a lever to turn; may be missing
    engine::Vector3 targetRotation;            ///< of the lever when it is pulled, degrees

    static void Describe(engine::Fields<HandBrake>& fields);

protected:
    void OnStart() override;
    void OnDisable() override { SetValue(0); }

private:
    void Set(bool pulled);

    engine::Vector3 startRotation;
};
}
