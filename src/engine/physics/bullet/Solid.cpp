/*
 * Computes the volume, centre and inertia of solids that are moved or joined. Placed brings a
 * solid into another space, and operator+ shifts both inertias to the common centre before it adds
 * them. PrincipalAxes then splits the symmetric matrix into three moments and a rotation.
 */
#include "Solid.h"

#include "ToBullet.h"

#include <LinearMath/btMatrix3x3.h>

namespace engine
{
namespace
{
btMatrix3x3 MatrixOf(const Solid& solid)
{
    const Vector3 &d = solid.inertia, &p = solid.products;
    return {d.x, p.x, p.y, p.x, d.y, p.z, p.y, p.z, d.z};
}

/// The moments about a point at this offset from the centre (parallel axis theorem).
Solid About(Solid solid, const Vector3& arm)
{
    const Vector3 squares = Scale(arm, arm) * solid.volume;
    solid.inertia += {squares.y + squares.z, squares.x + squares.z, squares.x + squares.y};
    // Subtracted because the products carry the minus sign of the matrix. With volume 2 and arm
    // (1, 1, 0), the moments grow by 2, 2 and 4, and xy falls by 2.
    solid.products -= Vector3{arm.x * arm.y, arm.x * arm.z, arm.y * arm.z} * solid.volume;
    return solid;
}
}

Solid Placed(const Solid& solid, const Pose& pose)
{
    const btMatrix3x3 turn(ToBullet(pose.rotation));
    // Inertia is about the solid's own centre, so the pose's offset only affects the centre. The
    // result stays symmetric, and its upper half is enough.
    const btMatrix3x3 turned = turn * MatrixOf(solid) * turn.transpose();
    return {solid.volume, pose.Point(solid.center), {turned[0][0], turned[1][1], turned[2][2]}, {turned[0][1], turned[0][2], turned[1][2]}};
}

Solid operator+(const Solid& a, const Solid& b)
{
    const float volume = a.volume + b.volume;
    // Avoids a division by zero when both are empty.
    if (volume <= 0)
        return {};
    const Vector3 center = (a.center * a.volume + b.center * b.volume) / volume;
    const Solid first = About(a, a.center - center), second = About(b, b.center - center);
    return {volume, center, first.inertia + second.inertia, first.products + second.products};
}

Quaternion PrincipalAxes(const Solid& solid, Vector3& inertia)
{
    inertia = solid.inertia;
    if (Length(solid.products) <= 1e-4f * Length(solid.inertia))
        return {};
    btMatrix3x3 matrix = MatrixOf(solid), turn;
    // Leaves the moments on the diagonal, and in `turn` the rotation from the principal axes back
    // to the solid's.
    matrix.diagonalize(turn, 1e-5f, 20);
    inertia = {matrix[0][0], matrix[1][1], matrix[2][2]};
    btQuaternion rotation;
    turn.getRotation(rotation);
    return FromBullet(rotation);
}
}
