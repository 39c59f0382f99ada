#pragma once

namespace Trevalo::Levels
{
/// Something that a zone animates, such as a barrier. Called when the player's vehicle enters the zone and when it has left.
class IZoneAnimation
{
public:
    virtual ~IZoneAnimation() = default;
    virtual void AnimationStart() = 0;
    virtual void AnimationBack() = 0;
};
}
