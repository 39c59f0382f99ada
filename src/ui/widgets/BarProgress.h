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
/// A bar that fills from 0 to 1 and changes colour at thresholds. It moves only when SetProgress is called, which its owner should do every
/// frame.
class BarProgress : public engine::Component
{
public:
    struct ColorZone
    {
        float changeValue = 0;                             ///< where the zone begins, as a fraction of the bar
        engine::Handle<engine::SpritePlane> zoneIndicator; ///< mark at that place
        engine::Color color;
        static void Describe(engine::Fields<ColorZone>& fields);
    };

    engine::Handle<engine::SceneObject> bar; ///< scaled from its pivot
    Alignment alignment = Alignment::Horizontal;
    engine::Handle<engine::SpritePlane> barSprite; ///< gets the colours; without it there are no zones
    std::vector<ColorZone> colorZones;             ///< in ascending order

    engine::Event<int> ZoneChanged; ///< 0: below the first threshold

    static void Describe(engine::Fields<BarProgress>& fields);

    float Progress() const { return progress; }
    void SetProgress(float value);
    /// Places the marks of the thresholds, and empties the bar. Call it again after changing thresholds.
    void InitColorZones();

protected:
    void OnCreate() override;

private:
    void UpdateZone();

    engine::Color defaultColor;
    engine::Color currentColor; ///< colour that the sprite is fading to
    int zone = 0;
    float progress = 0;
};

/// Number of thresholds that a bar has passed, if it was `zone` before. Exactly on the threshold between two zones it doesn't change.
int ZoneOf(float progress, int zone, const std::vector<BarProgress::ColorZone>& zones);
}
