#include "SetLevelName.h"

#include "core/game/GameManager.h"
#include "core/game/GameSettings.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "ui/widgets/Label.h"

namespace Trevalo
{
namespace
{
const engine::Registered<SetLevelName> registered;
}

std::string SetLevelName::NumberOf(const std::string& levelName)
{
    const std::string rest = engine::ReplaceAll(levelName, "level", "");
    for (const std::string& digits : {rest, rest.substr(0, 2)})
        if (const auto number = engine::ParseInt(digits))
            return std::to_string(*number);
    return levelName;
}

void SetLevelName::OnStart()
{
    On(GameManager::Instance()->VehicleLoaded,
       [this] { Get<Label>()->SetText(NumberOf(Settings::GameSettings::Instance().levelSettings.LevelName())); });
}
}
