/*
 * Tracks the damage of a car as a whole and of its parts. OnStart keeps the starting hit points,
 * vertices and bone places as the reference for later. A contact that counts as an impact dents
 * the parts near it, and those it reached lose hit points; at half they hang loose, and at 0
 * detachable ones are replaced by a falling copy. The car's own hit points drop with each impact,
 * weighted by the sides involved. Two small components serve this: one makes an object follow a
 * bone, the other lets a fallen copy come to rest.
 */
#include "CarDamageBones.h"

#include "VehicleDamageManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/data/Log.h"
#include "engine/physics/Contact.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Layers.h"

#include <span>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CarDamageBones, BoneTransform, DetachedPart> registered;

/// Angle between two directions, seen from above.
float FlatAngle(Vector3 a, Vector3 b)
{
    a.y = b.y = 0;
    return Angle(a, b);
}

std::span<const ContactPoint> PointsOf(const Contact& contact) { return {contact.points.data(), std::size_t(contact.pointCount)}; }

// A part that isn't detachable is never off, so it stays loose even at 0 hit points.
bool IsLoose(const DeformablePart& part)
{
    return part.meshFilter && !part.critical && !part.IsOff() && part.hitPoints <= part.maxHitPoints / 2;
}

/// A part's only clip shows it hanging loose.
void PlayLoose(SceneObject& part, float speed)
{
    const Handle<ClipPlayer> player = part.Get<ClipPlayer>();
    if (!player || player->clips.empty())
        return;
    player->SetSpeed(player->clips[0]->name, speed);
    player->Play(player->clips[0]->name);
}

void StopLoose(SceneObject& part)
{
    const Handle<ClipPlayer> player = part.Get<ClipPlayer>();
    if (!player || !player->IsPlaying())
        return;
    // Stopping alone could leave the part in mid-swing, so the clip's first pose is applied as
    // well. A playing clip implies that clips isn't empty.
    player->Stop();
    player->Sample(player->clips[0]->name, 0);
}
}

void DeformablePart::Describe(Fields<DeformablePart>& fields)
{
    fields.Add<&DeformablePart::meshFilter, &DeformablePart::hitPoints, &DeformablePart::detachable, &DeformablePart::critical,
               &DeformablePart::deformable, &DeformablePart::bones>();
}

void CarDamageBones::Describe(Fields<CarDamageBones>& fields)
{
    fields.Add<&CarDamageBones::deformableParts, &CarDamageBones::dents, &CarDamageBones::impacts, &CarDamageBones::maxBoneDeform,
               &CarDamageBones::minimalAnimVel, &CarDamageBones::forntAngleWide, &CarDamageBones::backAngleWide,
               &CarDamageBones::forntDamageMultiplayer, &CarDamageBones::sideDamageMultiplayer, &CarDamageBones::backDamageMultiplayer,
               &CarDamageBones::attackForntDamageMultiplayer, &CarDamageBones::attackBackDamageMultiplayer,
               &CarDamageBones::carMaxHitPoints, &CarDamageBones::bounceBackSleepCap, &CarDamageBones::bounceBackSpeed>();
}

void CarDamageBones::OnStart()
{
    carHitPoints = carMaxHitPoints;
    for (DeformablePart& part : deformableParts)
    {
        // The hit points set in the scene count as the full amount; later code compares with them
        // and repairs up to them.
        part.maxHitPoints = part.hitPoints;
        // Only a part without bones has its vertices dented, so only then are they stored, and
        // such a part must have a mesh.
        if (part.bones.empty())
            part.originalMeshData = Dents(part.meshFilter->SharedMesh()->Vertices());
        // Filled in the order of bones, since DeformBones pairs the two lists by index.
        for (const Handle<SceneObject>& bone : part.bones)
            part.originalBones.push_back(bone->LocalPosition());
    }
    VehicleDamageManager::Instance().Init();
}

void CarDamageBones::OnContactBegin(const Contact& contact)
{
    const std::optional<Impact> impact = Impact::Of(contact, Object(), impacts);
    if (!impact)
        return;
    const float magnitude = Length(impact->push);
    // A part at 0 hit points is spent and ignored, while a critical one can be dented forever. A
    // deformable part counts as hit if something in it moved, a rigid one if a contact point came
    // near it.
    for (DeformablePart& part : deformableParts)
        if (part.meshFilter && (part.critical || part.hitPoints > 0) &&
            (part.deformable ? DeformPart(part, contact, magnitude) : WasPartHit(part, contact)))
            Damage(part, magnitude);

    const Handle<CarDamageBones> other = contact.object ? contact.object->Get<CarDamageBones>() : nullptr;
    // The car pays for each impact, even if it reached none of the parts.
    carHitPoints = std::max(carHitPoints - magnitude * WeightOf(*impact, other), 0.0f);
    if (carHitPoints == 0)
        Log().Info(Object().Name() + "CAR DESTROYED");
}

float CarDamageBones::WeightOf(const Impact& impact, const Handle<CarDamageBones>& other) const
{
    // With the default angles, a velocity at 170° to the car's forward direction is beyond 180 -
    // 45 = 135 and counts as a front hit (1.1). One at 30° is below 45 and hits the back (0.4),
    // and one at 90° hits the side (0.7).
    const float angle = FlatAngle(impact.velocity, Object().Forward());
    const float weight = angle > 180 - forntAngleWide ? forntDamageMultiplayer
                         : angle < backAngleWide      ? backDamageMultiplayer
                                                      : sideDamageMultiplayer;
    if (!other)
        return weight;
    // The same front test seen from the other car: the velocity is reversed and that car's own
    // angle applies.
    const bool byItsFront = FlatAngle(-impact.velocity, other->Object().Forward()) > 180 - other->forntAngleWide;
    return weight * (byItsFront ? other->attackForntDamageMultiplayer : other->attackBackDamageMultiplayer);
}

bool CarDamageBones::DeformPart(DeformablePart& part, const Contact& collision, float collisionMagnitude)
{
    if (!part.bones.empty())
        return DeformBones(part, collision, collisionMagnitude);
    bool moved = false;
    const SceneObject& shown = part.meshFilter->Object();
    for (const ContactPoint& point : PointsOf(collision))
    {
        // The dent goes towards the car's position, whatever the direction of the blow; the impact
        // gives only its strength.
        const Vector3 inwards = shown.DirectionToLocal(Normalized(Position() - point.point));
        moved |= part.originalMeshData.Push(*part.meshFilter, shown.PointToLocal(point.point), inwards * collisionMagnitude, dents);
    }
    return moved;
}

bool CarDamageBones::DeformBones(DeformablePart& part, const Contact& collision, float collisionMagnitude)
{
    bool moved = false;
    for (std::size_t i = 0; i < part.bones.size(); ++i)
    {
        SceneObject& bone = *part.bones[i];
        const Vector3 place = bone.Position();
        if (std::ranges::none_of(PointsOf(collision),
                                 [&](const ContactPoint& point) { return Distance(point.point, place) < dents.radius; }))
            continue;
        // Each bone within the radius moves equally far, without fading towards the edge. The
        // noise depends on the bone's starting place, so it points the same way in every hit.
        bone.SetPosition(place + Normalized(Position() - place) * (collisionMagnitude / dents.radius) +
                         Jitter(part.originalBones[i]) * dents.noise);
        const Vector3 way = bone.LocalPosition() - part.originalBones[i];
        // Keeps the bone within maxBoneDeform of its starting place, however many hits add up. A
        // way of 0.25 with a limit of 0.1 is scaled by 0.4. The lower bound of 0.0001 avoids a
        // division by zero for a bone that hasn't moved.
        bone.SetLocalPosition(part.originalBones[i] + way * std::min(1.0f, maxBoneDeform / std::max(Length(way), 0.0001f)));
        moved = true;
    }
    return moved;
}

// Vertices are compared in the part's own space and as they are now, bones in world space. One
// contact point near either is enough.
bool CarDamageBones::WasPartHit(const DeformablePart& part, const Contact& collision) const
{
    const SceneObject& shown = part.meshFilter->Object();
    return std::ranges::any_of(PointsOf(collision), [&](const ContactPoint& point) {
        return part.originalMeshData.IsNear(part.meshFilter->SharedMesh()->Vertices(), shown.PointToLocal(point.point), dents.radius) ||
               std::ranges::any_of(part.bones,
                                   [&](const Handle<SceneObject>& bone) { return Distance(bone->Position(), point.point) < dents.radius; });
    });
}

void CarDamageBones::Damage(DeformablePart& part, float collisionMagnitude)
{
    if (part.critical)
        return;
    // A part that starts with 0.5 and loses 0.2 per hit has 0.3 after the first, still firm. The
    // second leaves 0.1, below half, and it hangs loose; the third takes it to 0, and it falls off
    // if detachable.
    part.hitPoints = std::max(part.hitPoints - collisionMagnitude, 0.0f);
    if (part.hitPoints <= 0 && part.detachable)
        DetachPart(part);
    else if (IsLoose(part))
        PlayLoose(part.meshFilter->Object(), 1);
}

/// Hides the part and drops a copy of it, so that a rewind can bring the part back.
void CarDamageBones::DetachPart(DeformablePart& part)
{
    SceneObject& object = part.meshFilter->Object();
    Log().Info("part:" + object.Name() + ":" + object.Name());
    // Done before copying, so that the copy is taken from the resting pose.
    StopLoose(object);
    // A copy can remain from an earlier fall that was rewound; removing it leaves at most one per
    // part.
    if (part.fallen)
        part.fallen->Destroy();
    part.fallen = object.Copy({.position = object.Position(), .rotation = object.Rotation(), .parent = &Object().Root()});
    // Hidden only after the copy is made, so that the copy starts out active.
    object.SetActive(false);
    part.fallen->SetLayerBelow(Layers::Current().Index("IgnoreVehicleCollisions")); // touching the car's own door is no crash
    const Handle<MeshCollider> form = part.fallen->Add<MeshCollider>();
    form->SetConvex(true);
    form->SetMesh(part.meshFilter->SharedMesh());
    const Handle<RigidBody> body = part.fallen->Add<RigidBody>();
    body->SetMass(1);
    // Half the car's speed at that spot plus a small hop: at 20 m/s the part leaves with 10 m/s
    // and drops behind the car.
    body->SetVelocity(Get<RigidBody>()->VelocityAt(object.Position()) * 0.5f + Vector3::Up());
    part.fallen->Add<DetachedPart>();
}

void CarDamageBones::PutBack(DeformablePart& part, float hitPoints) const
{
    // Must come first, because IsOff and IsLoose below read it. Either the part or its copy is
    // then shown, never both. A part that is loose again gets its animation from the next
    // OnUpdate.
    part.hitPoints = hitPoints;
    SceneObject& object = part.meshFilter->Object();
    object.SetActive(!part.IsOff());
    if (part.fallen)
        part.fallen->SetActive(part.IsOff());
    if (!IsLoose(part))
        StopLoose(object);
}

void CarDamageBones::OnUpdate()
{
    // At speed 0 the clip stays applied but stands still, so a loose part keeps hanging on a
    // parked car.
    const float speed = Length(Get<RigidBody>()->Velocity()) > minimalAnimVel ? 1 : 0;
    for (const DeformablePart& part : deformableParts)
        if (IsLoose(part))
            PlayLoose(part.meshFilter->Object(), speed);
    if (!repair)
        return;
    repair = false;
    for (DeformablePart& part : deformableParts)
    {
        // A repair doesn't bring back fallen parts; PutBack does that.
        if (part.IsOff())
            continue;
        // Hit points return in full at once, while the mesh needs several frames to spring back.
        part.hitPoints = part.maxHitPoints;
        if (part.meshFilter && part.bones.empty() &&
            !part.originalMeshData.Restore(*part.meshFilter, GameTime().Delta() * bounceBackSpeed, bounceBackSleepCap))
            repair = true;
    }
}

void BoneTransform::Describe(Fields<BoneTransform>& fields)
{
    fields.Add<&BoneTransform::targetTransform, &BoneTransform::positionAxis, &BoneTransform::rotationAxis>();
}

void BoneTransform::OnUpdate()
{
    Object().SetPosition(Scale(targetTransform->Position(), positionAxis));
    // Factors of 0 and 1 give a steady result. As the object's own angles are scaled again in each
    // update, 0.5 would turn 40° into 20° and then 10°.
    Object().SetEulerAngles(Scale(Object().EulerAngles(), rotationAxis));
}

void DetachedPart::Pause(bool isPaused)
{
    const Handle<RigidBody> body = Get<RigidBody>();
    body->SetKinematic(isPaused);
    isPaused ? body->Sleep() : body->Wake();
}

void DetachedPart::OnUpdate()
{
    const Handle<RigidBody> body = Get<RigidBody>();
    // A paused part sleeps too, but is kinematic. Without that check, a pause in mid-fall would
    // switch its collisions off for good.
    if (!body->IsSleeping() || body->IsKinematic())
        return;
    body->SetDetectsCollisions(false);
    // Without a collider, gravity would pull the part through the road if something woke it.
    body->SetUsesGravity(false);
    Get<MeshCollider>()->SetEnabled(false);
}
}
