#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"
#include "ui/input/Alignment.h"

namespace engine
{
class SpritePlane;
}

namespace Trevalo
{
/// A bar that fills from 0 to 1 and changes its colour where it passes a threshold. It moves only while its owner sets it,
/// which is meant to happen every frame.
class BarProgress : public engine::Component
{
public:
    struct ColorZone
    {
        float changeValue = 0;                             ///< where it begins, as a share of the bar
        engine::Handle<engine::SpritePlane> zoneIndicator; ///< stands there
        engine::Color color;
        static void Describe(engine::Fields<ColorZone>& fields);
    };

    engine::Handle<engine::SceneObject> bar; ///< scaled from its pivot
    Alignment alignment = Alignment::Horizontal;
    engine::Handle<engine::SpritePlane> barSprite; ///< takes the colours; none: there are no zones
    std::vector<ColorZone> colorZones;             ///< thresholds upwards

    engine::Event<int> ZoneChanged; ///< 0: below the first threshold

    static void Describe(engine::Fields<BarProgress>& fields);

    float Progress() const { return progress; }
    void SetProgress(float value);
    /// Places the marks of the thresholds, and empties the bar. Again when thresholds have changed.
    void InitColorZones();

protected:
    void OnCreate() override;

private:
    void UpdateZone();

    engine::Color defaultColor;
    engine::Color currentColor; ///< that the sprite is moving to
    int zone = 0;
    float progress = 0;
};

/// How many thresholds a bar has passed that had passed `zone` before. On the threshold in between it stays where it was.
int ZoneOf(float progress, int zone, const std::vector<BarProgress::ColorZone>& zones);
}
