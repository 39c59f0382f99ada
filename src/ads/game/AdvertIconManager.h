#pragma once

#include "sdk/facade/Hubrex.h"
#include "ui/layout/PlacementManager.h"

namespace Trevalo
{
/// The shapes of screen that an icon's place is made for.
enum class AdIconScreenVariant
{
    Aspect_Any = 0,
    Aspect_16x9 = 1,
    Aspect_4x3 = 2,
};
inline void Describe(engine::Names<AdIconScreenVariant>& names)
{
    names.Add<AdIconScreenVariant::Aspect_Any, AdIconScreenVariant::Aspect_16x9, AdIconScreenVariant::Aspect_4x3>();
}

/// Where the menus have room for the publisher's icons. There are no places yet.
class AdvertIconManager
{
public:
    static bool IconsAvailable() { return Hubrex::IsFunctionalityEnable(HXFunctionality::interactive_icons); }
    static bool ScreenVariantMatch(AdIconScreenVariant variant)
    {
        const float ratio = float(PlacementManager::ScreenWidth()) / float(PlacementManager::ScreenHeight());
        return variant == AdIconScreenVariant::Aspect_Any || (variant == AdIconScreenVariant::Aspect_16x9) == (ratio >= 1.7277777f);
    }
};
}
