#pragma once

#include "HXCrossPromoApplication.h"
#include "engine/math/Vector2.h"

#include <optional>
#include <vector>

/// One size in which a creative's picture exists.
struct CreativeVariant
{
    float ratio = 0; ///< height / width
    float width = 0; ///< pixels
    float height = 0;
};

/// Index of the variant that suits a screen of this size, in pixels. None if none does.
std::optional<std::size_t> ChooseVariant(HXCrossPromoCreativeType type, const std::vector<CreativeVariant>& variants,
                                         engine::Vector2 screen, float screenAdHeight = 0);

/// Size of a creative on screen. All sizes are in pixels.
engine::Vector2 CreativeSize(const HXCrossPromoCreative& creative, engine::Vector2 picture, engine::Vector2 screen);
/// Position of the creative's centre, from the centre of the screen, y up.
engine::Vector2 CreativePlace(const HXCrossPromoCreative& creative, engine::Vector2 size, engine::Vector2 screen);
/// Size of the close button. Its picture has a wide transparent border, so that it is easy to hit with a finger.
engine::Vector2 CloseSize(engine::Vector2 screen);
/// Position of the close button's centre.
engine::Vector2 ClosePlace(const HXCrossPromoCreative& creative, engine::Vector2 size, engine::Vector2 screen);
