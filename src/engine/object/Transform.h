#pragma once

#include "engine/math/Matrix4.h"

#include <vector>

namespace engine
{
/// Mirrors poses elsewhere. Told of a change of the world pose of a transform that it watches, and then no more until
/// somebody has read that pose.
class PoseWatcher
{
public:
    virtual void OnMoved() = 0;

protected:
    ~PoseWatcher() = default;

private:
    friend class Transform;
    PoseWatcher* next = nullptr;
};

/// Where a scene object stands: its own pose below its parent's. Every scene object is one.
class Transform
{
public:
    const Vector3& LocalPosition() const { return localPosition; }
    const Quaternion& LocalRotation() const { return localRotation; }
    const Vector3& LocalScale() const { return localScale; }
    Vector3 LocalEulerAngles() const { return localRotation.EulerAngles(); }
    void SetLocalPosition(const Vector3& value);
    void SetLocalRotation(const Quaternion& value);
    void SetLocalScale(const Vector3& value);
    void SetLocalEulerAngles(const Vector3& degrees) { SetLocalRotation(Quaternion::Euler(degrees)); }

    Vector3 Position() const { return LocalToWorld().Position(); }
    Quaternion Rotation() const;
    Vector3 EulerAngles() const { return Rotation().EulerAngles(); }
    /// Of all the parents' and its own; inexact where a turned object stands in an unevenly scaled one.
    Vector3 Scale() const;
    void SetPosition(const Vector3& value);
    void SetRotation(const Quaternion& value);
    void SetEulerAngles(const Vector3& degrees) { SetRotation(Quaternion::Euler(degrees)); }
    void SetPose(const Vector3& position, const Quaternion& rotation);

    Vector3 Forward() const { return Rotation() * Vector3::Forward(); }
    Vector3 Right() const { return Rotation() * Vector3::Right(); }
    Vector3 Up() const { return Rotation() * Vector3::Up(); }
    void SetForward(const Vector3& direction) { SetRotation(Quaternion::Look(direction)); }

    const Matrix4& LocalToWorld() const;
    Vector3 PointToWorld(const Vector3& local) const { return LocalToWorld().Point(local); }
    Vector3 PointToLocal(const Vector3& world) const { return Inverse(LocalToWorld()).Point(world); }
    Vector3 DirectionToWorld(const Vector3& local) const { return Rotation() * local; } ///< keeps the length
    Vector3 DirectionToLocal(const Vector3& world) const { return Inverse(Rotation()) * world; }

    /// Along its own axes.
    void Move(const Vector3& local) { SetPosition(Position() + DirectionToWorld(local)); }
    /// About its own axes.
    void Turn(const Vector3& degrees) { SetLocalRotation(localRotation * Quaternion::Euler(degrees)); }
    void TurnAround(const Vector3& worldPoint, const Vector3& worldAxis, float degrees);
    void LookAt(const Vector3& worldPoint, const Vector3& up = Vector3::Up());

    /// Counts up with every change of the world pose, from whichever parent it comes.
    unsigned PoseVersion() const { return version; }

    void Watch(PoseWatcher& watcher);
    void Unwatch(PoseWatcher& watcher);

protected:
    Transform() = default;
    ~Transform() = default;
    void AttachTo(Transform* newParent, bool keepWorldPose, int index = -1);
    void MarkMoved();

    Transform* parentPose = nullptr;
    std::vector<Transform*> childPoses;

private:
    Vector3 localPosition;
    Quaternion localRotation;
    Vector3 localScale{1, 1, 1};
    mutable Matrix4 localToWorld;
    mutable bool stale = false; ///< then all below are stale too
    unsigned version = 1;
    PoseWatcher* watchers = nullptr;
};
}
