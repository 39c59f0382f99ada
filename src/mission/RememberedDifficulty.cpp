#include "GameManager.h"
#include "GameSettings.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "base/startup/StartupService.h"
#include "engine/object/World.h"

using PluginAgents::RemotePrefsAgent;
using Settings::Chosen;

namespace Trevalo
{
namespace
{
/// Saves the difficulty whenever the player changes it.
class RememberedDifficulty : public engine::Living
{
public:
    RememberedDifficulty() { Chosen().GameDifficultyChanged.Add(this, &RememberedDifficulty::Save); }

private:
    void Save(GameDifficulty value) { RemotePrefsAgent::SetInt(PrefNamesInt::GameDifficulty, int(value)); }
};

const StartupService service(StartupStep::GameDifficulty, [] {
    engine::World::Current().Get<RememberedDifficulty>();
    if (!GameManager::Instance()) // a mission that is already loading keeps its difficulty
        Settings::GameSettings::Instance().RecallDifficulty();
});
}
}
