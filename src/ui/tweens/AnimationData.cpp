#include "AnimationData.h"

#include "engine/object/Fields.h"

namespace Trevalo
{
void Describe(engine::Names<AnimationType>& names)
{
    names.Add("Move", AnimationType::Move)
        .Add("Scale", AnimationType::Scale)
        .Add("Rotate", AnimationType::Rotate)
        .Add("exSpriteColor", AnimationType::exSpriteColor)
        .Add("exSpriteAlpha", AnimationType::exSpriteAlpha)
        .Add("exSpriteFontColor", AnimationType::exSpriteFontColor)
        .Add("exSpriteFontAlpha", AnimationType::exSpriteFontAlpha);
}

void Describe(engine::Names<PositionType>& names)
{
    names.Add("LocalPosition", PositionType::LocalPosition)
        .Add("CurrentPosition", PositionType::CurrentPosition)
        .Add("ScreenEdgeInside", PositionType::ScreenEdgeInside)
        .Add("ScreenEdgeOutside", PositionType::ScreenEdgeOutside)
        .Add("RelativeVector", PositionType::RelativeVector);
}

void Describe(engine::Names<ScaleType>& names)
{
    names.Add("LocalScale", ScaleType::LocalScale)
        .Add("CurrentScale", ScaleType::CurrentScale)
        .Add("RelativeScale", ScaleType::RelativeScale);
}

void Describe(engine::Names<RotationType>& names)
{
    names.Add("LocalRotation", RotationType::LocalRotation).Add("CurrentRotation", RotationType::CurrentRotation);
}

void Describe(engine::Names<ColorType>& names)
{
    names.Add("Color", ColorType::Color).Add("CurrentColor", ColorType::CurrentColor);
}

void Describe(engine::Names<AlphaType>& names)
{
    names.Add("Alpha", AlphaType::Alpha).Add("CurrentAlpha", AlphaType::CurrentAlpha);
}

void AnimationData::Describe(engine::Fields<AnimationData>& fields)
{
    using A = AnimationData;
    fields.Add("animationType", &A::animationType).Add("ease", &A::ease).Add("isUsed", &A::isUsed);
    fields.Add("positionFromType", &A::positionFromType)
        .Add("positionFrom", &A::positionFrom)
        .Add("positionFromEdge", &A::positionFromEdge)
        .Add("edgeMarginFrom", &A::edgeMarginFrom)
        .Add("positionToType", &A::positionToType)
        .Add("positionTo", &A::positionTo)
        .Add("positionToEdge", &A::positionToEdge)
        .Add("edgeMarginTo", &A::edgeMarginTo)
        .Add("compensateLocalPosition", &A::compensateLocalPosition);
    fields.Add("scaleFromType", &A::scaleFromType)
        .Add("scaleFrom", &A::scaleFrom)
        .Add("scaleToType", &A::scaleToType)
        .Add("scaleTo", &A::scaleTo);
    fields.Add("rotationFromType", &A::rotationFromType)
        .Add("rotationFrom", &A::rotationFrom)
        .Add("rotationToType", &A::rotationToType)
        .Add("rotationTo", &A::rotationTo);
    fields.Add("colorFromType", &A::colorFromType)
        .Add("colorFrom", &A::colorFrom)
        .Add("colorToType", &A::colorToType)
        .Add("colorTo", &A::colorTo);
    fields.Add("fontColorFromType", &A::fontColorFromType)
        .Add("fontColorFromTop", &A::fontColorFromTop)
        .Add("fontColorFromBot", &A::fontColorFromBot)
        .Add("fontColorToType", &A::fontColorToType)
        .Add("fontColorToTop", &A::fontColorToTop)
        .Add("fontColorToBot", &A::fontColorToBot);
    fields.Add("alphaFromType", &A::alphaFromType)
        .Add("alphaFrom", &A::alphaFrom)
        .Add("alphaToType", &A::alphaToType)
        .Add("alphaTo", &A::alphaTo);
    fields.Add("fontAlphaFromType", &A::fontAlphaFromType)
        .Add("fontAlphaFromTop", &A::fontAlphaFromTop)
        .Add("fontAlphaFromBot", &A::fontAlphaFromBot)
        .Add("fontAlphaToType", &A::fontAlphaToType)
        .Add("fontAlphaToTop", &A::fontAlphaToTop)
        .Add("fontAlphaToBot", &A::fontAlphaToBot);
}
}
