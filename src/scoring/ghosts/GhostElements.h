#pragma once

#include "mission/level/LevelElement.h"

namespace NorvelGhost
{
/// A level that has it has a ghost.
class GhostLevelElement : public Trevalo::Levels::LevelElement
{
public:
    std::string ghostAssetToLoad;
    bool recordGhostData = false; ///< this run becomes the ghost: nobody follows one
    bool loadGhostFileFromResources = false;
    float delayStart = 0; ///< seconds after the vehicle has come; 0: it waits for a trigger
    float leadsBy = 0;    ///< metres that the ghost stays ahead of the player, to show the way; 0: it keeps to its own time

protected:
    void ExchangeParameters(Trevalo::Levels::ParameterExchange& exchange) override;
};

/// Lets the ghost start when the player drives into it.
class GhostTrigger : public Trevalo::Levels::LevelElement
{
protected:
    void OnTriggerEnter(engine::Collider& collider) override;
};
}
