/*
 * Fills its window with the chosen mission's task, title, target time and vehicle picture. Show
 * runs each time the window opens and reads the settings afresh, so a new choice appears at the
 * next opening. The task label must be set; the other three widgets may be missing.
 */
#include "MissionSummary.h"

#include "LevelName.h"
#include "LevelSettingsModifierManager.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/Text.h"
#include "engine/sprite/Atlas.h"
#include "engine/sprite/Sprite.h"
#include "mission/MissionParameter.h"
#include "mission/level/LevelDataManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/widgets/Label.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MissionSummary> registered;

std::shared_ptr<Atlas> PictureOf(const std::string& vehicle) { return Resources().Load<Atlas>("atlases/vehicles/" + vehicle); }

std::string TargetTime(const Settings::LevelSettings& chosen)
{
    const auto data = Levels::LevelDataManager::Instance().GetLevelData(chosen.LevelName(), chosen.GameMode(), false);
    // Without level data the text is empty, and the label reads only "Target ".
    if (!data || !data->Settings)
        return "";
    const float seconds =
        Levels::LevelSettingsModifierManager::Instance().ModifySettings(*data->Settings, chosen.GameDifficulty())->TargetTime;
    // A negative time has no limit but still sets the target for the stars, so -180 is shown as
    // 180 seconds.
    return TextUtils::ClockFormater(std::abs(seconds));
}
}

void MissionSummary::Describe(Fields<MissionSummary>& fields)
{
    using S = MissionSummary;
    fields.Add<&S::mission, &S::task, &S::target, &S::vehicle>();
}

void MissionSummary::OnCreate()
{
    On(MenuManager::Instance().MenuOpen, [this](MenuWindow& window) {
        // Looks for the window above this component at each event, and ignores the opening of
        // others.
        if (&window == FindAbove<MenuWindow>().Get())
            Show();
    });
}

void MissionSummary::Show()
{
    const Settings::LevelSettings& chosen = Settings::GameSettings::Instance().levelSettings;
    const std::string* words =
        MissionParameter<std::string>(GameConfiguration::MissionConfigurationParameters::Description, chosen.LevelName());
    task->SetText(words ? *words : "");
    if (mission)
        mission->SetText(MissionTitle(chosen.LevelName()));
    if (target)
        target->SetText("Target " + TargetTime(chosen));
    if (!vehicle)
        return;
    const std::string* own = OwnVehicleSettings(chosen.LevelName());
    // The mission's own vehicle comes first. If it has none, or its picture isn't found, the
    // chosen vehicle type below decides.
    if (const std::shared_ptr<Atlas> aircraft = own ? PictureOf(*own) : nullptr)
        return vehicle->SetAtlas(aircraft);
    std::string name = NameOf(chosen.VehicleType());
    for (const char* change : {"_Towing", "_Loaded"}) // these have the picture of the plain vehicle
        name = ReplaceAll(name, change, "");
    vehicle->SetAtlas(PictureOf(name));
}
}
