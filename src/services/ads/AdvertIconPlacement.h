#pragma once

#include "AdvertIconManager.h"

namespace Trevalo
{
/// A place of a menu where the publisher may show an icon; the `DrawBounds` on its object says how large.
class AdvertIconPlacement : public engine::Component
{
public:
    IconPlacementVariant iconVariant = IconPlacementVariant::MenuScenePlayMenu;
    AdIconScreenVariant iconScreenVariant = AdIconScreenVariant::Aspect_Any;
    int priority = 0; ///< lower ones are filled first

    // Where it was registered last, in pixels
    int PositionX = 0;
    int PositionY = 0;

    static void Describe(engine::Fields<AdvertIconPlacement>& fields);

    float Height() const; ///< world units

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    bool isRegistered = false;
};
}
