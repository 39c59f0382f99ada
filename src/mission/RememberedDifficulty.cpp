#include "GameSettings.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "base/startup/StartupService.h"
#include "engine/object/World.h"

#include <algorithm>

using PluginAgents::RemotePrefsAgent;
using Settings::Chosen;

namespace Trevalo
{
namespace
{
/// The player's choice outlasts the program.
class RememberedDifficulty : public engine::Living
{
public:
    RememberedDifficulty() { Chosen().GameDifficultyChanged.Add(this, &RememberedDifficulty::Save); }

    void Load()
    {
        const auto stored = GameDifficulty(RemotePrefsAgent::GetInt(PrefNamesInt::GameDifficulty));
        if (stored != Chosen().GameDifficulty() && std::ranges::count(engine::ValuesOf<GameDifficulty>(), stored) > 0)
            Chosen().SetGameDifficulty(stored);
    }

private:
    void Save(GameDifficulty value) { RemotePrefsAgent::SetInt(PrefNamesInt::GameDifficulty, int(value)); }
};

const StartupService service(StartupStep::GameDifficulty, [] { engine::World::Current().Get<RememberedDifficulty>().Load(); });
}
}
