/*
 * Makes button commands out of single calls. Two templates take the command's name and the
 * function as arguments, and the constants at the end register one instance of a template for each
 * command. A press runs the function, in the second template with the value set in the scene.
 * Longer calls are functions of their own above the registrations; those that need a mission, the
 * unlock window or a crash in progress do nothing without it.
 */
#include "base/preferences/PrefNames.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "engine/data/Log.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/SystemInfo.h"
#include "engine/data/Text.h"
#include "mission/CrashHandling.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "scoring/StoreManager.h"
#include "services/LeaderboardManager.h"
#include "services/SocialAgent.h"
#include "services/ads/AdManager.h"
#include "services/ads/UnlockLevel.h"
#include "ui/input/Button.h"
#include "ui/input/ButtonCommand.h"

using namespace engine;
using Settings::Chosen;

// Button commands of menus and HUD that take no more than one call. Only scenes name them.
namespace Trevalo
{
namespace
{
/// A command in one line: its name and the call.
template <FixedText name, auto press>
class Command : public ButtonCommand
{
public:
    // Scenes refer to the command by this name, so changing it cuts them off.
    static constexpr auto typeName = name;

protected:
    void HandlePressed(Button&) override { press(); }
};

/// The same with one setting, defined by its name and default. The call receives its value.
template <FixedText name, FixedText setting, auto byDefault, auto press>
class CommandWith : public ButtonCommand
{
public:
    static constexpr auto typeName = name;
    // A default of class type is a FixedText, which serves as a template argument; its setting is
    // kept as a std::string. Other defaults keep their type, so true gives a bool and
    // GameResult::Failed a GameResult.
    std::conditional_t<std::is_class_v<decltype(byDefault)>, std::string, std::remove_const_t<decltype(byDefault)>> value{byDefault};

    // The member is called value in every command, but scenes see it under the setting's own name,
    // such as "url".
    static void Describe(Fields<CommandWith>& fields) { fields.template Base<ButtonCommand>().Add(setting, &CommandWith::value); }

protected:
    void HandlePressed(Button&) override { press(value); }
};

class SocialShareCommand : public ButtonCommand
{
protected:
    // Needs the position of the pressed button, which Command doesn't pass on; hence a class of
    // its own.
    void HandlePressed(Button& pressed) override { SocialAgent::OpenSharePanel(pressed.Position()); }
};
const Registered<SocialShareCommand> share;

enum class OfferWallVariant
{
    DEFAULT_WALL = 0,
};
void Describe(Names<OfferWallVariant>& names) { names.Add<OfferWallVariant::DEFAULT_WALL>(); }

/// The player's answer when asked whether to continue after a crash.
enum class CrashAnswer
{
    Continue = 0,
    EndGame = 1,
};
void Describe(Names<CrashAnswer>& names) { names.Add<CrashAnswer::Continue, CrashAnswer::EndGame>(); }

void Answer(CrashAnswer answer)
{
    const Handle<CrashHandling> crashes = CrashHandling::Instance();
    // An answer counts only while a crash is being handled.
    if (!crashes || !crashes->IsHandlingCrash)
        return;
    answer == CrashAnswer::Continue ? crashes->ContinueGame() : crashes->GiveUp();
}

void Rate()
{
    Log().Info("OpenAppStorePageCommand");
    // Set before the page opens, whether or not the player then leaves a rating.
    Preferences().SetInt(NameOf(PrefNamesInt::WasAppRated), 1); // stored per device, where the code that asks for a rating looks
    Hubrex::DisplayAppReviewPage(Hubrex::GetLocalParameter(TXSDK::Params::ParameterKeys::AppId));
}

// Goes by the chosen settings and not by GameManager, so it needs no loaded level.
void ShowCurrentLeaderboard()
{
    const Settings::LevelSettings& level = Chosen();
    LeaderboardManager::ShowLeaderboard(level.GameMode(), level.GameDifficulty(), level.VehicleType(), level.LevelName());
}

/// Opens the unlock window for the level after the loaded one.
void OfferNextLevel(bool autoLoad)
{
    const Handle<GameManager> game = GameManager::Instance();
    // For LevelIndex 0 this passes 2, the following level if the index counts from 0 and the
    // window from 1. Both the window and the game have to exist.
    if (const Handle<UnlockLevel> menu = UnlockLevel::Instance(); menu && game)
        menu->OpenMenu(game->LevelIndex + 2, autoLoad);
}

// The result goes to the closing animation of GameManager; without a game the press has no effect.
void EndMission(GameResult result)
{
    if (const Handle<GameManager> game = GameManager::Instance())
        game->PlayEndGameAnimation(result);
}

const Registered<Command<"OpenAppStorePageCommand", Rate>> appStore;
const Registered<Command<"OpenCurrentLeaderbordsCommand", ShowCurrentLeaderboard>> currentLeaderboard;
const Registered<Command<"OpenLeaderbordsCommand", [] { LeaderboardManager::ShowLeaderboard(); }>> leaderboards;
const Registered<Command<"OpenFacebookCommand", [] {}>> facebook;
const Registered<Command<"OpenTwitterCommand", [] { Hubrex::ShowPopup("Login required", "Login to your twitter account first.", "OK"); }>>
    twitter;
const Registered<Command<"RodoCommandButton", [] { Hubrex::ChangeConsents(); }>> consents;
const Registered<Command<"TwitterFollowCommand", [] { SocialAgent::FollowTwitter(); }>> follow;
const Registered<Command<"ShowMoreGamesCommand", [] { AdManager::ShowMoreGames(); }>> moreGames;
// Leaves everything to SocialAgent, while OpenAppStorePageCommand sets the preference and opens
// the page itself.
const Registered<Command<"RateThisAppCommand", [] { SocialAgent::RateThisApp(); }>> rate;
const Registered<Command<"SaveToCloudCommand", [] { PluginAgents::RemotePrefsAgent::Save(); }>> cloud;
// The store manager receives the name of the enum value as text, so renaming the value changes
// what is passed.
const Registered<CommandWith<"OpenOfferWall", "offerWallVariant", OfferWallVariant::DEFAULT_WALL,
                             [](OfferWallVariant wall) { Scoring::StoreManager::Instance().OpenOfferWall(NameOf(wall)); }>>
    offerWall;
// Trimmed because the text comes from a scene, where spaces around the address are easily left in.
const Registered<CommandWith<"OpenURLCommand", "url", FixedText(""), [](const std::string& url) { OpenAddress(std::string(Trim(url))); }>>
    address;
const Registered<CommandWith<"OpenUnlockLevelMenu", "autoLoadLevel", true, OfferNextLevel>> unlock;
// A button without this setting ends the mission as failed.
const Registered<CommandWith<"FinishGameCommand", "gameResult", GameResult::Failed, EndMission>> finish;
const Registered<CommandWith<"FinishCrashHandlingCommand", "result", CrashAnswer::Continue, Answer>> crash;
// Changes the same chosen settings that ShowCurrentLeaderboard reads.
const Registered<CommandWith<"SetVehicleTypeCommand", "vehicleType", VehicleType::Six_Wheeler,
                             [](VehicleType vehicle) { Chosen().SetVehicleType(vehicle); }>>
    vehicle;
}
}
