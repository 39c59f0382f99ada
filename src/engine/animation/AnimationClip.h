#pragma once

#include "engine/math/Vector4.h"

#include <memory>
#include <string>
#include <vector>

namespace engine
{
class AnimationClip;
class Component;
class SceneObject;
struct Field;
template <class T>
class Handle;
template <class T>
class Fields;
template <class E>
class Names;

/// The kind of value that a track animates.
enum class TrackTarget
{
    Position, ///< local
    Rotation, ///< local Euler degrees, interpolated the short way round
    Scale,
    Active, ///< above 0.5: active
    Field,  ///< a number, vector or colour of a component
};
void Describe(Names<TrackTarget>& names);

struct AnimationKey
{
    float time = 0;
    Vector4 value;
    static void Describe(Fields<AnimationKey>& fields);
};

struct AnimationTrack
{
    std::string path; ///< relative to the animated object, such as "body/door"; empty: that object itself
    TrackTarget target = TrackTarget::Position;
    std::string component; ///< class of the component, for TrackTarget::Field
    std::string field;
    bool smooth = true; ///< eases in and out of every key
    std::vector<AnimationKey> keys;
    static void Describe(Fields<AnimationTrack>& fields);

    Vector4 At(float time) const;
};

/// Raises ClipPlayer::Marked with its name when playback passes it.
struct AnimationMark
{
    float time = 0;
    std::string name;
    static void Describe(Fields<AnimationMark>& fields);
};

/// Keyframe animation that plays on any object that has the named parts.
class AnimationClip
{
public:
    std::string name;
    float length = 1;
    bool loop = false;
    std::vector<AnimationTrack> tracks;
    std::vector<AnimationMark> marks;
    static void Describe(Fields<AnimationClip>& fields);
};
}
