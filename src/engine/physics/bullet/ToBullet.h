#pragma once

#include "engine/physics/Pose.h"

class btTransform;
class btVector3;
class btQuaternion;

// Bullet's formulas also hold in our left-handed space, so nothing is mirrored here.
namespace engine
{
btVector3 ToBullet(const Vector3& v);
btQuaternion ToBullet(const Quaternion& q);
btTransform ToBullet(const Pose& pose);
Vector3 FromBullet(const btVector3& v);
Quaternion FromBullet(const btQuaternion& q);
Pose FromBullet(const btTransform& transform);
}
