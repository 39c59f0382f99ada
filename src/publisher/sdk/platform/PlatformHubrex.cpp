/*
 * Starts the SDK and decides when it is ready. Initialize builds the services, connects them to
 * the configuration's events and begins the first load. Readiness needs both SetInitialized and a
 * finished load, whether it succeeded or failed; whichever comes second leads to OnHubrexIsReady,
 * which may still wait for cross-promotion. Later configurations come in through
 * AllConfigXmlsInterpretation too, which applies them without announcing readiness again.
 */
#include "PlatformHubrex.h"

#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "engine/net/Download.h"
#include "engine/net/HttpClient.h"
#include "engine/net/HttpRequest.h"
#include "engine/scene/Template.h"
#include "publisher/ads/AdServices.h"
#include "publisher/ads/HXProvidersManager.h"
#include "publisher/analytics/ConsentManager.h"
#include "publisher/analytics/HXAdTracker.h"
#include "publisher/analytics/HXLocalizationManager.h"
#include "publisher/analytics/client/ExponeaProvider.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/PlistLocalConfig.h"
#include "publisher/common/RemoteConfig.h"
#include "publisher/common/support/NorvelExtension.h"
#include "publisher/crosspromo/CrossPromoServices.h"
#include "publisher/crosspromo/HXCrossPromoMechanism.h"
#include "publisher/sdk/console/Console.h"

#include <algorithm>

using engine::Preferences;
using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;

namespace
{
/// True only for the first call with this key, even across restarts.
bool FirstTime(const char* key)
{
    const bool isFirst = Preferences().Int(key) == 0;
    Preferences().SetInt(key, 1);
    return isFirst;
}
}

void PlatformHubrex::Initialize()
{
    TXLogger::Info("Start PHX init");
    // Comes first so that the flags and times of this session are set before any service is
    // created.
    CountStart();
    engine::World& world = engine::World::Current();
    world.New<HXLocalizationManager>("HXLocalizationManager", &Object());
    world.New<ConsentManager>("ConsentMaanger", &Object());
    world.New<HXAdTracker>("HXAdTracker", &Object());
    ads = world.New<AdServices>("AdServices", &Object());
    // Taken from the ad services, so it is unset until they exist. The lines below and
    // InitUtilityProviders depend on it.
    providers = ads->providers;
    // Connected before the configuration is loaded, so that a provider asked for by it can be
    // created.
    On(providers->ProviderWanted, &PlatformHubrex::InitProvider);
    crossPromo = world.New<CrossPromoServices>("CrossPromoServices", &Object());
    crossPromo->Initialize(*ads);
    On((*providers)["AA"]->FalseBackFromBackgroundEvent, &PlatformHubrex::BlockBackFromBackground);
    // These are starting values; they must be set before the load, or they would overwrite the
    // switches that SetFunctionality reads from the configuration.
    for (const HXFunctionality on : {HXFunctionality::banners, HXFunctionality::interestitials, HXFunctionality::game_center})
        functionalityMatrix[int(on)] = true;
    InitUtilityProviders();
    // Listening has to begin before InitLoadXml, or a result reported during that call would be
    // missed.
    ListenToConfig();
    RemoteConfig::Instance().InitLoadXml();
    PrepareTesterGUI();
    TXLogger::Info("End PHX init");
}

void PlatformHubrex::CountStart()
{
    Preferences().SetInt("HX_NUMBER_OF_STARTS", Preferences().Int("HX_NUMBER_OF_STARTS") + 1);
    Preferences().SetText(TXSDK::Params::PrefStoreKeys::HXLoadedCampaign, "");
    firstFirstLaunch = FirstTime("HX_FIRST_FIRST");
    firstSession = FirstTime("HX_FIRST_SESSION");
    sessionStartTime = GameTime().RealNow();
    // Continues the total that OnPause saved, so sessionTime adds up over several runs of the
    // program.
    sessionTime = Preferences().Float("HX_SESSION_TIME");
    // Both dates are written on the first start and left alone here on later ones.
    if (FirstTime("HX_FirstStart"))
        for (const char* key : {"HX_FirstStartDate", "HX_LastRTADate"})
            Preferences().SetText(key, engine::DateTime::Now().Text());
}

void PlatformHubrex::ListenToConfig()
{
    RemoteConfig& config = RemoteConfig::Instance();
    On(config.BlockProvidersEvent, [this](const std::vector<std::string>& tags) { BlockedProviders = tags; });
    On(config.InitDefaultXmlParamsEvent, [this] { LoadDefaultNotification(); });
    On(HXCrossPromoMechanism::ConfigUpdateEvent, &PlatformHubrex::UpdateConfiguration);
    On(config.AllConfigXmlsInterpretationEvent, &PlatformHubrex::AllConfigXmlsInterpretation);
    On(config.RefreshConfigFailEvent, [this] {
        // Must be asked before SetXmlWasRead sets the flag, so that only a failure with no load
        // finished before it starts the providers.
        if (!RemoteConfig::Instance().XmlWasRead)
            providers->HubrexIsStarted(); // with local settings only, so that sessions are also counted without a network
        // A failed load counts as finished, so the SDK gets ready without a network as well.
        SetXmlWasRead();
        RefreshConfigFailEvent.Raise();
    });
}

void PlatformHubrex::PrepareTesterGUI()
{
    TXLogger::Info("PrepareTesterGUI");
    engine::Handle<engine::SceneObject> screen = engine::World::Current().Find("TesterGUI");
    // An existing screen is reused; the copy gets the same name, so that the search by name finds
    // it too.
    if (!screen)
        screen = engine::Template::Copy("Hubrex/TesterGUI", {.name = "TesterGUI"});
    if (screen)
        screen->SetParent(&Object());
    if (TXLogger::DEBUG)
        TXSDK::Testing::Console::Prepare();
}

bool PlatformHubrex::IsInTier(const std::string& tier) const
{
    // Tier "2" reads HX_COUNTRIES_TIER_2. A list "PL;DE;" gives PL and DE, and the country must
    // match one exactly. A missing list contains no country.
    const std::string list = HubrexBase::GetRemoteParameter("HX_COUNTRIES_TIER_" + tier);
    const std::vector<std::string> countries = NorvelExtension::StringExtensions::SplitWithoutEmpty(list, ';');
    return std::ranges::find(countries, ExponeaProvider::Country()) != countries.end();
}

void PlatformHubrex::ChangeConsents()
{
    if (const engine::Handle<ConsentManager> consents = ConsentManager::Instance())
        consents->ShowConsent(true);
}

void PlatformHubrex::DownloadQueotes(const std::string& path) { StartRoutine(DownloadTexts(path), "texts"); }

// The path is taken by value because the routine goes on after the caller has returned, when a
// reference could be dangling.
engine::Routine PlatformHubrex::DownloadTexts(std::string path)
{
    TXLogger::Info("ACHTUNG " + path);
    const std::shared_ptr<engine::HttpRequest> request = engine::Http().Get(path);
    co_await engine::Answer(request);
    const std::string text = request->ShortText();
    // An error page can arrive instead of the file. In that case the texts saved earlier stay in
    // use.
    if (text.empty() || engine::IsWebPage(text))
    {
        TXLogger::Warning("WARNING problem with connections to get quotes file");
        co_return;
    }
    TXLogger::Info("ACHTUNG " + path);
    Preferences().SetText("HX_LOCAL_NOTIFICATION_TEXTS", text);
    Preferences().SetText("HX_LOCAL_NOTIFICATION_DIFFERENT_TEXTS", "TRUE");
}

void PlatformHubrex::SetInitialized()
{
    TXLogger::Info("IsInitialized", HXLogLevel::LOW);
    // The exchange makes repeated calls harmless. If the configuration isn't there yet, nothing
    // happens here, and SetXmlWasRead does the rest when it arrives.
    if (!std::exchange(isInitialized, true) && RemoteConfig::Instance().XmlWasRead)
        AfterCrossPromo(&PlatformHubrex::OnHubrexIsReady);
}

void PlatformHubrex::SetXmlWasRead()
{
    TXLogger::Info("SetXmlWasRead", HXLogLevel::LOW);
    // Has to be remembered before the flag is set, or a first load couldn't be told from a refresh
    // and readiness would not be announced.
    const bool isFirst = !RemoteConfig::Instance().XmlWasRead;
    RemoteConfig::Instance().SetXmlWasRead();
    if (isFirst && isInitialized)
        AfterCrossPromo(&PlatformHubrex::OnHubrexIsReady);
}

void PlatformHubrex::AfterCrossPromo(void (PlatformHubrex::*next)())
{
    const engine::Handle<HXCrossPromoMechanism> mechanism = HXCrossPromoMechanism::Instance();
    // Once ends the subscription after one call. As `next` may run much later, it must look at the
    // state of that moment and not rely on that of the caller.
    if (mechanism && !mechanism->IsAfterInitialization)
        Once(mechanism->CrossPromoAfterInitEvent, [this, next] { (this->*next)(); });
    else
        (this->*next)();
}

void PlatformHubrex::OnHubrexIsReady()
{
    // Providers are created and excluded before the event, so listeners find the final set.
    InitAdProviders();
    ExcludePlugins();
    TXLogger::Info("OnHubrexIsReady TIME = " + engine::ToText(GameTime().RealNow()));
    HubrexIsReadyEvent.Raise();
    crossPromo->LoadIcons();
    // OnPause adds to the session time only after this is set.
    isHXReady = true;
}

void PlatformHubrex::AllConfigXmlsInterpretation()
{
    TXLogger::Info("AllConfigXmlsInterpretation");
    RemoteConfig& config = RemoteConfig::Instance();
    config.LoadAllConfigsFromStack();
    if (PlistLocalConfig::Instance().ActualAppVersion < config.ActualVersionOnAppstore)
    {
        // Set before the call, because ShowUpdatePopup may finish at once, as in EditorHubrex, and
        // clear it again.
        dialogDisplayed = true;
        ShowUpdatePopup();
    }
    Preferences().SetInt("HAVE_XML_FROM_SERVER", 1);
    // For the first configuration this is skipped, since OnHubrexIsReady creates the ad providers.
    // The test therefore has to stay above SetXmlWasRead.
    if (config.XmlWasRead)
        InitAdProviders();
    // Applied before SetXmlWasRead, which may raise HubrexIsReadyEvent, so that its listeners
    // already see the new values.
    SetConfiguration();
    SetXmlWasRead();
    RefreshConfigSuccessEvent.Raise();
    ConfigurationWasChangedEvent.Raise();
}
