#include "Score.h"

#include "core/game/GameConfig.h"
#include "core/game/GameManager.h"
#include "engine/data/Number.h"

namespace Trevalo::Scoring
{
namespace
{
constexpr float full = LevelScoreValues::TimeScoreMax;
constexpr float half = full * 0.5f;

RunTimes Times()
{
    const GameManager& game = *GameManager::Instance();
    return {game.ElapsedTime + game.PenaltyTime, game.BestTime, game.BestTimeDefault, game.TimeLimitDefault};
}

/// Between the default best time and the default limit.
float TwoStarTime(const RunTimes& times) { return (times.limitDefault - times.bestDefault) * 0.5f + times.bestDefault; }
}

void IScore::CalculatePoints()
{
    scoredTime = Times().scored;
    const bool won = GameManager::Instance()->GameResult == GameResult::Finished;
    finalScore = won ? CalculateTimeScore() : 0;
    starCount = won ? CalculateStarsCount() : 0;
}

int LevelScore::Points(const RunTimes& times)
{
    return engine::RoundToInt(times.best / (times.scored > 0.05f ? times.scored : 0.1f) * full);
}

int LevelScore::Stars(int points) { return points >= full ? 3 : points >= half ? 2 : 1; }

float LevelScore::StarsLimit(int points)
{
    return points >= full ? (points - full) / full : points >= half ? (points - half) / (full - half) : 1;
}

int LevelScore::CalculateTimeScore() const { return Points(Times()); }
int LevelScore::CalculateStarsCount() const { return Stars(CalculateTimeScore()); }
float LevelScore::CalculateStarsLimit() const { return StarsLimit(CalculateTimeScore()); }

int ReverseTimeScore::Points(const RunTimes& times)
{
    return times.scored > 0 ? engine::RoundToInt(times.bestDefault * full / times.scored) : 0;
}

int ReverseTimeScore::Stars(const RunTimes& times)
{
    return times.scored <= times.bestDefault ? 3 : times.scored <= TwoStarTime(times) ? 2 : 1;
}

float ReverseTimeScore::StarsLimit(const RunTimes& times)
{
    const float next = times.scored <= times.bestDefault ? times.bestDefault : TwoStarTime(times);
    return times.scored <= next ? (next - times.scored) / next : 1;
}

int ReverseTimeScore::CalculateTimeScore() const { return Points(Times()); }
int ReverseTimeScore::CalculateStarsCount() const { return Stars(Times()); }
float ReverseTimeScore::CalculateStarsLimit() const { return StarsLimit(Times()); }

std::unique_ptr<IScore> MakeScore(GameConfiguration::ScoringMode mode)
{
    // Comfort and drift runs have no meters yet; they are scored by time.
    if (mode == GameConfiguration::ScoringMode::ReversedTime)
        return std::make_unique<ReverseTimeScore>();
    return std::make_unique<LevelScore>();
}
}
