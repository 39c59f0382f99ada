#pragma once

#include "Ease.h"
#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "ui/layout/ScreenEdgePosition.h"

namespace engine
{
template <class T>
class Fields;
}

namespace Trevalo
{
enum class AnimationType
{
    Move = 0,
    Scale = 1,
    Rotate = 2,
    exSpriteColor = 3,
    exSpriteAlpha = 4,
    exSpriteFontColor = 5,
    exSpriteFontAlpha = 6,
};
void Describe(engine::Names<AnimationType>& names);

enum class PositionType
{
    LocalPosition = 0,
    CurrentPosition = 1, ///< where the object was before it was animated
    ScreenEdgeInside = 2,
    ScreenEdgeOutside = 3,
    RelativeVector = 4, ///< the other end plus the vector
};
void Describe(engine::Names<PositionType>& names);

enum class ScaleType
{
    LocalScale = 0,
    CurrentScale = 1,
    RelativeScale = 2, ///< the other end times the vector
};
void Describe(engine::Names<ScaleType>& names);

enum class RotationType
{
    LocalRotation = 0,
    CurrentRotation = 1,
};
void Describe(engine::Names<RotationType>& names);

enum class ColorType
{
    Color = 0,
    CurrentColor = 1,
};
void Describe(engine::Names<ColorType>& names);

enum class AlphaType
{
    Alpha = 0,
    CurrentAlpha = 1,
};
void Describe(engine::Names<AlphaType>& names);

/// One property that an object animation changes, with its start and end values.
struct AnimationData
{
    using Color = engine::Color;
    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;

    AnimationType animationType = AnimationType::Move; ///< only a label: the index in the list counts
    Ease ease = Ease::EaseOutExpo;
    bool isUsed = false;

    PositionType positionFromType = PositionType::LocalPosition;
    Vector3 positionFrom;
    ScreenEdgePosition positionFromEdge = ScreenEdgePosition::TopLeft;
    Vector2 edgeMarginFrom;
    PositionType positionToType = PositionType::LocalPosition;
    Vector3 positionTo;
    ScreenEdgePosition positionToEdge = ScreenEdgePosition::TopLeft;
    Vector2 edgeMarginTo;
    bool compensateLocalPosition = false; ///< positions count in the GUI camera's space, not the parent's

    ScaleType scaleFromType = ScaleType::LocalScale;
    Vector3 scaleFrom{1, 1, 1};
    ScaleType scaleToType = ScaleType::LocalScale;
    Vector3 scaleTo{1, 1, 1};

    RotationType rotationFromType = RotationType::LocalRotation;
    Vector3 rotationFrom;
    RotationType rotationToType = RotationType::LocalRotation;
    Vector3 rotationTo;

    ColorType colorFromType = ColorType::Color;
    Color colorFrom;
    ColorType colorToType = ColorType::Color;
    Color colorTo;

    ColorType fontColorFromType = ColorType::Color;
    Color fontColorFromTop;
    Color fontColorFromBot;
    ColorType fontColorToType = ColorType::Color;
    Color fontColorToTop;
    Color fontColorToBot;

    AlphaType alphaFromType = AlphaType::Alpha;
    float alphaFrom = 0;
    AlphaType alphaToType = AlphaType::Alpha;
    float alphaTo = 1;

    AlphaType fontAlphaFromType = AlphaType::Alpha;
    float fontAlphaFromTop = 0;
    float fontAlphaFromBot = 0;
    AlphaType fontAlphaToType = AlphaType::Alpha;
    float fontAlphaToTop = 1;
    float fontAlphaToBot = 1;

    static void Describe(engine::Fields<AnimationData>& fields);
};

using AnimationDataHXGUI = AnimationData; ///< the overlay only uses Move, Scale and Rotate
}
