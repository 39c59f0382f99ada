#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float seen = 25, gone = 12; ///< metres from the camera

/// The arrow and the beam over a goal lead there from afar; near by they would stand in the way.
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
        const float share = InverseLerp(gone, seen, Distance(camera->Position(), Position()));
        arrow->SetLocalScale(Vector3::One() * share); // of solid metal: it can't turn pale
        beam->perDraw.SetColor("_Color", Color{1, 1, 1, share});
    }
};

const Registered<GoalBeacon> registered;
}
}
