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

/// What a track moves.
enum class TrackTarget
{
    Position, ///< local
    Rotation, ///< local, Euler degrees; the short way between two keys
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
    std::string path; ///< from the animated object: "body/door"; empty for itself
    TrackTarget target = TrackTarget::Position;
    std::string component; ///< with a field: its class
    std::string field;
    bool smooth = true; ///< eases in and out of every key
    std::vector<AnimationKey> keys;
    static void Describe(Fields<AnimationTrack>& fields);

    Vector4 At(float time) const;
};

/// Calls `call` of whoever listens to the player's Marked event.
struct AnimationMark
{
    float time = 0;
    std::string name;
    static void Describe(Fields<AnimationMark>& fields);
};

/// Movements over time, made once and played on any object that has the named parts.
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
