/*
 * Keeps the label in step with the chosen game mode by looking the mode up in the configured
 * display names.
 */
#include "SetGameModeName.h"

#include "mission/GameSettings.h"
#include "ui/widgets/Label.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<SetGameModeName> registered;
}

void SetGameModeName::GameModeDisplay::Describe(engine::Fields<GameModeDisplay>& fields)
{
    fields.Add<&GameModeDisplay::gameMode, &GameModeDisplay::displayName>();
}

void SetGameModeName::Describe(engine::Fields<SetGameModeName>& fields) { fields.Add<&SetGameModeName::displayNames>(); }

void SetGameModeName::OnStart()
{
    Settings::LevelSettings& chosen = Settings::GameSettings::Instance().levelSettings;
    On(chosen.GameModeChanged, &SetGameModeName::Show);
    // The event reports only later changes, so the mode already chosen is shown here.
    Show(chosen.GameMode());
}

void SetGameModeName::Show(GameMode mode)
{
    // If a mode is listed twice, the first entry wins.
    const auto found = std::ranges::find(displayNames, mode, &GameModeDisplay::gameMode);
    Get<Label>()->SetText(found == displayNames.end() ? engine::NameOf(mode) : found->displayName);
}
}
