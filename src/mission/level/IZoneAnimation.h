#pragma once

namespace Trevalo::Levels
{
/// What a zone tells when the first vehicle enters it, and when the last one has left: a barrier, for one.
class IZoneAnimation
{
public:
    virtual ~IZoneAnimation() = default;
    virtual void AnimationStart() = 0;
    virtual void AnimationBack() = 0;
};
}
