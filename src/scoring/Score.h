#pragma once

#include <memory>
#include <optional>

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
    virtual void CalculatePoints();
    virtual int CalculateTimeScore() const = 0;
    virtual int CalculateStarsCount() const = 0;
    /// How far the current star is from being lost, as a share.
    virtual float CalculateStarsLimit() const = 0;
    /// The points that three stars take. None where the time decides.
    virtual std::optional<int> PointsForAllStars() const { return std::nullopt; }

protected:
    virtual float TimeOfRun() const; ///< seconds, with penalties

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

/// Points for slides, stars as for time.
class DriftLevelScore : public IScore
{
public:
    void CalculatePoints() override;
    int CalculateTimeScore() const override;
    int CalculateStarsCount() const override { return LevelScore::Stars(CalculateTimeScore()); }
    float CalculateStarsLimit() const override { return LevelScore::StarsLimit(CalculateTimeScore()); }
    std::optional<int> PointsForAllStars() const override { return LevelScoreValues::TimeScoreMax; }
};

/// What the passengers think of the ride: how many points they have left, and what they may have.
struct ComfortRange
{
    float current = 0;
    float min = 0;
    float max = 0;
};

class ComfortScore : public IScore
{
public:
    static constexpr float twoStars = 0.5f; ///< of the range
    static constexpr float threeStars = 0.8f;

    int CalculateTimeScore() const override;
    int CalculateStarsCount() const override;
    float CalculateStarsLimit() const override;
    std::optional<int> PointsForAllStars() const override;

    static int Stars(const ComfortRange& points);
    static float StarsLimit(const ComfortRange& points);

protected:
    float TimeOfRun() const override;
};

/// A mission without what counts comfort or slides is scored by time.
std::unique_ptr<IScore> MakeScore(GameConfiguration::ScoringMode mode);
}
