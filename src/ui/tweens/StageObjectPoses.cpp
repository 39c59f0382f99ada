// The start and end values of a StageObjectAnimation.

#include "StageObjectAnimation.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "ui/layout/BoundsObject.h"
#include "ui/layout/PlacementManager.h"

namespace Trevalo
{
namespace
{
bool IsScreenEdge(PositionType type) { return type == PositionType::ScreenEdgeInside || type == PositionType::ScreenEdgeOutside; }

// Stands in for an end whose type is neither a given nor a current value, which makes that end
// fully transparent.
const engine::Color nothing{0, 0, 0, 0};
}

// Adds a container with its two ends swapped for reversed playback. A change from 1 to 2 becomes
// one from 2 to 1, while its time still runs upwards from 0 and the easing curve stays the same.
template <class Container, class Target, class Value>
void StageObjectAnimation::AddContainer(Target target, const Value& from, const Value& to, Ease ease)
{
    animations.push_back(std::make_unique<Container>(target, isReversed ? to : from, isReversed ? from : to, animationTime, ease));
}

void StageObjectAnimation::InitAnimations()
{
    // The containers hold fixed start and end values, so they are rebuilt from the settings
    // instead of being updated.
    animations.clear();
    const auto add = [this](AnimationType type, auto init) {
        if (const AnimationData* data = GetDataOfType(type))
            init(*data);
    };
    add(AnimationType::Rotate, [this](const AnimationData& data) { InitRotation(data); });
    add(AnimationType::Scale, [this](const AnimationData& data) { InitScale(data); });
    add(AnimationType::Move, [this](const AnimationData& data) { InitMovement(data); });
    add(AnimationType::exSpriteColor, [this](const AnimationData& data) { InitSprites(data, false); });
    // Color and alpha build the same kind of container for the same sprites. SetAnimationTime goes
    // through them in this order, so with both in use the alpha one is applied last.
    add(AnimationType::exSpriteAlpha, [this](const AnimationData& data) { InitSprites(data, true); });
    add(AnimationType::exSpriteFontColor, [this](const AnimationData& data) { InitFonts(data, false); });
    add(AnimationType::exSpriteFontAlpha, [this](const AnimationData& data) { InitFonts(data, true); });
}

void StageObjectAnimation::InitRotation(const AnimationData& data)
{
    // Types other than LocalRotation use the recorded rotation, not the one the object has now, so
    // a replay starts from the same angle.
    const auto end = [this](RotationType type, const Vector3& given) {
        return type == RotationType::LocalRotation ? given : startLocalRotation;
    };
    AddContainer<AnimationContainers::RotationAnimation>(&Object(), end(data.rotationFromType, data.rotationFrom),
                                                         end(data.rotationToType, data.rotationTo), data.ease);
}

void StageObjectAnimation::InitScale(const AnimationData& data)
{
    const auto end = [this](ScaleType type, const Vector3& given, const Vector3& base) {
        return type == ScaleType::LocalScale ? given : type == ScaleType::CurrentScale ? startLocalScale : engine::Scale(base, given);
    };
    Vector3 from, to;
    // If both ends are relative, this branch is taken too: the end is then based on a scale of one
    // and the start on that end.
    if (data.scaleFromType == ScaleType::RelativeScale) // the start is relative to the end, which comes first
    {
        to = end(data.scaleToType, data.scaleTo, Vector3::One());
        from = end(data.scaleFromType, data.scaleFrom, to);
    }
    else
    {
        // The base of one is not read here, because the start isn't relative in this branch.
        from = end(data.scaleFromType, data.scaleFrom, Vector3::One());
        to = end(data.scaleToType, data.scaleTo, from);
    }
    AddContainer<AnimationContainers::ScaleAnimation>(&Object(), from, to, data.ease);
}

// Finds one end of the movement. `origin` is the position handed to the screen edge placement, and
// `base` is the other end, read only for RelativeVector. With `compensate`, the origin must be a
// world position, otherwise a local one.
engine::Vector3 StageObjectAnimation::DeterminePosition(PositionType type, const Vector3& vector, ScreenEdgePosition edge,
                                                        engine::Vector2 margin, bool compensate, const Vector3& origin,
                                                        const Vector3& base) const
{
    const engine::Handle<engine::SceneObject> parent = Object().Parent();
    // Changes nothing without `compensate` or without a parent, where the position is used as it
    // stands.
    const auto toLocal = [&](const Vector3& world) { return compensate && parent ? parent->PointToLocal(world) : world; };
    PlacementManager& placement = PlacementManager::Of(Object());
    switch (type)
    {
    case PositionType::LocalPosition: return compensate && parent ? toLocal(placement.TransformPoint(vector)) : vector;
    // Recorded in local space already, so it needs no conversion whatever `compensate` says.
    case PositionType::CurrentPosition: return startLocalPosition;
    case PositionType::ScreenEdgeInside:
    case PositionType::ScreenEdgeOutside:
        // The same `compensate` decides both the flag passed here and the conversion of the
        // result, so the two must change together.
        return toLocal(placement.GetScreenEdgePosition(edge, &Object(), origin, boundsObject->Bounds(), margin, !compensate,
                                                       type == PositionType::ScreenEdgeInside));
    // A base x of 100 and a vector x of -20 give 80.
    case PositionType::RelativeVector: return base + vector;
    }
    // Reached for a type outside the cases above; the end is then the zero vector.
    return {};
}

void StageObjectAnimation::InitMovement(const AnimationData& data)
{
    const bool compensate = data.compensateLocalPosition;
    // Matches the space that DeterminePosition expects of its origin.
    const Vector3 recorded = compensate ? startPosition : startLocalPosition;
    const auto from = [&](const Vector3& base) {
        return DeterminePosition(data.positionFromType, data.positionFrom, data.positionFromEdge, data.edgeMarginFrom, compensate, recorded,
                                 base);
    };
    const auto to = [&](const Vector3& origin, const Vector3& base) {
        return DeterminePosition(data.positionToType, data.positionTo, data.positionToEdge, data.edgeMarginTo, compensate, origin, base);
    };
    Vector3 start, end;
    if (data.positionFromType == PositionType::RelativeVector) // the start is relative to the end, which comes first
    {
        // An end that is relative as well gets a zero base, so its vector counts as the position
        // itself.
        end = to(recorded, {});
        start = from(end);
    }
    else
    {
        // The empty base isn't read, because the start isn't relative here.
        start = from({});
        // From one edge to another, the object keeps its position on the axis that the second edge doesn't determine.
        const bool slides = IsScreenEdge(data.positionFromType) && IsScreenEdge(data.positionToType);
        const engine::Handle<engine::SceneObject> parent = Object().Parent();
        // The start is local by now, but with `compensate` the origin must be in world space, so
        // it is converted back. Under an unscaled, unrotated parent at x = 100, a start x of 20
        // becomes an origin x of 120.
        const Vector3 origin = !slides ? recorded : compensate && parent ? parent->PointToWorld(start) : start;
        // The start serves as the base of a relative end: a start x of 20 and a vector x of 50 end
        // at 70.
        end = to(origin, start);
    }
    AddContainer<AnimationContainers::MoveAnimation>(&Object(), start, end, data.ease);
}

void StageObjectAnimation::InitSprites(const AnimationData& data, bool alphaOnly)
{
    for (std::size_t i = 0; i < sprites.size(); ++i)
    {
        if (!sprites[i])
            continue; // destroyed since its colour was stored
        // The recorded colour, not the live one, so a fade that was cut short starts again from
        // the same value. Sprites added later need a new InitStartValues before the next playback,
        // since startColor has one entry for each sprite of that moment.
        const engine::Color& current = startColor[i];
        const auto color = [&](ColorType type, const engine::Color& given) {
            return type == ColorType::Color ? given : type == ColorType::CurrentColor ? current : nothing;
        };
        // Given and current alphas keep the recorded red, green and blue, so a fade between them
        // changes the alpha alone.
        const auto alpha = [&](AlphaType type, float given) {
            return type == AlphaType::Alpha ? current.WithAlpha(given) : type == AlphaType::CurrentAlpha ? current : nothing;
        };
        AddContainer<AnimationContainers::exSpriteColorAnimation>(
            sprites[i], alphaOnly ? alpha(data.alphaFromType, data.alphaFrom) : color(data.colorFromType, data.colorFrom),
            alphaOnly ? alpha(data.alphaToType, data.alphaTo) : color(data.colorToType, data.colorTo), data.ease);
    }
}

void StageObjectAnimation::InitFonts(const AnimationData& data, bool alphaOnly)
{
    if (!alphaOnly)
        engine::Log().Info(Object().Name() + ":ADDING FONT COLORS " + engine::ToText(spriteFonts.size()));
    for (std::size_t i = 0; i < spriteFonts.size(); ++i)
    {
        if (!spriteFonts[i])
            continue;
        // Paired by index with spriteFonts, like the sprite colours, so both lists must stay in
        // step.
        const Colors& current = startFontColor[i];
        const auto color = [&](ColorType type, const engine::Color& top, const engine::Color& bottom) {
            return type == ColorType::Color ? Colors{top, bottom} : type == ColorType::CurrentColor ? current : Colors{nothing, nothing};
        };
        // Top and bottom have alphas of their own but share one type, so both are given, both
        // current or both transparent.
        const auto alpha = [&](AlphaType type, float top, float bottom) {
            return type == AlphaType::Alpha          ? Colors{current.top.WithAlpha(top), current.bottom.WithAlpha(bottom)}
                   : type == AlphaType::CurrentAlpha ? current
                                                     : Colors{nothing, nothing};
        };
        Colors from = alphaOnly ? alpha(data.fontAlphaFromType, data.fontAlphaFromTop, data.fontAlphaFromBot)
                                : color(data.fontColorFromType, data.fontColorFromTop, data.fontColorFromBot);
        Colors to = alphaOnly ? alpha(data.fontAlphaToType, data.fontAlphaToTop, data.fontAlphaToBot)
                              : color(data.fontColorToType, data.fontColorToTop, data.fontColorToBot);
        // Swapped by hand, because this container takes four colours and AddContainer passes on
        // just two values. Whole pairs are swapped, so top stays top and bottom stays bottom.
        if (isReversed)
            std::swap(from, to);
        animations.push_back(std::make_unique<AnimationContainers::exFontColorAnimation>(spriteFonts[i], from.top, from.bottom, to.top,
                                                                                         to.bottom, animationTime, data.ease));
    }
}
}
