/*
 * Feeds the points panel of its base class from the comfort points and adds a row of stars. The
 * base class uses Mode to decide whether the panel shows, and Now for the numbers of each frame.
 * OnUpdate runs the base update first and then picks a picture for each star.
 */
#include "ComfortBar.h"

#include "StarPictures.h"
#include "engine/data/Number.h"
#include "engine/sprite/Sprite.h"
#include "mission/GameConfig.h"
#include "scoring/Score.h"
#include "scoring/comfort/ComfortPoints.h"
#include "ui/layout/HudLayers.h"

using namespace engine;
using Trevalo::Scoring::ComfortPoints;
using Trevalo::Scoring::ComfortScore;

namespace Trevalo
{
namespace
{
const Registered<ComfortBar> registered;
}

void ComfortBar::Describe(Fields<ComfortBar>& fields)
{
    fields.Base<PointsPlate>().Add<&ComfortBar::stars, &ComfortBar::objectsToDisableOnCutScene>();
}

GameConfiguration::ScoringMode ComfortBar::Mode() const { return GameConfiguration::ScoringMode::Comfort; }

void ComfortBar::OnCreate()
{
    On(ComfortPoints::StopShown, [this](bool isShown) {
        for (const Handle<SceneObject>& each : objectsToDisableOnCutScene)
            if (each)
                ShowInHud(*each, !isShown);
    });
}

void ComfortBar::OnUpdate()
{
    PointsPlate::OnUpdate();
    const Handle<ComfortPoints> comfort = ComfortPoints::Instance();
    // Without comfort points the count is 0, so the whole row shows lost stars.
    const std::size_t earned = comfort ? ComfortScore::Stars({comfort->currentPoints, comfort->minPoints, comfort->maxPoints}) : 0;
    for (std::size_t i = 0; i < stars.size(); ++i)
        stars[i]->SetPictureName(i < earned ? starKept : starLost);
}

std::optional<PointsPlate::Points> ComfortBar::Now() const
{
    const Handle<ComfortPoints> comfort = ComfortPoints::Instance();
    if (!comfort)
        return std::nullopt;
    // The range is a divisor, so maxPoints has to differ from minPoints. With points from -100 to
    // 100, a current value of 0 gives a share of 0.5.
    const float range = comfort->maxPoints - comfort->minPoints;
    const float share = (comfort->currentPoints - comfort->minPoints) / range;
    Points points{ToText(comfort->currentPoints), share, {}};
    // The order matters: below both limits the second pass overwrites the first, which leaves the
    // two-star goal as the nearer one. Above both, next stays empty.
    for (const float star : {ComfortScore::threeStars, ComfortScore::twoStars})
        if (share < star)
            points.next = RoundToInt(comfort->minPoints + range * star);
    return points;
}
}
