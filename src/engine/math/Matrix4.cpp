/*
 * Builds, applies and inverts 4 × 4 transforms stored by column. Pose makes the columns from
 * rotated, scaled axes and a position, and the products combine them. Point, Direction and Box
 * rely on the matrix times vector product or on the same columns, and Inverse finishes with
 * Transposed.
 */
#include "Matrix4.h"

namespace engine
{
Matrix4 Matrix4::Pose(const Vector3& position, const Quaternion& rotation, const Vector3& scale)
{
    // Each axis is scaled before it is rotated, so a point is scaled first, then turned, then
    // moved.
    const Vector3 x = rotation * Vector3{scale.x, 0, 0};
    const Vector3 y = rotation * Vector3{0, scale.y, 0};
    const Vector3 z = rotation * Vector3{0, 0, scale.z};
    return {
        {Vector4{x.x, x.y, x.z, 0}, Vector4{y.x, y.y, y.z, 0}, Vector4{z.x, z.y, z.z, 0}, Vector4{position.x, position.y, position.z, 1}}};
}

Vector4 Matrix4::operator*(const Vector4& v) const { return columns[0] * v.x + columns[1] * v.y + columns[2] * v.z + columns[3] * v.w; }

Matrix4 Matrix4::operator*(const Matrix4& o) const
{
    // Each column of o is transformed by this matrix, so the product applies o first and this
    // matrix second.
    return {{*this * o.columns[0], *this * o.columns[1], *this * o.columns[2], *this * o.columns[3]}};
}

Vector3 Matrix4::Point(const Vector3& p) const
{
    // With w at 1 the position column is added in full. The resulting w is dropped, not divided
    // by.
    const Vector4 v = *this * Vector4{p.x, p.y, p.z, 1};
    return {v.x, v.y, v.z};
}

Vector3 Matrix4::Direction(const Vector3& d) const
{
    // With w at 0 the position has no effect, but scale does, so the length can change.
    const Vector4 v = *this * Vector4{d.x, d.y, d.z, 0};
    return {v.x, v.y, v.z};
}

Bounds Matrix4::Box(const Bounds& box) const
{
    // Absolute values add up the farthest reach of the three axes. A box with extents of 1, turned
    // by 45 degrees about y, reaches 0.707 + 0.707 = 1.414 along x.
    const auto along = [&](float Vector4::* axis) {
        return std::abs(columns[0].*axis) * box.extents.x + std::abs(columns[1].*axis) * box.extents.y +
               std::abs(columns[2].*axis) * box.extents.z;
    };
    return {Point(box.center), {along(&Vector4::x), along(&Vector4::y), along(&Vector4::z)}};
}

Matrix4 Transposed(const Matrix4& m)
{
    const auto& c = m.columns;
    return {{Vector4{c[0].x, c[1].x, c[2].x, c[3].x}, Vector4{c[0].y, c[1].y, c[2].y, c[3].y}, Vector4{c[0].z, c[1].z, c[2].z, c[3].z},
             Vector4{c[0].w, c[1].w, c[2].w, c[3].w}}};
}

Matrix4 Inverse(const Matrix4& m)
{
    // Laplace expansion over the upper and lower half's 2 x 2 determinants.
    const auto& [a, b, c, d] = m.columns;
    // The s values come from x and y, the t values from z and w. Both number the column pairs ab,
    // ac, ad, bc, bd, cd, so s0 pairs with t5, which holds the two other columns.
    const float s0 = a.x * b.y - b.x * a.y, s1 = a.x * c.y - c.x * a.y, s2 = a.x * d.y - d.x * a.y;
    const float s3 = b.x * c.y - c.x * b.y, s4 = b.x * d.y - d.x * b.y, s5 = c.x * d.y - d.x * c.y;
    const float t0 = a.z * b.w - b.z * a.w, t1 = a.z * c.w - c.z * a.w, t2 = a.z * d.w - d.z * a.w;
    const float t3 = b.z * c.w - c.z * b.w, t4 = b.z * d.w - d.z * b.w, t5 = c.z * d.w - d.z * c.w;
    const float determinant = s0 * t5 - s1 * t4 + s2 * t3 + s3 * t2 - s4 * t1 + s5 * t0;
    // Only an exact zero is caught; a nearly singular matrix gives very large entries.
    if (determinant == 0)
        return {{Vector4{}, Vector4{}, Vector4{}, Vector4{}}};
    const float f = 1 / determinant;
    const Vector4 row0{b.y * t5 - c.y * t4 + d.y * t3, -b.x * t5 + c.x * t4 - d.x * t3, b.w * s5 - c.w * s4 + d.w * s3,
                       -b.z * s5 + c.z * s4 - d.z * s3};
    const Vector4 row1{-a.y * t5 + c.y * t2 - d.y * t1, a.x * t5 - c.x * t2 + d.x * t1, -a.w * s5 + c.w * s2 - d.w * s1,
                       a.z * s5 - c.z * s2 + d.z * s1};
    const Vector4 row2{a.y * t4 - b.y * t2 + d.y * t0, -a.x * t4 + b.x * t2 - d.x * t0, a.w * s4 - b.w * s2 + d.w * s0,
                       -a.z * s4 + b.z * s2 - d.z * s0};
    const Vector4 row3{-a.y * t3 + b.y * t1 - c.y * t0, a.x * t3 - b.x * t1 + c.x * t0, -a.w * s3 + b.w * s1 - c.w * s0,
                       a.z * s3 - b.z * s1 + c.z * s0};
    // The rows of the inverse were put where columns belong, so they are transposed at the end.
    return Transposed({{row0 * f, row1 * f, row2 * f, row3 * f}});
}
}
