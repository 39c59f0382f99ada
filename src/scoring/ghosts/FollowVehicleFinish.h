#pragma once

#include "engine/math/Bounds.h"
#include "mission/level/GameFinishMonitor.h"
#include "mission/messages/MiscTexts.h"
#include "navigation/FollowIndicator.h"

namespace NorvelGhost
{
class GhostPlayer;
}

namespace Trevalo::Levels
{
/// The player has to follow the level's ghost to the end of its run: neither so close that it notices, nor so far that it escapes.
class FollowVehicleFinish : public GameFinishMonitor
{
public:
    enum class GameFinishType
    {
        EndWhenOutOfBounds = 0,  ///< a wrong distance loses the mission at once
        WaitWhenOutOfBounds = 1, ///< a wrong distance loses it after `warningZoneTimer`
    };

    // Metres between the vehicles. The distance bar is full at minDistance and empty at maxDistance. The warning distances count from
    // the bar's other end: these defaults allow 15 to 25 metres.
    float minDistance = 5;
    float minDistanceWarning = 10;
    float maxDistanceWarning = 20;
    float maxDistance = 30;
    float warningZoneTimer = 7.5f; ///< seconds that a wrong distance may last
    GameFinishType gameFinishType = GameFinishType::WaitWhenOutOfBounds;
    std::string messageGotTooClose = MiscTexts::seenTooClose;
    std::string messageGotTooFar = MiscTexts::gotAway;
    std::string messageGettingTooClose = MiscTexts::gettingTooClose;
    std::string messageGettingTooFar = MiscTexts::fallingBehind;

    static void Describe(engine::Fields<FollowVehicleFinish>& fields);
    bool Moves() const override { return true; }

    bool FollowsGhost() const override { return true; }

protected:
    using DistanceBracket = FollowIndicator::DistanceBracket;

    void OnCreate() override;
    void OnUpdate() override;
    bool CanEndGame() override { return isGameOver; }
    void ExchangeParameters(ParameterExchange& exchange) override;

private:
    bool FollowStarted() const;
    void HandleGhostLoaded();
    void HandlePlaybackEnded();
    void HandleWarningDistanceChanged(DistanceBracket bracket);
    void HandleDistanceTimePassed();
    void InitIndicators();
    void Lose(const std::string& message);

    engine::Handle<NorvelGhost::GhostPlayer> followedVehicle;
    engine::Bounds followedSize, ownSize;
    int trafficGroupID = 0;         ///< unused; kept for the level files
    float lostVisibilityTimer = 10; ///< likewise
    bool isGameOver = false;
    bool hasTurnedBack = false; ///< whether a rewind has ended since the last frame
};
void Describe(engine::Names<FollowVehicleFinish::GameFinishType>& names);
}
