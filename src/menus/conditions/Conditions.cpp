/*
 * Registers the components that show or hide scene elements according to the state of the game,
 * the store, the online services and the input devices. Most are a PlainCondition, made of a
 * check, a moment and an optional lambda that passes events to `on`; each such event runs
 * SetState, which activates the object if the result of the check equals the flag from the scene.
 * Conditions that need more fields or have to filter their events derive from Condition instead.
 * ShowElementWithGameRecorderState and LevelCondition bypass that base and activate their object
 * themselves.
 */
#include "Condition.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "controls/SteeringOptionsManager.h"
#include "flight/FlightManager.h"
#include "mission/GameManager.h"
#include "mission/MissionParameter.h"
#include "mission/recording/GameStateRecorder.h"
#include "publisher/analytics/ConsentManager.h"
#include "publisher/analytics/HXLocalizationManager.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "scoring/NextMission.h"
#include "scoring/StoreManager.h"
#include "services/LeaderboardManager.h"
#include "services/SocialAgent.h"
#include "services/ads/AdManager.h"
#include "services/ads/AdvertIconManager.h"
#include "services/ads/VideoAdRequest.h"
#include "vehicles/driver/ControlWords.h"
#include "vehicles/driver/InputManager.h"

#include <algorithm>

using namespace engine;
using Settings::Chosen;

// The conditions that scenes put on their elements. Only scenes name them.
namespace Trevalo
{
namespace
{
// Shared by the conditions whose answer depends on the loaded level. It runs during OnCreate, so
// without a GameManager at that moment the element isn't told of level loads. Like the other
// lambdas passed to PlainCondition it can't capture anything, because PlainCondition makes a new
// object from its type alone.
constexpr auto levelLoads = [](auto on) {
    if (const Handle<GameManager> game = GameManager::Instance())
        on(game->LevelLoaded);
};

// With the default flag the element is hidden in review: the check gives true, the flag is false,
// and the object is active only if both are equal.
const Registered<PlainCondition<"ShowElementInReview", "stateInReview", false, [] { return Hubrex::IsInReview(); }>> inReview;
// Always makes the check run on enabling even before the application is initialised, so the
// element needn't wait for that in its scene state.
const Registered<PlainCondition<"ShowElementWithAds", "stateWithAds", false, [] { return AdManager::ShowAdsCheck(); }, Asks::Always>> ads;
// Asked once at the start and without events, so a later change of availability doesn't alter an
// element that has already started.
const Registered<PlainCondition<"ShowElementWithCloudAvailable", "stateWithCloudAvailable", false,
                                [] { return PluginAgents::RemotePrefsAgent::IsRemotePrefsAvailable(); }, Asks::AtStart>>
    cloud;
// A disabled bribe counts as liked. With the default flag the element therefore appears only while
// the bribe is enabled and the like is still missing: false || false gives false, which equals the
// flag.
const Registered<PlainCondition<"ShowElementWithFacebookLiked", "stateWithFacebookLiked", false,
                                [] { return !SocialAgent::IsFacebookBribeEnabled() || SocialAgent::IsFacebookLiked(); },
                                Asks::AtEveryRefresh, [](auto on) { on(SocialAgent::FacebookLiked); }>>
    liked;
// Follows the same rule as the Facebook condition: a disabled bribe counts as followed.
const Registered<
    PlainCondition<"ShowElementWithTwitterFollowed", "stateWithTwitterFollowed", false,
                   [] { return !SocialAgent::IsTwitterBribeEnabled() || SocialAgent::IsTwitterFollowed(); }, Asks::AtEveryRefresh,
                   [](auto on) {
                       on(SocialAgent::TwitterFollowed);
                       // The check reads the bribe switch as well as the follow, so it is repeated
                       // after a configuration refresh and not just after a follow.
                       on(Hubrex::RefreshConfigSuccessEvent);
                   }>>
    followed;
const Registered<PlainCondition<"ShowElementWithGameCenterAvailable", "stateWithGameCenter", true,
                                [] { return LeaderboardManager::IsLeaderboardsAvailable(); }>>
    gameCenter;
// The default flag is true, so the element shows while the answer is yes. A successful
// configuration refresh asks again, even if the element stays enabled.
const Registered<
    PlainCondition<"ShowElementWithMoreGamesAvailable", "stateWithMoreGames", true, [] { return AdManager::IsMoreGamesAvailable(); },
                   Asks::WhenReady, [](auto on) { on(Hubrex::RefreshConfigSuccessEvent); }>>
    moreGames;
// No event is listened to. Once the application is initialised, the answer is asked for again only
// when the element is enabled.
const Registered<
    PlainCondition<"ShowElementWithRateThisAppAvailable", "stateWithRateThisApp", true, [] { return Hubrex::CanShowRateThisApp(); }>>
    rating;
const Registered<PlainCondition<"ShowElementWithOfferWall", "stateWithOfferWall", true,
                                [] { return Scoring::StoreManager::Instance().IsOfferWallAvailable(); }, Asks::WhenReady,
                                [](auto on) { on(ApplicationInitialization::Refresh); }>>
    offerWall;
const Registered<PlainCondition<"ShowElementWithGameRecorder", "stateWithGameRecording", true,
                                [] {
                                    // A scene without a recorder is treated like one whose
                                    // recorder has recording turned off.
                                    const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance();
                                    return recorder && recorder->RecordingEnabled();
                                },
                                Asks::AtStart, levelLoads>>
    recorder;
const Registered<PlainCondition<"ShowElementWithNextLevelAvailable", "stateWithNextLevelAvailable", false,
                                [] {
                                    const Handle<GameManager> game = GameManager::Instance();
                                    GameMode mode = Chosen().GameMode();
                                    // An absent name and an empty one both mean that there is no
                                    // next level: value_or turns the first into the second.
                                    // Without a GameManager the answer is also no, and with the
                                    // default flag the element is then shown.
                                    return game && !game->GetNextLevelName(mode, game->LevelIndex).value_or("").empty();
                                },
                                Asks::Never, levelLoads>>
    nextLevel;
/// Only some aircraft offer a choice of flight controls.
const Registered<PlainCondition<"ShowElementWithWaysToFly", "stateWithWaysToFly", true,
                                [] {
                                    // A scene without a FlightManager offers no choice, so the
                                    // element is hidden there under the default flag.
                                    const Handle<FlightManager> flight = FlightManager::Instance();
                                    return flight && flight->flightSim;
                                },
                                Asks::AtStart, levelLoads>>
    waysToFly;
/// For elements that tell the player how to climb.
const Registered<PlainCondition<"ShowElementWithInvertedStick", "stateWithInvertedStick", true,
                                [] {
                                    const Handle<FlightManager> flight = FlightManager::Instance();
                                    return flight && flight->IsInputModeInvert();
                                },
                                Asks::AtStart,
                                [](auto on) {
                                    // Subscribes only if the FlightManager exists when the element
                                    // is created. The check looks the manager up again each time,
                                    // so it still works at the start if the manager appears in
                                    // between.
                                    if (const Handle<FlightManager> flight = FlightManager::Instance())
                                        on(flight->InvertInput);
                                }>>
    invertedStick;
const Registered<PlainCondition<"ShowElementWithReward", "stateWithReward", true,
                                [] {
                                    // The parameter comes as a pointer, which has to be tested
                                    // before it is read. A reward of 0 counts as none: with the
                                    // default flag, 0 hides the element and 250 shows it.
                                    const int* coins = MissionParameter<int>(GameConfiguration::MissionConfigurationParameters::Reward);
                                    return coins && *coins > 0;
                                },
                                Asks::Never, levelLoads>>
    reward;
/// For the end screen: all open missions are won, and the player can afford the vehicle that brings new ones.
const Registered<PlainCondition<"ShowWithVehicleForNewMissions", "stateWithVehicle", true,
                                [] { return VehicleForNewMissions().has_value(); }, Asks::Always,
                                [](auto on) {
                                    // The manager is needed just for this event. Without it the
                                    // element still follows the store events below.
                                    if (const Handle<GameManager> game = GameManager::Instance())
                                        on(game->GameFinished);
                                    // Coins and unlocked items can change the answer while the
                                    // element is already visible, for instance when a reward makes
                                    // the vehicle affordable.
                                    on(Scoring::StoreManager::Instance().CurrencyCountChanged);
                                    on(Scoring::StoreManager::Instance().ItemUnlocked);
                                }>>
    newVehicle;
const Registered<PlainCondition<"ShowWithInternetReady", "showWithInternetReady", false,
                                [] {
                                    const Handle<ConsentManager> consents = ConsentManager::Instance();
                                    // All three have to hold. As the default flag is false, an
                                    // element that keeps it is hidden once they do and shown as
                                    // long as one is missing.
                                    return consents && consents->IsUE() && Hubrex::IsHubrexReady();
                                },
                                Asks::AtStart,
                                [](auto on) {
                                    // The two events may come in either order. Each repeats the
                                    // whole check, so the one that comes last finds both parts
                                    // ready.
                                    on(HXLocalizationManager::LocalizationManagerReadyEvent);
                                    on(Hubrex::HubrexIsReadyEvent);
                                }>>
    internet;
const Registered<PlainCondition<"ShowElementWithPadConnected", "stateWithPadConnected", false,
                                [] { return !InputManager::ConnectedDevices().empty(); }, Asks::AtStart,
                                [](auto on) {
                                    on(InputManager::DeviceConnected);
                                    on(InputManager::DeviceDisconnected);
                                }>>
    pad;

/// Shows its object only with certain controls, for instance the name of a key only to players who use the keyboard.
class ShowElementForControls : public Condition
{
public:
    // The object is shown if the current controls are in this list. An empty list matches nothing,
    // so the object is then hidden at every check.
    std::vector<ControlsInUse> controls;

    static void Describe(Fields<ShowElementForControls>& fields) { fields.Add<&ShowElementForControls::controls>(); }

protected:
    bool Holds() const override { return std::ranges::count(controls, CurrentControls()) > 0; }
    bool ShownWhile() const override { return true; }
    Asks When() const override { return Asks::Always; }
    void Listen() override
    {
        // Players can change devices in the middle of a game, so enabling alone isn't enough as a
        // moment to check.
        On(InputManager::ActiveDeviceChanged, [this] { SetState(); });
    }
};
const Registered<ShowElementForControls> controlsInUse;

/// Shows its object only for certain steering setups, such as texts about cars or aircraft. The menu, which has no vehicle, counts as a
/// car.
class ShowElementForSteering : public Condition
{
public:
    std::vector<SteeringSetupName> setups;

    static void Describe(Fields<ShowElementForSteering>& fields) { fields.Add<&ShowElementForSteering::setups>(); }

protected:
    bool Holds() const override
    {
        const Handle<SteeringOptionsManager> manager = SteeringOptionsManager::Instance();
        // Null both without a manager and when the manager has no current setup. Either way Car is
        // looked up in the list below, so a list with just aircraft setups hides the object.
        const auto* current = manager ? manager->CurrentSteeringSetup() : nullptr;
        return std::ranges::count(setups, current ? current->setupName : SteeringSetupName::Car) > 0;
    }
    bool ShownWhile() const override { return true; }
    Asks When() const override { return Asks::Always; }
    void Listen() override
    {
        // Needs the manager at creation. Otherwise the element is checked only when it is enabled.
        if (const Handle<SteeringOptionsManager> manager = SteeringOptionsManager::Instance())
            On(manager->SteeringSetupSet, [this] { SetState(); });
    }
};
const Registered<ShowElementForSteering> steering;

class ShowElementWithAdIconsAvailable : public Condition
{
public:
    // The flag that ShownWhile returns. If it is false, the object is shown when there are no
    // icons or when the screen variant doesn't match, since one failure is enough to make Holds
    // false.
    bool stateWithMoreGames = true;
    AdIconScreenVariant adScreenVariant = AdIconScreenVariant::Aspect_Any;

    static void Describe(Fields<ShowElementWithAdIconsAvailable>& fields)
    {
        fields.Add<&ShowElementWithAdIconsAvailable::stateWithMoreGames, &ShowElementWithAdIconsAvailable::adScreenVariant>();
    }

protected:
    bool Holds() const override { return AdvertIconManager::IconsAvailable() && AdvertIconManager::ScreenVariantMatch(adScreenVariant); }
    bool ShownWhile() const override { return stateWithMoreGames; }
};
const Registered<ShowElementWithAdIconsAvailable> adIcons;

// Shows or hides its object for a set of difficulties, first at the start and then at each change
// of the chosen difficulty.
class ShowElementWithDifficulty : public Condition
{
public:
    // With false the list names the difficulties at which the object is hidden. An empty list then
    // leaves it shown at every difficulty, because the count of 0 gives false and that equals the
    // flag.
    bool stateWithDifficulty = false;
    std::vector<GameDifficulty> difficultiesActive;

    static void Describe(Fields<ShowElementWithDifficulty>& fields)
    {
        fields.Add<&ShowElementWithDifficulty::stateWithDifficulty, &ShowElementWithDifficulty::difficultiesActive>();
    }

protected:
    bool Holds() const override { return std::ranges::count(difficultiesActive, Chosen().GameDifficulty()) > 0; }
    bool ShownWhile() const override { return stateWithDifficulty; }
    Asks When() const override { return Asks::AtStart; }
    void Listen() override
    {
        On(Chosen().GameDifficultyChanged, [this] { SetState(); });
    }
};
const Registered<ShowElementWithDifficulty> difficulty;

// Compares the player's stock of one item with a threshold, and checks again whenever that item is
// bought or used.
class ShowElementWithGameItemCount : public Condition
{
public:
    bool stateWithRequiredCount = true;
    Scoring::GameItemID itemID = Scoring::GameItemID::continue_level;
    int requiredCount = 1;

    static void Describe(Fields<ShowElementWithGameItemCount>& fields)
    {
        fields.Add<&ShowElementWithGameItemCount::stateWithRequiredCount, &ShowElementWithGameItemCount::itemID,
                   &ShowElementWithGameItemCount::requiredCount>();
    }

protected:
    // The threshold itself is enough. With a requiredCount of 1, the purchase of the first item
    // makes this true, and using it up makes it false again.
    bool Holds() const override { return Scoring::StoreManager::Instance().GetGameItemCount(itemID) >= requiredCount; }
    bool ShownWhile() const override { return stateWithRequiredCount; }
    void Listen() override
    {
        Scoring::StoreManager& store = Scoring::StoreManager::Instance();
        // Both events have the same type, so one loop can subscribe to them. It goes over pointers
        // because a braced list can't hold references.
        for (Event<Scoring::GameItemID>* change : {&store.GameItemPurchased, &store.GameItemUsed})
            On(*change, [this](Scoring::GameItemID item) {
                // Changes to other items can't affect the count compared in Holds, so they are
                // skipped.
                if (item == itemID)
                    SetState();
            });
    }
};
const Registered<ShowElementWithGameItemCount> itemCount;

// Compares a remote parameter with a fixed text. The parameter can change while the game runs, so
// the check is repeated at refreshes as well as at initialisation and enabling.
class ShowElementWithRemoteParameterValue : public Condition
{
public:
    bool stateWithValue = false;
    RemoteParamName paramName{};
    std::string targetValue;

    static void Describe(Fields<ShowElementWithRemoteParameterValue>& fields)
    {
        fields.Add<&ShowElementWithRemoteParameterValue::stateWithValue, &ShowElementWithRemoteParameterValue::paramName,
                   &ShowElementWithRemoteParameterValue::targetValue>();
    }

protected:
    // Compares text and not meaning: a parameter of "1" doesn't match a target of "true".
    bool Holds() const override { return HubrexUtil::GetRemoteParameter(paramName) == targetValue; }
    bool ShownWhile() const override { return stateWithValue; }
    Asks When() const override { return Asks::AtEveryRefresh; }
    void Listen() override
    {
        On(ApplicationInitialization::Refresh, [this] { SetState(); });
    }
};
const Registered<ShowElementWithRemoteParameterValue> remoteValue;

// Follows the availability of one variant of video ad. The first answer comes from Holds, later
// ones arrive with the event.
class ShowElementWithVideoAdAvailable : public Condition
{
public:
    bool stateWithVideoAdSupport = false;
    VideoAdRequest::VideoAdVariant videoAdVariant = VideoAdRequest::VideoAdVariant::CRASH;

    static void Describe(Fields<ShowElementWithVideoAdAvailable>& fields)
    {
        fields.Add<&ShowElementWithVideoAdAvailable::stateWithVideoAdSupport, &ShowElementWithVideoAdAvailable::videoAdVariant>();
    }

protected:
    bool Holds() const override { return VideoAdRequest::IsVideoAdAvailable(videoAdVariant); }
    bool ShownWhile() const override { return stateWithVideoAdSupport; }
    void Listen() override
    {
        // The event brings the new availability, so it goes straight to Show without another query
        // through Holds. Without the test of the variant, an ad for another placement would switch
        // this object too.
        On(VideoAdRequest::VideoAdAvailabilityChange, [this](bool available, VideoAdRequest::VideoAdVariant variant) {
            if (variant == videoAdVariant)
                Show(available);
        });
    }
};
const Registered<ShowElementWithVideoAdAvailable> videoAd;

/// Shows its object in one state of the recorder, from the first change of state on.
class ShowElementWithGameRecorderState : public Component
{
public:
    RecorderState stateEnabled = RecorderState::Idle;

    static void Describe(Fields<ShowElementWithGameRecorderState>& fields)
    {
        fields.Add<&ShowElementWithGameRecorderState::stateEnabled>();
    }

protected:
    void OnStart() override
    {
        const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance();
        // Without recording there are no states to follow, so the object is set once as if the
        // recorder were idle.
        if (recorder && recorder->RecordingEnabled())
            On(recorder->StateChanged, [this](RecorderState state) { Object().SetActive(state == stateEnabled); });
        else
            Object().SetActive(stateEnabled == RecorderState::Idle);
    }
};
const Registered<ShowElementWithGameRecorderState> recorderState;

/// Shows its object for one value of the chosen level's settings. Doesn't hide it while a parent is hidden.
template <FixedText name, FixedText field, auto byDefault, auto read, auto changed>
class LevelCondition : public Component
{
public:
    static constexpr auto typeName = name;
    // Its type follows from the default given as template argument, so one template serves
    // different enums. It must not be const, as the scene can set another value.
    std::remove_const_t<decltype(byDefault)> wanted = byDefault;

    static void Describe(Fields<LevelCondition>& fields) { fields.Add(field, &LevelCondition::wanted); }

protected:
    void OnCreate() override
    {
        // `changed` points to an event member of LevelSettings, and `read` below to the getter
        // that belongs to it. The two have to be passed as a pair, or the element would react to
        // the wrong setting.
        On(Chosen().*changed, [this] { SetState(); });
    }
    void OnStart() override { SetState(); }

private:
    void SetState()
    {
        const bool matches = (Chosen().*read)() == wanted;
        // Skips the call if the object is already in the wanted state. Under a hidden parent
        // IsActive gives false, so a setting that doesn't match causes no call.
        if (matches != Object().IsActive())
            Object().SetActive(matches);
    }
};
using Settings::LevelSettings;
const Registered<
    LevelCondition<"ShowElementWithMode", "gameModeActive", GameMode::Marvoss, &LevelSettings::GameMode, &LevelSettings::GameModeChanged>>
    mode;
// The field is called gameModeActive here too, although it holds a VehicleType. Scenes know the
// field by this text, so it can't be renamed here alone.
const Registered<LevelCondition<"ShowElementWithVehicle", "gameModeActive", VehicleType::Six_Wheeler, &LevelSettings::VehicleType,
                                &LevelSettings::VehicleTypeChanged>>
    vehicle;
const Registered<LevelCondition<"ShowElementWithGameplayType", "gameplayTypeEnabled", GameplayType::SinglePlayer,
                                &LevelSettings::GameplayType, &LevelSettings::GameplayTypeChanged>>
    gameplayType;
}
}
