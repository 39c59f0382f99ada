#pragma once

#include "engine/object/Any.h"
#include "engine/object/Event.h"
#include "engine/object/Routine.h"
#include "mission/GameTypes.h"

#include <memory>
#include <string>
#include <vector>

namespace Trevalo::Levels
{
struct PersistentObjectState
{
    std::string ObjectGUID;
    engine::Any ObjectState; ///< nothing before its first change

    static void Describe(engine::Fields<PersistentObjectState>& fields);
};

/// What a level remembers from one run to the next.
struct PersistentLevelState
{
    std::vector<std::shared_ptr<PersistentObjectState>> ObjectsState;

    static void Describe(engine::Fields<PersistentLevelState>& fields);
};

/// An element that stays as it was left, such as a coin that was taken.
class IPersistentLevelObject
{
public:
    engine::Event<IPersistentLevelObject&, const engine::Any&> StateChanged;

    virtual ~IPersistentLevelObject() = default;
    /// The same in every run.
    virtual const std::string& ElementGUID() = 0;
    virtual void SetObjectState(const engine::Any& state) = 0;
};

/// Keeps the states of the level's objects, in a file for each level and mode. It is written when the player pauses,
/// restarts or finishes.
class PersistentLevelStateManager : public engine::Living
{
public:
    PersistentLevelStateManager();
    static PersistentLevelStateManager& Instance();

    /// Restores the object's saved state, and records its changes from then on.
    void RegisterClient(IPersistentLevelObject& object);
    engine::Any GetObjectState(const std::string& guid) const;

    std::shared_ptr<PersistentLevelState> LoadLevelState(const std::string& levelName, GameMode gameMode) const;
    /// Writes on another thread, after the preferences: if the program crashes in between, a coin may count twice, but none is lost.
    bool SaveLevelState(const PersistentLevelState& state, const std::string& levelName, GameMode gameMode) const;
    void SaveCurrentLevelPickupState();

private:
    struct Level
    {
        std::string name;
        GameMode mode{};
        bool operator==(const Level&) const = default;
        static Level Current();
    };

    static engine::Routine SaveLater(std::shared_ptr<PersistentLevelState> state, std::string levelName, GameMode gameMode);
    void ListenToGame();
    PersistentObjectState* Find(const std::string& guid) const;

    std::shared_ptr<PersistentLevelState> ObjectsLevelState;
    Level level; ///< the level of ObjectsLevelState
    bool hasChanged = false;
};
}
