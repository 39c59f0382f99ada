/*
 * Button commands that lead the player on to the next mission: one starts it or opens the offer of
 * a new vehicle, the other only sets the garage's vehicle to match. Both ask for the next mission
 * at the moment of the press, so the text that ShowNext wrote earlier decides nothing. ShowNext
 * runs once the application is initialised, and again when scores, difficulty, unlocked items or
 * currency change.
 */
#include "ContinueCommand.h"

#include "base/startup/KeltoSceneManager.h"
#include "levels/LevelName.h"
#include "menus/shop/CurrencyMenus.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/MissionParameter.h"
#include "publisher/startup/ApplicationInitialization.h"
#include "scoring/GarageConfig.h"
#include "scoring/NextMission.h"
#include "scoring/StoreManager.h"
#include "scoring/VehicleOrder.h"
#include "ui/widgets/Label.h"

using Trevalo::GameConfiguration::MissionConfigurationParameters;

namespace Trevalo
{
namespace
{
/// Chooses the vehicle of the next mission in the garage, so that the list of missions opens at that mission.
class ChooseNextVehicleCommand : public ButtonCommand
{
public:
    bool onlyIfLocked = false; ///< keeps the chosen vehicle if the player owns it

    static void Describe(engine::Fields<ChooseNextVehicleCommand>& fields)
    {
        fields.Base<ButtonCommand>().Add<&ChooseNextVehicleCommand::onlyIfLocked>();
    }

protected:
    void HandlePressed(Button&) override
    {
        GarageConfig& garage = GarageConfigDataManager::Instance().Config();
        // Without onlyIfLocked the vehicle is replaced even if the player owns it.
        if (onlyIfLocked && Scoring::StoreManager::Instance().IsOwned(garage.CurrentVehicleType()))
            return;
        if (const std::optional<std::string> next = NextMission())
            garage.SetCurrentVehicleType(GetVehicleTypeByLevelName(*next, garage.CurrentVehicleType()));
    }
};

const engine::Registered<ContinueCommand, ChooseNextVehicleCommand> registered;
}

void ContinueCommand::Describe(engine::Fields<ContinueCommand>& fields)
{
    fields.Base<LoadLevelCommand>().Add<&ContinueCommand::notes, &ContinueCommand::withChosenVehicle, &ContinueCommand::offersVehicle>();
}

void ContinueCommand::OnStart()
{
    // The scene is the same for every mission. Which mission is played in it goes through the
    // level settings in HandlePressed.
    levelName = KeltoSceneManager::GameSceneName;
    NowOrOnce(ApplicationInitialization::IsInitialized(), ApplicationInitialization::InitializedEvent, [this] { ShowNext(); });
    On(Scoring::LevelScoreDataManager::Instance().ScoreReloadHandler, &ContinueCommand::ShowNext);
    On(Settings::Chosen().GameDifficultyChanged, [this] { ShowNext(); });
    On(Scoring::StoreManager::Instance().ItemUnlocked, [this](Scoring::StoreItemID) { ShowNext(); });
    On(Scoring::StoreManager::Instance().CurrencyCountChanged, [this](int) { ShowNext(); });
}

void ContinueCommand::ShowNext()
{
    const std::optional<std::string> next = NextMission();
    const std::optional<int> number = LevelNumber(next.value_or(""));
    const std::string* task = next ? MissionParameter<std::string>(MissionConfigurationParameters::Description, *next) : nullptr;
    // Both parts are needed, otherwise the text stays empty. Mission 7 with the task "Jump" gives
    // "7. Jump".
    std::string words = number && task ? std::to_string(*number) + ". " + *task : "";
    // The offer wins over the mission's text, as it does in HandlePressed, so that the button says
    // what it will do.
    if (offersVehicle && VehicleForNewMissions())
        words = "Next vehicle";
    for (const engine::Handle<Label>& note : notes)
        note->SetText(words);
}

void ContinueCommand::HandlePressed(Button& pressed)
{
    // An offer ends the press here: the menu opens and no level is loaded.
    if (const std::optional<VehicleType> vehicle = offersVehicle ? VehicleForNewMissions() : std::nullopt)
        return CurrencyMenus::OpenCommon(*vehicle);
    const std::optional<std::string> next =
        withChosenVehicle ? NextMission(GarageConfigDataManager::Instance().Config().CurrentVehicleType()) : NextMission();
    if (!next)
        return;
    // Must precede the load, since LoadLevelCommand hands over only the name of the scene.
    Settings::GameSettings::Instance().levelSettings.SetLevelName(*next);
    LoadLevelCommand::HandlePressed(pressed);
}
}
