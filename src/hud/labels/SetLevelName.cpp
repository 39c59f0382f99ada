/*
 * Writes the level's number to the label whenever a vehicle has loaded. The level name is read
 * inside the handler, so a level chosen after OnStart is still the one shown.
 */
#include "SetLevelName.h"

#include "engine/data/Number.h"
#include "levels/LevelName.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "ui/widgets/Label.h"

namespace Trevalo
{
namespace
{
const engine::Registered<SetLevelName> registered;
}

std::string SetLevelName::NumberOf(const std::string& levelName)
{
    const std::optional<int> number = MissionNumber(levelName);
    return number ? engine::ToText(*number) : levelName;
}

void SetLevelName::OnStart()
{
    On(GameManager::Instance()->VehicleLoaded,
       [this] { Get<Label>()->SetText(NumberOf(Settings::GameSettings::Instance().levelSettings.LevelName())); });
}
}
