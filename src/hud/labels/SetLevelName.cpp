#include "SetLevelName.h"

#include "core/game/GameManager.h"
#include "core/game/GameSettings.h"
#include "engine/data/Number.h"
#include "levels/LevelName.h"
#include "ui/widgets/Label.h"

namespace Trevalo
{
namespace
{
const engine::Registered<SetLevelName> registered;
}

void SetLevelName::OnStart()
{
    On(GameManager::Instance()->VehicleLoaded, [this] {
        const std::string& name = Settings::GameSettings::Instance().levelSettings.LevelName();
        const std::optional<int> number = MissionNumber(name);
        Get<Label>()->SetText(number ? engine::ToText(*number) : name);
    });
}
}
