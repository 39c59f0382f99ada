/*
 * Turns a run into points and stars by one of four scoring rules, chosen by MakeScore. The member
 * functions read the live state of the game, the slides or the comfort and pass it to static
 * functions, which hold the formulas and depend on their arguments alone. While the run goes on,
 * the results change with that state; CalculatePoints stores them once the game result is set.
 */
#include "Score.h"

#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "mission/GameConfig.h"
#include "mission/GameManager.h"
#include "scoring/comfort/ComfortPoints.h"
#include "scoring/drift/PointsManager.h"

namespace Trevalo::Scoring
{
namespace
{
// Kept as float so that the divisions below don't cut off fractions.
constexpr float full = LevelScoreValues::TimeScoreMax;
constexpr float half = full * 0.5f;

RunTimes Times()
{
    const GameManager& game = *GameManager::Instance();
    return {game.ElapsedTime + game.PenaltyTime, game.BestTime, game.BestTimeDefault, game.TimeLimitDefault};
}

ComfortRange Comfort()
{
    const engine::Handle<ComfortPoints> points = ComfortPoints::Instance();
    // Without the component the range is all zeros.
    return points ? ComfortRange{points->currentPoints, points->minPoints, points->maxPoints} : ComfortRange();
}

/// Halfway between the default best time and the default limit.
float TwoStarTime(const RunTimes& times) { return (times.limitDefault - times.bestDefault) * 0.5f + times.bestDefault; }
}

void IScore::CalculatePoints()
{
    // Stored for lost runs too, whereas their points and stars are 0.
    scoredTime = TimeOfRun();
    const bool won = GameManager::Instance()->GameResult == GameResult::Finished;
    finalScore = won ? CalculateTimeScore() : 0;
    starCount = won ? CalculateStarsCount() : 0;
}

float IScore::TimeOfRun() const { return Times().scored; }

int LevelScore::Points(const RunTimes& times)
{
    // A best of 60 s and a run of 80 s give 3750 points. A run of 0.05 s or less counts as 0.1 s,
    // which avoids dividing by zero.
    return engine::RoundToInt(times.best / (times.scored > 0.05f ? times.scored : 0.1f) * full);
}

// From 5000 points three stars, from 2500 two, below that one; a finished run never gets none
// here.
int LevelScore::Stars(int points) { return points >= full ? 3 : points >= half ? 2 : 1; }

float LevelScore::StarsLimit(int points)
{
    // 3750 points are halfway from 2500 to 5000, so the result is 0.5. It is 0 right at a
    // threshold, and 1 with one star, which can't be lost.
    return points >= full ? (points - full) / full : points >= half ? (points - half) / (full - half) : 1;
}

int LevelScore::CalculateTimeScore() const { return Points(Times()); }
int LevelScore::CalculateStarsCount() const { return Stars(CalculateTimeScore()); }
float LevelScore::CalculateStarsLimit() const { return StarsLimit(CalculateTimeScore()); }

int ReverseTimeScore::Points(const RunTimes& times)
{
    // Measured by the default best time, so the player's own record doesn't change the points.
    return times.scored > 0 ? engine::RoundToInt(times.bestDefault * full / times.scored) : 0;
}

int ReverseTimeScore::Stars(const RunTimes& times)
{
    return times.scored <= times.bestDefault ? 3 : times.scored <= TwoStarTime(times) ? 2 : 1;
}

float ReverseTimeScore::StarsLimit(const RunTimes& times)
{
    // The time at which the current star is lost. With a default best of 60 s and a default limit
    // of 120 s, two stars last until 90 s; a run at 75 s has (90 - 75) / 90, about 0.17, left.
    const float next = times.scored <= times.bestDefault ? times.bestDefault : TwoStarTime(times);
    return times.scored <= next ? (next - times.scored) / next : 1;
}

int ReverseTimeScore::CalculateTimeScore() const { return Points(Times()); }
int ReverseTimeScore::CalculateStarsCount() const { return Stars(Times()); }
float ReverseTimeScore::CalculateStarsLimit() const { return StarsLimit(Times()); }

void DriftLevelScore::CalculatePoints()
{
    // Has to come before the base call, which reads the total points.
    if (const engine::Handle<PointsManager> slides = PointsManager::Instance())
        slides->FinishLevel();
    IScore::CalculatePoints();
}

int DriftLevelScore::CalculateTimeScore() const
{
    const engine::Handle<PointsManager> slides = PointsManager::Instance();
    return slides ? slides->GetTotalPoints() : 0;
}

// Penalty time is left out here, unlike in the base class.
float ComfortScore::TimeOfRun() const { return GameManager::Instance()->ElapsedTime; }

int ComfortScore::Stars(const ComfortRange& points)
{
    const float range = points.max - points.min;
    const float earned = points.current - points.min;
    return earned >= range * threeStars ? 3 : earned >= range * twoStars ? 2 : earned > points.min ? 1 : 0;
}

float ComfortScore::StarsLimit(const ComfortRange& points)
{
    const float range = points.max - points.min;
    const float earned = points.current - points.min;
    if (earned >= range * threeStars)
        return 1;
    const float next = range * (earned < range * twoStars ? twoStars : threeStars);
    return (earned - next) / next;
}

int ComfortScore::CalculateTimeScore() const
{
    // Cuts off the fraction, so 87.9 becomes 87. The stars are worked out from the uncut value.
    const int points = int(Comfort().current);
    engine::Log().Info(engine::ToText(points));
    return points;
}

int ComfortScore::CalculateStarsCount() const { return Stars(Comfort()); }
float ComfortScore::CalculateStarsLimit() const { return StarsLimit(Comfort()); }

std::optional<int> ComfortScore::PointsForAllStars() const
{
    const ComfortRange points = Comfort();
    // Adds the minimum back, since the share applies to the range: from 20 to 120, three stars
    // need 100 points.
    return engine::RoundToInt(points.min + (points.max - points.min) * threeStars);
}

std::unique_ptr<IScore> MakeScore(GameConfiguration::ScoringMode mode)
{
    using enum GameConfiguration::ScoringMode;
    if (mode == ReversedTime)
        return std::make_unique<ReverseTimeScore>();
    // The component has to exist when the score is made; otherwise the mode falls through to
    // LevelScore.
    if (mode == Drift && PointsManager::Instance())
        return std::make_unique<DriftLevelScore>();
    if (mode == Comfort && ComfortPoints::Instance())
        return std::make_unique<ComfortScore>();
    return std::make_unique<LevelScore>();
}
}
