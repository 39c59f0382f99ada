#pragma once

#include "engine/data/Array.h"
#include "engine/math/Quaternion.h"
#include "engine/object/Component.h"

/// An object's position, rotation and scale, as stored in records.
class TransformValue
{
public:
    TransformValue() = default;
    explicit TransformValue(const engine::Transform& transform)
        : TransformValue(transform.Position(), transform.LocalRotation(), transform.LocalScale())
    {
    }
    TransformValue(const engine::Vector3& position, const engine::Quaternion& rotation, const engine::Vector3& scale);

    engine::Vector3 Position() const { return ToVector(PositionValue); }
    engine::Vector3 Rotation() const { return ToVector(RotationValue); } ///< local, Euler degrees
    engine::Vector3 Scale() const { return ToVector(ScaleValue); }       ///< local
    void SetPosition(const engine::Vector3& value) { PositionValue = FromVector(value); }
    void SetRotation(const engine::Vector3& value) { RotationValue = FromVector(value); }
    void SetScale(const engine::Vector3& value) { ScaleValue = FromVector(value); }

    // Three numbers each; a damaged file may bring other lengths.
    engine::Array<float> PositionValue{0, 0, 0};
    engine::Array<float> RotationValue{0, 0, 0};
    engine::Array<float> ScaleValue{1, 1, 1};

    static void Describe(engine::Fields<TransformValue>& fields);

    bool operator==(const TransformValue&) const = default;
    std::size_t Hash() const;

private:
    static engine::Vector3 ToVector(const engine::Array<float>& values);
    static engine::Array<float> FromVector(const engine::Vector3& value) { return {value.x, value.y, value.z}; }
};

/// Base of components whose transform is stored in records.
class SerializableTransform : public engine::Component
{
public:
    ::TransformValue TransformValue() const { return ::TransformValue(Object()); }
    /// Changes only what differs.
    void SetTransformValue(const ::TransformValue& value);
};
