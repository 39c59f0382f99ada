#include "engine/animation/Animator.h"
#include "engine/math/Approach.h"
#include "engine/physics/RigidBody.h"

using namespace engine;

// Only files in content/ use this class.
namespace Trevalo
{
namespace
{
/// Lays a stranded boat's model over on the sand, and rights it as the floating body is pulled away. The sailor on it then sits down.
class Aground : public Component
{
public:
    Handle<Animator> sailor;
    float way = 6; ///< metres of movement until the model is upright

    static void Describe(Fields<Aground>& fields) { fields.Add<&Aground::sailor, &Aground::way>(); }

protected:
    void OnStart() override
    {
        body = FindAbove<RigidBody>();
        start = body->Position();
        place = Object().LocalPosition();
        lean = Object().LocalRotation();
    }
    void OnUpdate() override
    {
        const float afloat = Clamp01(Distance(body->Position(), start) / way);
        Object().SetLocalPosition(place * (1 - afloat));
        Object().SetLocalRotation(Slerp(lean, Quaternion(), afloat));
        sailor->SetBool("isAboard", afloat == 1);
    }

private:
    Handle<RigidBody> body;
    Vector3 start, place;
    Quaternion lean;
};
const Registered<Aground> registered;
}
}
