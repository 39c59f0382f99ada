#pragma once

#include <memory>

namespace Trevalo::GameConfiguration
{
enum class ScoringMode;
}

namespace Trevalo::Scoring
{
struct LevelScoreValues
{
    static constexpr int TimeScoreMax = 5000; ///< for matching the target time; earns three stars
};

/// The clock of a run and the times that it is measured by, all in seconds.
struct RunTimes
{
    float scored = 0; ///< played, with penalties
    float best = 0;
    float bestDefault = 0;
    float limitDefault = 0;
};

/// What a run is worth. Everything but CalculatePoints tells what it would be worth now.
class IScore
{
public:
    virtual ~IScore() = default;

    int finalScore = 0;
    bool isHighscore = false; ///< it beat the stored best
    bool isFirst = false;     ///< there was no stored best

    bool AllStars() const { return starCount == 3; }
    int StarCount() const { return starCount; }
    float ScoredTime() const { return scoredTime; } ///< seconds

    /// When the run is over.
    void CalculatePoints();
    virtual int CalculateTimeScore() const = 0;
    virtual int CalculateStarsCount() const = 0;
    /// How far the current star is from being lost, as a share.
    virtual float CalculateStarsLimit() const = 0;

private:
    int starCount = 0;
    float scoredTime = 0;
};

/// Points for the target time over the time taken, stars for points.
class LevelScore : public IScore
{
public:
    int CalculateTimeScore() const override;
    int CalculateStarsCount() const override;
    float CalculateStarsLimit() const override;

    static int Points(const RunTimes& times);
    static int Stars(int points);
    static float StarsLimit(int points);
};

/// Points as above, stars for the time itself.
class ReverseTimeScore : public IScore
{
public:
    int CalculateTimeScore() const override;
    int CalculateStarsCount() const override;
    float CalculateStarsLimit() const override;

    static int Points(const RunTimes& times);
    static int Stars(const RunTimes& times);
    static float StarsLimit(const RunTimes& times);
};

std::unique_ptr<IScore> MakeScore(GameConfiguration::ScoringMode mode);
}
