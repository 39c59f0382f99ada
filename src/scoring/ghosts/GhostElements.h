#pragma once

#include "mission/level/LevelElement.h"

namespace NorvelGhost
{
/// Gives its level a ghost: a recorded vehicle that drives along.
class GhostLevelElement : public Trevalo::Levels::LevelElement
{
public:
    std::string ghostAssetToLoad;
    bool recordGhostData = false; ///< the player's run is recorded to become the ghost, so there is none to follow
    bool loadGhostFileFromResources = false;
    float delayStart = 0; ///< seconds from the loading of the player's vehicle; 0: the ghost waits for a GhostTrigger
    float leadsBy = 0;    ///< metres that the ghost stays ahead of the player, to show the way; 0: it keeps to its own time

protected:
    void ExchangeParameters(Trevalo::Levels::ParameterExchange& exchange) override;
};

/// Starts the ghost when the player's vehicle enters it.
class GhostTrigger : public Trevalo::Levels::LevelElement
{
protected:
    void OnTriggerEnter(engine::Collider& collider) override;
};
}
