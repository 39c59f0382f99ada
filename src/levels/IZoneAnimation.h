#pragma once

namespace Trevalo::Levels
{
/// What a zone tells of the vehicles that enter and leave it: a barrier, for one. Each collider counts.
class IZoneAnimation
{
public:
    virtual ~IZoneAnimation() = default;
    virtual void AnimationStart() = 0;
    virtual void AnimationBack() = 0;
};
}
