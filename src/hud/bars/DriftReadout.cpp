/*
 * Shows drift scoring on the points panel. The base class gets the total, its share of the maximum
 * and the next goal from Now, while OnUpdate adds the points, colour and multiplier of the current
 * drift. With the debug flag set, ShowDebugStats also prints the values of the car and one powered
 * wheel, coloured by the limits at which a drift starts or ends. The numbers are read anew from
 * PointsManager in each frame.
 */
#include "DriftReadout.h"

#include "engine/data/Number.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameConfig.h"
#include "scoring/Score.h"
#include "scoring/drift/PointsManager.h"
#include "ui/tweens/GuiTranslateObject.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/wheeled/Wheel.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<DriftReadout> registered;

/// Keeps the text's alpha, since the whole readout may be hidden.
void Paint(TextSprite& text, Color color)
{
    color.a = text.Color().a;
    text.SetColor(color);
    text.SetBottomColor(color);
}
}

void DriftReadout::Describe(Fields<DriftReadout>& fields)
{
    using D = DriftReadout;
    fields.Base<PointsPlate>()
        .Add<&D::currentPointValueTxt, &D::currentMultiplierTxt, &D::txtObject, &D::whiteCol, &D::greenCol, &D::redCol, &D::showDebugStats,
             &D::debugTitles, &D::carVelocity, &D::slipAngle, &D::slipRatio, &D::slipVelo, &D::lateralSlip>();
}

GameConfiguration::ScoringMode DriftReadout::Mode() const { return GameConfiguration::ScoringMode::Drift; }

std::optional<PointsPlate::Points> DriftReadout::Now() const
{
    const Handle<PointsManager> slides = PointsManager::Instance();
    if (!slides)
        return std::nullopt;
    constexpr int full = Scoring::LevelScoreValues::TimeScoreMax;
    const int total = slides->GetTotalPoints();
    Points points{ToText(total), float(total) / full, {}};
    // The goals are half the maximum and then the maximum itself. If full were 3000, a total of
    // 1400 would give 1500, a total of 1500 would give 3000, and from 3000 on there would be no
    // next goal.
    if (total < full)
        points.next = total < full / 2 ? full / 2 : full;
    return points;
}

void DriftReadout::OnUpdate()
{
    PointsPlate::OnUpdate();
    const Handle<PointsManager> slides = PointsManager::Instance();
    if (!slides)
        return;
    if (std::exchange(isIn, slides->run.isReadOutShown) != isIn)
        isIn ? txtObject->Show() : txtObject->Hide();
    currentPointValueTxt->SetText(ToText(slides->run.currentPoints));
    using enum PointsManager::Slide;
    // Red is the fallback: it covers each state other than Running and Banked.
    Paint(*currentPointValueTxt, slides->run.slide == Running ? whiteCol : slides->run.slide == Banked ? greenCol : redCol);
    const int multiplier = slides->run.currentPointsMultiplier;
    currentMultiplierTxt->SetText(multiplier > 1 ? "CURRENT MULTIPLIER X" + ToText(multiplier) : "");
    if (debugTitles)
        debugTitles->SetActive(showDebugStats);
    if (showDebugStats)
        ShowDebugStats();
}

// OnUpdate calls this after it has checked that a PointsManager exists, so the instance is
// dereferenced here without another check.
void DriftReadout::ShowDebugStats() const
{
    const PointsManager& slides = *PointsManager::Instance();
    const Handle<Vehicle> car = PlayersVehicle();
    if (!car || slides.PoweredWheels().empty())
        return;
    // One wheel stands for the car; the check above keeps front() from being called on an empty
    // list.
    const Wheel& wheel = *slides.PoweredWheels().front();
    const bool isSliding = slides.run.slide == PointsManager::Slide::Running;
    const auto show = [](const Handle<TextSprite>& text, const char* name, float value, const Color& color) {
        if (!text)
            return;
        text->SetText(name + ToText(value, 2));
        Paint(*text, color);
    };
    // While a drift runs, the start limits no longer matter and the value is white. Before that,
    // green marks a value that is beyond its start limit.
    const auto color = [&](float value, float start) { return isSliding ? whiteCol : value > start ? greenCol : redCol; };
    // Velocity is the exception during a drift: it is compared with endVelocity and turns red
    // below it.
    show(carVelocity, "CAR VELOCITY ", car->Velocity(),
         isSliding ? (car->Velocity() < slides.endVelocity ? redCol : greenCol) : color(car->Velocity(), slides.startVelocity));
    // The limit applies to the size of the angle, so with a limit of 20 a slip angle of -25 is
    // green, although the text keeps the sign.
    show(slipAngle, "SLIP ANGLE ", wheel.slipAngle, color(std::abs(wheel.slipAngle), slides.startAngle));
    show(slipRatio, "SLIP RATIO ", wheel.slipRatio, color(wheel.slipRatio, slides.startSlipRatio));
    show(slipVelo, "SLIP VELOCITY ", wheel.slipVelo, whiteCol);
    show(lateralSlip, "LATERAL SLIP ", wheel.lateralSlip, whiteCol);
}
}
