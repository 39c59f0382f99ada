#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/Vehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float seen = 25, gone = 12;   ///< horizontal metres from the camera: fully visible, and gone
constexpr float near = 20, there = 12;  ///< the same from the vehicle, which the camera watches from further away when it backs up
constexpr float raised = 3.5, far = 60; ///< metres that the arrow rises, over awnings and cars, when the vehicle is `far` metres away

/// Fades out the arrow and the beam over a goal as the player comes near, where they would block the view.
class GoalBeacon : public Component
{
public:
    Handle<SceneObject> arrow;
    Handle<Renderer> beam;

    static void Describe(Fields<GoalBeacon>& fields) { fields.Add<&GoalBeacon::arrow, &GoalBeacon::beam>(); }

protected:
    void OnLateUpdate() override
    {
        const Handle<Camera> camera = Camera::Main();
        if (!camera)
            return;
        if (const Handle<Vehicle> vehicle = PlayersVehicle()) // none on the end screen
            distance = Distance(vehicle->Position(), Position());
        const float view = Length(Scale(camera->Position() - Position(), {1, 0, 1})); // from above the beam would veil the picture
        const float share = std::min(InverseLerp(gone, seen, view), InverseLerp(there, near, distance));
        arrow->SetLocalScale(Vector3::One() * share); // opaque, so it shrinks instead of fading
        arrow->Parent()->SetLocalPosition(Vector3::Up() * raised * InverseLerp(near, far, distance));
        beam->perDraw.SetColor("_Color", beam->SharedMaterial()->Color("_Color").WithAlpha(share));
    }

private:
    float distance = near; ///< metres from the vehicle
};

const Registered<GoalBeacon> registered;
}
}
