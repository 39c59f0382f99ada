#pragma once

#include "Bounds.h"
#include "Quaternion.h"
#include "Vector4.h"

#include <array>

namespace engine
{
/// Four columns; a point is multiplied from the right.
struct Matrix4
{
    std::array<Vector4, 4> columns{Vector4{1, 0, 0, 0}, Vector4{0, 1, 0, 0}, Vector4{0, 0, 1, 0}, Vector4{0, 0, 0, 1}};

    static Matrix4 Pose(const Vector3& position, const Quaternion& rotation, const Vector3& scale = Vector3::One());
    static Matrix4 Scaling(const Vector3& scale) { return Pose({}, {}, scale); }

    Vector4 operator*(const Vector4& v) const;
    Matrix4 operator*(const Matrix4& o) const;
    bool operator==(const Matrix4&) const = default;

    /// For matrices without perspective.
    Vector3 Point(const Vector3& p) const;
    Vector3 Direction(const Vector3& d) const;
    Vector3 Position() const { return {columns[3].x, columns[3].y, columns[3].z}; }
    /// The axis-aligned box around the transformed box.
    Bounds Box(const Bounds& box) const;
};

Matrix4 Transposed(const Matrix4& m);

/// A singular matrix gives all zeros.
Matrix4 Inverse(const Matrix4& m);
}
