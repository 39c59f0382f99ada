// Rewinds the damage that a crash has done to a car. Only templates refer to this class.
#include "CarDamage.h"
#include "CarDamageBones.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/MeshRenderer.h"
#include "mission/recording/IntervalFrameRecorder.h"

using namespace engine;

namespace Trevalo
{
namespace
{
// Hands the recorder a way to read and to write back each value that damage changes, for whichever
// of the two damage components the car has.
class DamageStateRecorder : public IntervalFrameRecorder
{
public:
    static constexpr int updateOrder = UpdateOrder::Follower + 1; ///< starts after the components that list what can be dented

protected:
    void ListValues() override
    {
        if (const Handle<CarDamage> damage = Get<CarDamage>())
        {
            // Relies on the filtered list that CarDamage makes in its OnStart; meshes added later
            // would not be rewound.
            for (const Handle<MeshRenderer>& shown : damage->meshFilters)
                Changes<&MeshRenderer::SharedMesh, &MeshRenderer::SetSharedMesh>(*shown);
            if (const Handle<MeshCollider> form = damage->meshCollider)
                Changes([form] { return form->Mesh(); },
                        [form](const std::shared_ptr<Mesh>& mesh) {
                            // Dents swap in a new mesh instead of changing the old one, so
                            // comparing the pointers is enough to see a change.
                            if (mesh != form->Mesh())
                                form->SetMesh(mesh); // rebuilds the collider
                        });
        }
        if (const Handle<CarDamageBones> damage = Get<CarDamageBones>())
        {
            Changes<&CarDamageBones::carHitPoints>(*damage);
            // The parts are captured by reference, so deformableParts must not grow, shrink or be
            // reordered from here on.
            for (DeformablePart& part : damage->deformableParts)
                ListPart(damage, part);
        }
    }

private:
    void ListPart(const Handle<CarDamageBones>& damage, DeformablePart& part)
    {
        // Written through PutBack, so that the part and its fallen copy are shown or hidden to
        // match the hit points.
        Changes([&part] { return part.hitPoints; }, [damage, &part](float hitPoints) { damage->PutBack(part, hitPoints); });
        Changes<&MeshRenderer::SharedMesh, &MeshRenderer::SetSharedMesh>(*part.meshFilter);
        // Local places, so that rewinding a dent doesn't depend on where the car stands.
        for (const Handle<SceneObject>& bone : part.bones)
            Changes([bone] { return bone->LocalPosition(); }, [bone](const Vector3& place) { bone->SetLocalPosition(place); });
    }
};

const Registered<DamageStateRecorder> registered;
}
}
