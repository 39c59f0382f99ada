#include "LoadingScreen.h"

#include "LevelDataManager.h"
#include "LevelName.h"
#include "LevelSettingsModifierManager.h"
#include "core/game/GameManager.h"
#include "core/game/GameSettings.h"
#include "core/game/MissionParameter.h"
#include "core/startup/KeltoSceneManager.h"
#include "engine/data/Number.h"
#include "engine/data/ResourceStore.h"
#include "engine/sprite/Atlas.h"
#include "engine/sprite/Sprite.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/widgets/Label.h"

#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<LoadingScreen> registered;

/// The long pieces of work are the scene and then the level; the frame stands during each.
float ShareDone()
{
    const Handle<GameManager> game = GameManager::Instance();
    return !game ? 0.1f : game->Vehicle ? 0.9f : 0.6f;
}

std::string TargetTime(const Settings::LevelSettings& chosen)
{
    const auto data = Levels::LevelDataManager::Instance().GetLevelData(chosen.LevelName(), chosen.GameMode(), false);
    if (!data || !data->Settings)
        return "";
    const float seconds = Levels::LevelSettingsModifierManager::Instance().ModifySettings(*data->Settings, chosen.GameDifficulty())->TargetTime;
    return TextUtils::ClockFormater(std::abs(seconds));
}
}

void LoadingScreen::Describe(Fields<LoadingScreen>& fields)
{
    fields.Add<&LoadingScreen::details, &LoadingScreen::title, &LoadingScreen::mission, &LoadingScreen::task, &LoadingScreen::target,
               &LoadingScreen::vehicle, &LoadingScreen::bar, &LoadingScreen::percent, &LoadingScreen::hint, &LoadingScreen::hints>();
}

void LoadingScreen::OnCreate()
{
    MenuManager& menus = MenuManager::Instance();
    On(menus.MenuOpen, [this](MenuWindow& window) {
        if (&window.Object() != &Object())
            return;
        SetEnabled(true);
        ShowMission();
    });
    On(menus.MenuClose, [this](MenuWindow& window) {
        if (&window.Object() != &Object())
            return;
        SetEnabled(false);
        ++Settings::GameSettings::Instance().CurrentHint; // that of the next scene repeats this one's
    });
    On(KeltoSceneManager::LoadSceneStarted, [this](const std::string& scene) {
        const bool isMission = KeltoSceneManager::SceneEquals(scene, KeltoSceneManager::GameSceneName);
        details->SetActive(isMission);
        title->SetActive(!isMission);
    });
    On(menus.MenuRegistered, [this, &menus](MenuWindow& window) {
        if (&window.Object() == &Object() && GameManager::Instance())
            menus.OpenMenu(&window, false); // the level comes after its scene
    });
    SetEnabled(false);
}

void LoadingScreen::ShowMission()
{
    const Settings::LevelSettings& chosen = Settings::GameSettings::Instance().levelSettings;
    const std::optional<int> number = LevelNumber(chosen.LevelName());
    mission->SetText(number ? "Mission " + std::to_string(*number) : chosen.LevelName());
    const std::string* words = MissionParameter<std::string>(GameConfiguration::MissionConfigurationParameters::Description, chosen.LevelName());
    task->SetText(words ? *words : "");
    target->SetText("Target " + TargetTime(chosen));
    vehicle->SetAtlas(Resources().Load<Atlas>("atlases/vehicles/" + NameOf(chosen.VehicleType())));
    if (!hints.empty())
        hint->SetText(hints[Settings::GameSettings::Instance().CurrentHint % hints.size()]);
}

void LoadingScreen::OnUpdate()
{
    const float done = ShareDone();
    bar->SetLocalScale({done, 1, 1});
    percent->SetText(std::to_string(RoundToInt(done * 100)) + " %");
}
}
