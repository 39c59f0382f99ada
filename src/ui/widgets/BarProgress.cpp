/*
 * Eases a bar towards its target and fades its sprite between the colours of its zones.
 * SetProgress stores the target, scales `bar` part of the way along its axis, then has the zone
 * judged by the target, not by the length drawn so far. A new zone sets the colour to blend
 * towards and raises ZoneChanged.
 */
#include "BarProgress.h"

#include "engine/math/Approach.h"
#include "engine/sprite/SpritePlane.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<BarProgress> registered;
constexpr float speed = 5; ///< fraction of the remaining way per second
}

void BarProgress::ColorZone::Describe(engine::Fields<ColorZone>& fields)
{
    fields.Add<&ColorZone::changeValue, &ColorZone::zoneIndicator, &ColorZone::color>();
}

void BarProgress::Describe(engine::Fields<BarProgress>& fields)
{
    fields.Add<&BarProgress::bar, &BarProgress::alignment, &BarProgress::barSprite, &BarProgress::colorZones>();
}

// Walks up or down from the last threshold passed, so `zones` must be ascending and not empty.
// With thresholds 0.3 and 0.7, progress 0.8 takes zone 0 to 2, and 0.5 then takes zone 2 back to
// 1.
int ZoneOf(float progress, int zone, const std::vector<BarProgress::ColorZone>& zones)
{
    const int count = int(zones.size());
    const int currentZone = std::max(zone - 1, 0);
    const auto threshold = [&](int i) { return zones[i].changeValue; };
    if (progress > threshold(currentZone))
    {
        int up = currentZone;
        while (up < count && progress >= threshold(up))
            ++up;
        return up;
    }
    if (progress == threshold(currentZone))
        return zone;
    int down = currentZone;
    while (down > 0 && progress <= threshold(down - 1))
        --down;
    return down;
}

void BarProgress::OnCreate()
{
    if (barSprite)
        defaultColor = currentColor = barSprite->Color();
    InitColorZones();
}

void BarProgress::InitColorZones()
{
    const int axis = int(alignment);
    // Don't use its world bounds: a restarted mission loads while the HUD is hidden.
    const engine::Rect whole = barSprite ? barSprite->LocalRect() : engine::Rect{};
    const float length = alignment == Alignment::Horizontal ? whole.width : whole.height;
    for (const ColorZone& each : colorZones)
    {
        if (each.changeValue == 0 || each.changeValue == 1 || !each.zoneIndicator)
            continue;
        engine::SceneObject& mark = each.zoneIndicator->Object();
        // Sharing the bar's parent puts both local positions in the same space. With the bar at -2
        // and a length of 4, a threshold of 0.25 puts the mark at -1.
        mark.SetParent(bar->Parent());
        engine::Vector3 place = mark.LocalPosition();
        place[axis] = bar->LocalPosition()[axis] + length * each.changeValue;
        mark.SetLocalPosition(place);
    }
    engine::Vector3 scale = bar->LocalScale();
    scale[axis] = 0;
    bar->SetLocalScale(scale);
}

void BarProgress::SetProgress(float value)
{
    progress = engine::Clamp01(value);
    // Share of the remaining way covered by this call: a frame of 0.02 s gives 0.1, so an empty
    // bar with target 1 goes to 0.1, then to 0.19.
    const float step = GameTime().Delta() * speed;
    engine::Vector3 scale = bar->LocalScale();
    float& filled = scale[int(alignment)];
    filled = engine::Lerp(filled, progress, step);
    bar->SetLocalScale(scale);
    if (!barSprite || colorZones.empty())
        return;
    UpdateZone();
    if (!Near(barSprite->Color(), currentColor))
        barSprite->SetColor(engine::Lerp(barSprite->Color(), currentColor, step));
}

void BarProgress::UpdateZone()
{
    const int now = ZoneOf(progress, zone, colorZones);
    if (now == zone)
        return;
    zone = now;
    currentColor = zone == 0 ? defaultColor : colorZones[zone - 1].color;
    ZoneChanged.Raise(zone);
}
}
