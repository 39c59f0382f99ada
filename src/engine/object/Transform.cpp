/*
 * Stores poses relative to the parent and derives the world matrix only when it is read. The world
 * setters convert their values through the parent and end in a local setter, which marks the
 * matrix as stale, tells the watchers and passes the mark down to the children. LocalToWorld
 * refreshes stale ancestors first, so nothing below a stale transform counts as fresh.
 */
#include "Transform.h"

namespace engine
{
namespace
{
Vector3 Divide(const Vector3& a, const Vector3& b)
{
    // A parent scale of 0 gives 0 rather than infinity; 6 under a parent of 2 gives 3.
    const auto part = [](float x, float y) { return y == 0 ? 0 : x / y; };
    return {part(a.x, b.x), part(a.y, b.y), part(a.z, b.z)};
}
}

void Transform::SetLocalPosition(const Vector3& value)
{
    localPosition = value;
    MarkMoved();
}

void Transform::SetLocalRotation(const Quaternion& value)
{
    localRotation = value;
    MarkMoved();
}

void Transform::SetLocalScale(const Vector3& value)
{
    localScale = value;
    MarkMoved();
}

void Transform::MarkMoved()
{
    ++version;
    // Everything below is stale already and the watchers have been told, so a run of changes
    // without a read walks the subtree once.
    if (stale)
        return;
    stale = true;
    for (PoseWatcher* watcher = watchers; watcher; watcher = watcher->next)
        watcher->OnMoved();
    for (Transform* child : childPoses)
        child->MarkMoved();
}

void Transform::Watch(PoseWatcher& watcher)
{
    LocalToWorld(); // reads the pose, so that the next change is reported
    watcher.next = watchers;
    watchers = &watcher;
}

void Transform::Unwatch(PoseWatcher& watcher)
{
    // Holds the address of the link to change, so the first watcher needs no special case; one
    // that isn't in the list changes nothing.
    PoseWatcher** link = &watchers;
    while (*link && *link != &watcher)
        link = &(*link)->next;
    if (*link)
        *link = watcher.next;
}

const Matrix4& Transform::LocalToWorld() const
{
    if (stale)
    {
        const Matrix4 own = Matrix4::Pose(localPosition, localRotation, localScale);
        localToWorld = parentPose ? parentPose->LocalToWorld() * own : own;
        stale = false;
    }
    return localToWorld;
}

Quaternion Transform::Rotation() const { return parentPose ? parentPose->Rotation() * localRotation : localRotation; }

Vector3 Transform::Scale() const
{
    if (!parentPose)
        return localScale;
    // Without the rotation, the matrix has the scale on its diagonal: a scale of (1, 3, 1) under
    // an unrotated parent of scale 2 gives (2, 6, 2).
    const Matrix4 unturned = Matrix4::Pose({}, Inverse(Rotation())) * LocalToWorld();
    return {unturned.columns[0].x, unturned.columns[1].y, unturned.columns[2].z};
}

void Transform::SetPosition(const Vector3& value) { SetLocalPosition(parentPose ? parentPose->PointToLocal(value) : value); }

void Transform::SetRotation(const Quaternion& value)
{
    SetLocalRotation(parentPose ? Normalized(Inverse(parentPose->Rotation()) * value) : value);
}

void Transform::SetPose(const Vector3& position, const Quaternion& rotation)
{
    // Set directly, since SetRotation marks the move for both.
    localPosition = parentPose ? parentPose->PointToLocal(position) : position;
    SetRotation(rotation);
}

void Transform::TurnAround(const Vector3& worldPoint, const Vector3& worldAxis, float degrees)
{
    const Quaternion turn = Quaternion::AngleAxis(degrees, worldAxis);
    SetPose(worldPoint + turn * (Position() - worldPoint), turn * Rotation());
}

void Transform::LookAt(const Vector3& worldPoint, const Vector3& up) { SetRotation(Quaternion::Look(worldPoint - Position(), up)); }

void Transform::AttachTo(Transform* newParent, bool keepWorldPose, int index)
{
    // Read before the link changes, as all three go through the old parent.
    const Vector3 position = Position();
    const Quaternion rotation = Rotation();
    const Vector3 scale = Scale();
    if (parentPose)
        std::erase(parentPose->childPoses, this);
    parentPose = newParent;
    if (newParent)
    {
        auto& siblings = newParent->childPoses;
        siblings.insert(index < 0 ? siblings.end() : siblings.begin() + index, this);
    }
    if (keepWorldPose)
    {
        localScale = newParent ? Divide(scale, newParent->Scale()) : scale;
        SetPose(position, rotation);
    }
    // Cleared so that MarkMoved notifies watchers and children in any case.
    stale = false;
    MarkMoved();
}
}
