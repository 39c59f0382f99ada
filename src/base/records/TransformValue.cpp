/*
 * Keeps a position, a rotation in Euler angles and a scale as arrays of numbers for storing, and
 * applies them to a scene object.
 */
#include "TransformValue.h"

using namespace engine;

TransformValue::TransformValue(const Vector3& position, const Quaternion& rotation, const Vector3& scale)
{
    SetPosition(position);
    SetRotation(rotation.EulerAngles());
    SetScale(scale);
}

void TransformValue::Describe(Fields<TransformValue>& fields)
{
    // Files hold three empty vectors before the numbers. Reading one resets its numbers, so they have to come first.
    fields.Add("Position", &TransformValue::Position, &TransformValue::SetPosition)
        .Add("Rotation", &TransformValue::Rotation, &TransformValue::SetRotation)
        .Add("Scale", &TransformValue::Scale, &TransformValue::SetScale)
        .Add<&TransformValue::PositionValue, &TransformValue::RotationValue, &TransformValue::ScaleValue>();
}

std::size_t TransformValue::Hash() const
{
    // Only the first number of each array counts, so the positions 1, 2, 3 and 1, 5, 6 hash alike.
    // Equal hashes therefore don't mean equal values.
    const auto first = [](const Array<float>& values) { return std::hash<float>()(values.empty() ? 0 : values[0]); };
    return first(PositionValue) ^ first(RotationValue) ^ first(ScaleValue);
}

Vector3 TransformValue::ToVector(const Array<float>& values)
{
    Vector3 vector;
    // Numbers after the third are ignored; with only two, the third stays as a new Vector3 has it.
    for (int i = 0; i < 3 && i < int(values.size()); ++i)
        vector[i] = values[i];
    return vector;
}

void SerializableTransform::SetTransformValue(const ::TransformValue& value)
{
    SceneObject& object = Object();
    // Parts that are already near their new value are left alone, so tiny differences remain.
    if (!Near(object.LocalEulerAngles(), value.Rotation()))
        object.SetLocalEulerAngles(value.Rotation());
    if (!Near(object.Position(), value.Position()))
        object.SetPosition(value.Position());
    if (!Near(object.LocalScale(), value.Scale()))
        object.SetLocalScale(value.Scale());
}
