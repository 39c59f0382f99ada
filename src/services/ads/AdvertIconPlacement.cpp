/*
 * Keeps a place for an icon registered with the manager from its start to its destruction,
 * provided that its screen format matches.
 */
#include "AdvertIconPlacement.h"

#include "ui/layout/DrawBounds.h"

namespace Trevalo
{
namespace
{
const engine::Registered<AdvertIconPlacement> registered;
}

void AdvertIconPlacement::Describe(engine::Fields<AdvertIconPlacement>& fields)
{
    fields.Add<&AdvertIconPlacement::iconVariant, &AdvertIconPlacement::iconScreenVariant, &AdvertIconPlacement::priority>();
}

float AdvertIconPlacement::Height() const { return Get<DrawBounds>()->size.y; }

void AdvertIconPlacement::OnStart()
{
    // Remembers the outcome, so that OnDestroy takes back only a place that was registered.
    if ((isRegistered = AdvertIconManager::ScreenVariantMatch(iconScreenVariant)))
        AdvertIconManager::Instance().RegisterClient(*this);
}

void AdvertIconPlacement::OnDestroy()
{
    if (isRegistered)
        AdvertIconManager::Instance().RemoveClient(*this);
}
}
