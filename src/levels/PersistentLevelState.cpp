/*
 * Remembers the state of level objects between runs, in a file for each level and mode. An object
 * that registers gets its saved state back, and its later changes go into the state in memory and
 * set hasChanged. Pausing, ending, restarting or preloading then starts a save, which waits for
 * the end of the frame and queues the file for writing.
 */
#include "PersistentLevelState.h"

#include "base/records/Serializer.h"
#include "base/util/TaskletHost.h"
#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/Log.h"
#include "engine/data/Path.h"
#include "engine/data/PreferenceStore.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelData.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <algorithm>

using namespace engine;
using DataManagement::Serializer;

namespace Trevalo::Levels
{
namespace
{
std::string FileOf(const std::string& levelName, GameMode gameMode)
{
    // The mode is part of the name, so a level has a separate state in each. Callers check the
    // level name with IsPlainName first.
    return JoinPath(Files().persistentData, "LevelState/" + levelName + "_" + NameOf(gameMode) + ".txt");
}
}

void PersistentObjectState::Describe(Fields<PersistentObjectState>& fields)
{
    fields.Add<&PersistentObjectState::ObjectGUID, &PersistentObjectState::ObjectState>();
}

void PersistentLevelState::Describe(Fields<PersistentLevelState>& fields) { fields.Add<&PersistentLevelState::ObjectsState>(); }

PersistentLevelStateManager& PersistentLevelStateManager::Instance() { return World::Current().Get<PersistentLevelStateManager>(); }

PersistentLevelStateManager::Level PersistentLevelStateManager::Level::Current()
{
    return {Settings::Chosen().LevelName(), Settings::Chosen().GameMode()};
}

PersistentLevelStateManager::PersistentLevelStateManager()
{
    // The event covers a game manager that comes later, the direct call one that is already there.
    GameManager::InstanceInit.Add(this, &PersistentLevelStateManager::ListenToGame);
    if (GameManager::Instance())
        ListenToGame();
    MenuManager::Instance().MenuOpened.AddOwned(Life(), [this](MenuWindow& menu) {
        if (menu.Object().Name() == "PauseMenu" && GameManager::Instance())
            SaveCurrentLevelPickupState();
    });
}

void PersistentLevelStateManager::ListenToGame()
{
    GameManager& game = *GameManager::Instance();
    // LevelPreload saves the previous step's state.
    for (Event<>* end : {&game.EndGameAnimationStarted, &game.GameFinished, &game.GameRestart, &game.LevelPreload})
        end->Add(this, &PersistentLevelStateManager::SaveCurrentLevelPickupState);
}

// Null if no state is loaded or the GUID is unknown. The entry stays in place when others are
// added, because the list holds pointers, but not when another level's state replaces the list.
PersistentObjectState* PersistentLevelStateManager::Find(const std::string& guid) const
{
    if (!ObjectsLevelState)
        return nullptr;
    const auto found = std::ranges::find(ObjectsLevelState->ObjectsState, guid, [](const auto& entry) { return entry->ObjectGUID; });
    return found == ObjectsLevelState->ObjectsState.end() ? nullptr : found->get();
}

Any PersistentLevelStateManager::GetObjectState(const std::string& guid) const
{
    const PersistentObjectState* entry = Find(guid);
    return entry ? entry->ObjectState : Any();
}

void PersistentLevelStateManager::RegisterClient(IPersistentLevelObject& object)
{
    // The first object of another level or mode replaces the whole state, and the following ones
    // find it in place. Changes to the old state must have been handed to a save by now, because
    // hasChanged is cleared.
    if (const Level current = Level::Current(); !ObjectsLevelState || level != current)
    {
        ObjectsLevelState = LoadLevelState(current.name, current.mode);
        level = current;
        hasChanged = false;
    }
    // Objects with the same GUID share one entry.
    if (!Find(object.ElementGUID()))
        ObjectsLevelState->ObjectsState.push_back(std::make_shared<PersistentObjectState>(object.ElementGUID()));
    // Restored before the handler is added, so that an event raised by restoring isn't recorded as
    // a change.
    object.SetObjectState(Find(object.ElementGUID())->ObjectState);
    object.StateChanged.AddOwned(Life(), [this](IPersistentLevelObject& sender, const Any& state) {
        // Looked up at each change, since the state may have been replaced since the object
        // registered.
        if (PersistentObjectState* entry = Find(sender.ElementGUID()))
        {
            entry->ObjectState = state;
            hasChanged = true;
        }
    });
}

std::shared_ptr<PersistentLevelState> PersistentLevelStateManager::LoadLevelState(const std::string& levelName, GameMode gameMode) const
{
    Preferences().Wait(); // the file may still be in the queue for writing
    // A refused name, a missing file and unreadable content all lead to an empty state, so the
    // level starts afresh.
    const std::optional<std::vector<std::byte>> bytes = IsPlainName(levelName) ? ReadBytes(FileOf(levelName, gameMode)) : std::nullopt;
    std::shared_ptr<PersistentLevelState> state = bytes ? Serializer::Deserialize<PersistentLevelState>(*bytes) : nullptr;
    if (!state)
        return std::make_shared<PersistentLevelState>();
    // Find reads through every entry and would fail on a null one.
    std::erase(state->ObjectsState, nullptr);
    return state;
}

bool PersistentLevelStateManager::SaveLevelState(const PersistentLevelState& state, const std::string& levelName, GameMode gameMode) const
{
    DataManagement::Bytes bytes = Serializer::Serialize(state);
    std::string error;
    if (bytes.empty() || !IsPlainName(levelName))
        return false;
    if (!CreateFolder(JoinPath(Files().persistentData, "LevelState"), &error))
        return Log().Error("The state of " + levelName + " can't be written: " + error), false;
    // From here on true means that the bytes are queued, not that they are on the disk.
    Preferences().SaveBefore(FileOf(levelName, gameMode), std::move(bytes));
    return true;
}

// Takes its arguments by value, because it goes on after the caller has returned and the manager
// may have moved to another level.
Routine PersistentLevelStateManager::SaveLater(std::shared_ptr<PersistentLevelState> state, std::string levelName, GameMode gameMode)
{
    co_await EndOfFrame();
    PersistentLevelStateManager& manager = Instance();
    // Compares the states first: after a change of level the mark would belong to the wrong one.
    if (!manager.SaveLevelState(*state, levelName, gameMode) && manager.ObjectsLevelState == state)
        manager.hasChanged = true; // the next save tries again
}

/// Saves at the end of the frame, after the coins found have been added to the player's coins.
void PersistentLevelStateManager::SaveCurrentLevelPickupState()
{
    // Clears the mark at once, so several of these events in one frame start a single save.
    // Changes made before the frame ends are still written, as SaveLater shares the state.
    if (!ObjectsLevelState || !std::exchange(hasChanged, false))
        return;
    TaskletHost::HostTasklet(SaveLater(ObjectsLevelState, level.name, level.mode));
}
}
