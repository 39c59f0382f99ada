#pragma once

#include "PointsPlate.h"
#include "engine/math/Color.h"

namespace Trevalo
{
class GuiTranslateObject;

/// Shows the total drift points, and below them those of the current drift: white while it runs, then in another colour once they are won
/// or lost.
class DriftReadout : public PointsPlate
{
public:
    engine::Handle<engine::TextSprite> currentPointValueTxt;
    engine::Handle<engine::TextSprite> currentMultiplierTxt;
    engine::Handle<GuiTranslateObject> txtObject; ///< slides both in and out
    engine::Color whiteCol{1, 1, 1, 1};
    engine::Color greenCol{0, 1, 0, 1}; ///< won
    engine::Color redCol{1, 0, 0, 1};   ///< lost

    // Debug readout for tuning the drift values of a mission.
    bool showDebugStats = false;
    engine::Handle<engine::SceneObject> debugTitles;
    engine::Handle<engine::TextSprite> carVelocity, slipAngle, slipRatio, slipVelo, lateralSlip;

    static void Describe(engine::Fields<DriftReadout>& fields);

protected:
    void OnUpdate() override;
    GameConfiguration::ScoringMode Mode() const override;
    std::optional<Points> Now() const override;

private:
    void ShowDebugStats() const;

    bool isIn = false;
};
}
