#pragma once

#include "HXCrossPromoApplication.h"
#include "engine/math/Vector2.h"

#include <optional>
#include <vector>

/// One size in which a creative's picture exists.
struct CreativeVariant
{
    float ratio = 0; ///< height to width
    float width = 0; ///< pixels
    float height = 0;
};

/// Which size suits a screen, in pixels. None when no size does.
std::optional<std::size_t> ChooseVariant(HXCrossPromoCreativeType type, const std::vector<CreativeVariant>& variants,
                                         engine::Vector2 screen, float screenAdHeight = 0);

/// How large a creative is on the screen, both in pixels.
engine::Vector2 CreativeSize(const HXCrossPromoCreative& creative, engine::Vector2 picture, engine::Vector2 screen);
/// Of its middle, from the middle of the screen, y up.
engine::Vector2 CreativePlace(const HXCrossPromoCreative& creative, engine::Vector2 size, engine::Vector2 screen);
/// Of the close button. Its picture has a wide clear rim, so that a finger needn't aim.
engine::Vector2 CloseSize(engine::Vector2 screen);
/// Of its middle.
engine::Vector2 ClosePlace(const HXCrossPromoCreative& creative, engine::Vector2 size, engine::Vector2 screen);
