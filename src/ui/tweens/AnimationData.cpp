/*
 * Registers the enum values and the fields of AnimationData with the engine's name and field
 * collectors. The lists are written by hand: a value or field added to the header is not
 * registered until it is added here too.
 */
#include "AnimationData.h"

#include "engine/object/Fields.h"

namespace Trevalo
{
void Describe(engine::Names<AnimationType>& names)
{
    names.Add<AnimationType::Move, AnimationType::Scale, AnimationType::Rotate, AnimationType::exSpriteColor, AnimationType::exSpriteAlpha,
              AnimationType::exSpriteFontColor, AnimationType::exSpriteFontAlpha>();
}

void Describe(engine::Names<PositionType>& names)
{
    names.Add<PositionType::LocalPosition, PositionType::CurrentPosition, PositionType::ScreenEdgeInside, PositionType::ScreenEdgeOutside,
              PositionType::RelativeVector>();
}

void Describe(engine::Names<ScaleType>& names) { names.Add<ScaleType::LocalScale, ScaleType::CurrentScale, ScaleType::RelativeScale>(); }

void Describe(engine::Names<RotationType>& names) { names.Add<RotationType::LocalRotation, RotationType::CurrentRotation>(); }

void Describe(engine::Names<ColorType>& names) { names.Add<ColorType::Color, ColorType::CurrentColor>(); }

void Describe(engine::Names<AlphaType>& names) { names.Add<AlphaType::Alpha, AlphaType::CurrentAlpha>(); }

// All groups are registered whatever the animationType, so a record carries settings for the other
// kinds as well.
void AnimationData::Describe(engine::Fields<AnimationData>& fields)
{
    using A = AnimationData;
    fields.Add<&A::animationType, &A::ease, &A::isUsed>();
    // The two ends have separate types, so one can be a screen edge and the other a vector, while
    // compensateLocalPosition is a single flag.
    fields.Add<&A::positionFromType, &A::positionFrom, &A::positionFromEdge, &A::edgeMarginFrom, &A::positionToType, &A::positionTo,
               &A::positionToEdge, &A::edgeMarginTo, &A::compensateLocalPosition>();
    fields.Add<&A::scaleFromType, &A::scaleFrom, &A::scaleToType, &A::scaleTo>();
    fields.Add<&A::rotationFromType, &A::rotationFrom, &A::rotationToType, &A::rotationTo>();
    fields.Add<&A::colorFromType, &A::colorFrom, &A::colorToType, &A::colorTo>();
    // Top and bottom share one type per end: both are given, or both are the current colour.
    fields.Add<&A::fontColorFromType, &A::fontColorFromTop, &A::fontColorFromBot, &A::fontColorToType, &A::fontColorToTop,
               &A::fontColorToBot>();
    // The defaults run from 0 to 1, a fade-in.
    fields.Add<&A::alphaFromType, &A::alphaFrom, &A::alphaToType, &A::alphaTo>();
    fields.Add<&A::fontAlphaFromType, &A::fontAlphaFromTop, &A::fontAlphaFromBot, &A::fontAlphaToType, &A::fontAlphaToTop,
               &A::fontAlphaToBot>();
}
}
