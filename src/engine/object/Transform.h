#pragma once

#include "engine/math/Matrix4.h"

#include <vector>

namespace engine
{
/// Notified when the world pose of a watched transform changes, and then not again until something has read that pose.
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

/// A scene object's pose relative to its parent. Every scene object is a Transform.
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
    /// World scale: all parents' scales times its own. Inexact for a rotated object below an unevenly scaled one.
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

    /// Increases when the world pose changes, also through a parent.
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
    mutable bool stale = false; ///< localToWorld is outdated, and so are those of all children
    unsigned version = 1;
    PoseWatcher* watchers = nullptr;
};
}
