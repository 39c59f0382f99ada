/*
 * Copies vectors, rotations and poses between the engine's types and Bullet's, with quaternions in
 * the order x, y, z, w on both sides and no scale in a transform.
 */
#include "ToBullet.h"

#include <LinearMath/btTransform.h>

namespace engine
{
btVector3 ToBullet(const Vector3& v) { return {v.x, v.y, v.z}; }
btQuaternion ToBullet(const Quaternion& q) { return {q.x, q.y, q.z, q.w}; }
btTransform ToBullet(const Pose& pose) { return btTransform(ToBullet(pose.rotation), ToBullet(pose.position)); }
Vector3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
Quaternion FromBullet(const btQuaternion& q) { return {q.x(), q.y(), q.z(), q.w()}; }
Pose FromBullet(const btTransform& transform) { return {FromBullet(transform.getOrigin()), FromBullet(transform.getRotation())}; }
}
