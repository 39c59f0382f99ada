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

/// The score of a run. CalculatePoints makes it final; the other Calculate functions return what it would be now.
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

    /// Called when the run is over.
    virtual void CalculatePoints();
    virtual int CalculateTimeScore() const = 0;
    virtual int CalculateStarsCount() const = 0;
    /// How far the current star is from being lost, as a share.
    virtual float CalculateStarsLimit() const = 0;
    /// The points needed for three stars. None where the time decides.
    virtual std::optional<int> PointsForAllStars() const { return std::nullopt; }

protected:
    virtual float TimeOfRun() const; ///< seconds, with penalties

private:
    int starCount = 0;
    float scoredTime = 0;
};

/// Points for the target time divided by the time taken, and stars for these points.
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

/// Points as in LevelScore, but stars for the time itself.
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

/// Points for slides, and stars for these points as in LevelScore.
class DriftLevelScore : public IScore
{
public:
    void CalculatePoints() override;
    int CalculateTimeScore() const override;
    int CalculateStarsCount() const override { return LevelScore::Stars(CalculateTimeScore()); }
    float CalculateStarsLimit() const override { return LevelScore::StarsLimit(CalculateTimeScore()); }
    std::optional<int> PointsForAllStars() const override { return LevelScoreValues::TimeScoreMax; }
};

/// The passengers' comfort points, and the range that they can have.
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

/// Without a component that counts comfort or slides, the mission is scored by time.
std::unique_ptr<IScore> MakeScore(GameConfiguration::ScoringMode mode);
}
