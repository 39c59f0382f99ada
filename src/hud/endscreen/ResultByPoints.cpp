/*
 * Switches the end screen between times and points when a mission finishes, according to whether
 * the score names a number of points for all stars. Without such a number Show leaves the point
 * texts untouched.
 */
#include "ResultByPoints.h"

#include "engine/data/Number.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameManager.h"
#include "scoring/LevelScoreDataManager.h"
#include "scoring/Score.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<ResultByPoints> registered;
}

void ResultByPoints::Describe(Fields<ResultByPoints>& fields)
{
    fields
        .Add<&ResultByPoints::byTime, &ResultByPoints::byPoints, &ResultByPoints::points, &ResultByPoints::target, &ResultByPoints::best>();
}

void ResultByPoints::OnCreate() { On(GameManager::Instance()->GameFinished, &ResultByPoints::Show); }

void ResultByPoints::Show()
{
    const GameManager& game = *GameManager::Instance();
    const std::optional<int> full = game.Score->PointsForAllStars();
    byTime->SetActive(!full);
    byPoints->SetActive(bool(full));
    if (!full)
        return;
    if (points)
        points->SetText(ToGroupedText(game.Score->CalculateTimeScore()));
    target->SetText(ToGroupedText(*full));
    const std::shared_ptr<Scoring::LevelScoreData> record = game.CurrentScoreData();
    // A missing record and a best of 0 both give a dash, so 0 isn't shown as if it were a record.
    best->SetText(record && record->ScoreBest > 0 ? ToGroupedText(record->ScoreBest) : "–");
}
}
