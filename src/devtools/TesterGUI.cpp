/*
 * Puts a tool panel over the running game: a band of buttons at the top and one sub-screen beneath
 * it. OnCreate adds the four sub-screens to the same object and has to run first, since the other
 * methods use their handles unchecked. OnUpdate feeds strokes to the gesture that opens and closes
 * the panel, and OnGui draws the band. EnableGUI decides whether the panel reacts at all, hidden
 * whether it is open, and displayScreen which screens the band offers.
 */
#include "TesterGUI.h"

#include "ButtonArranger.h"
#include "ConfigEditorGUI.h"
#include "ProvidersGUI.h"
#include "TextDisplayGUI.h"
#include "XmlDisplayGUI.h"
#include "base/preferences/NativeDataStorage.h"
#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/SystemInfo.h"
#include "engine/data/Text.h"
#include "engine/gui/Gui.h"
#include "engine/input/InputSource.h"
#include "engine/render/Screen.h"
#include "publisher/analytics/ConsentManager.h"
#include "publisher/analytics/HXActivityTracker.h"
#include "publisher/common/counters/FPSCounter.h"
#include "publisher/common/support/HXUtils.h"
#include "publisher/sdk/console/Console.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"

using TXSDK::Utils::HXUtils;
using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;

namespace TXSDK::Testing
{
namespace
{
const engine::Registered<TesterGUI> registered;
}

// Lists the fields that come from the template, under the names they are found by. State such as
// hidden and keepEnabled is left out and starts from its initialiser.
void TesterGUI::Describe(engine::Fields<TesterGUI>& fields)
{
    fields.Add("EnableGUI", &TesterGUI::EnableGUI).Add("Sequence", &TesterGUI::Sequence);
    fields.Add("TestConfigSuffix", &TesterGUI::TestConfigSuffix).Add("CornerSize", &TesterGUI::CornerSize);
    fields.Add("backgroundColor", &TesterGUI::backgroundColor).Add("backgroundOpacity", &TesterGUI::backgroundOpacity);
}

engine::Handle<TesterGUI> TesterGUI::Instance() { return engine::World::Current().Find<TesterGUI>(); }

bool TesterGUI::IsShown()
{
    const engine::Handle<TesterGUI> screen = Instance();
    // The search can come back empty, which counts as not shown.
    return screen && screen->IsOpen();
}

bool TesterGUI::WasShown()
{
    const engine::Handle<TesterGUI> screen = Instance();
    return screen && screen->wasShown;
}

void TesterGUI::OnCreate()
{
    TXLogger::Info("Initialize.", this);
    On(Hubrex::HubrexIsReadyEvent, &TesterGUI::UpdateParameters);
    On(PlatformHubrex::ConfigurationWasChangedEvent, &TesterGUI::UpdateParameters);
    providersGUI = Object().Add<ProvidersGUI>();
    configEditorGUI = Object().Add<ConfigEditorGUI>();
    xmlDisplayGUI = Object().Add<XmlDisplayGUI>();
    textDisplayGUI = Object().Add<TextDisplayGUI>();
    // Both download handlers clear the other screens first and then record their own in
    // displayScreen, because DrawTools picks its two view buttons from that value.
    On(configEditorGUI->CampaignDownloadedEvent,
       [this](const std::string& name, const std::string& url, const ConfigEditorGUI::Dictionary& values) {
           HideAllScreens();
           displayScreen = DisplayScreen::Campaign;
           xmlDisplayGUI->Show(values, name, url);
       });
    On(configEditorGUI->CrossPromoConfigDownloadedEvent, [this](const std::string& url, const std::string& text) {
        HideAllScreens();
        displayScreen = DisplayScreen::CrossPromoConfig;
        textDisplayGUI->Show("Cross Promo Config", url, text);
    });
}

void TesterGUI::OnStart()
{
    TXLogger::Info("Start - Enabled: " + engine::ToText(EnableGUI) + ", Initialized: True", this);
    gesture.SetSequence(Sequence);
}

void TesterGUI::OnDisable()
{
    // Without this check, disabling a closed panel would raise WasHiddenEvent and hand touches
    // back although nothing had been open.
    if (!hidden)
        HideAllTesterGUI();
}

void TesterGUI::UpdateParameters()
{
    const std::string value = Hubrex::GetRemoteParameter(Params::RemoteParameterKeys::HX_TESTER_GUI_ON);
    TXLogger::Info("UpdateParameters - HX_TESTER_GUI_ON: " + value, HXLogLevel::HIGH, this);
    TXLogger::Info("Config url in plist: " + Hubrex::GetLocalParameter(Params::ParameterKeys::XmlUrl), HXLogLevel::HIGH, this);
    // Case is ignored, so "true" and "True" both enable. Any other value, an empty one included,
    // disables the panel unless ShowTesterGUI was told to keep it enabled.
    if (engine::Upper(value) == "TRUE")
        Enable();
    else if (!keepEnabled)
        Disable();
}

void TesterGUI::Disable()
{
    // The panel closes before the switch goes off: afterwards OnUpdate ignores the gesture and
    // OnGui draws no band, so an open panel would keep the game's touches with no way to close it.
    if (!hidden)
        HideAllTesterGUI();
    EnableGUI = false;
}

void TesterGUI::OnUpdate()
{
    if (!EnableGUI)
        return;
    const std::vector<engine::Touch>& touches = engine::Input().Everything().touches; // the stroke may begin on a button of this screen
    if (touches.empty())
        return;
    const engine::Touch& stroke = touches.front(); // a finger, or the mouse
    // A new touch starts over, so corners reached by separate strokes don't add up to one
    // sequence.
    if (stroke.phase == engine::TouchPhase::Began)
        return gesture.Reset();
    const engine::Vector2 screen = engine::Screen::Current().Size();
    // The gesture works in shares of the screen, like CornerSize: a touch at (960, 270) on a 1920
    // by 1080 screen is passed as (0.5, 0.25).
    if (!gesture.Track({stroke.position.x / screen.x, stroke.position.y / screen.y}, CornerSize))
        return;
    // During an ad started from the provider list the panel still counts as open, so the stroke
    // leads back to that list instead of closing everything.
    if (providersGUI->ShowsAd())
        ShowScreen(DisplayScreen::ProvidersList); // the ad may never end
    else
        hidden ? ShowTesterGUI(false) : HideAllTesterGUI();
}

void TesterGUI::ShowTesterGUI(bool keepEnabledThen)
{
    TXLogger::Info("ShowTesterGUI", this);
    EnableGUI = true;
    hidden = false;
    // Each opening sets this anew. The gesture passes false, which lets the server's parameter
    // disable the panel again even if an earlier call had kept it enabled.
    keepEnabled = keepEnabledThen;
    ShowScreen(DisplayScreen::ConfigEditor);
    PlatformHubrex::DisableTouchesforTesterGUI();
    TXLogger::Info("WasShownEvent", this);
    wasShown = true;
    // Raised last, so that listeners already find IsShown and WasShown true.
    WasShownEvent.Raise();
}

// Raises WasHiddenEvent even if the panel is closed already, so the callers in this class make
// sure that it is open.
void TesterGUI::HideAllTesterGUI()
{
    TXLogger::Info("HideAllTesterGUI", this);
    hidden = true;
    HideAllScreens();
    // The console may still be holding touches when this panel closes; then they stay off for the
    // game.
    if (!Console::HoldsTouches())
        PlatformHubrex::EnableTouchesforTesterGUI();
    if (const engine::Handle<FPSCounter> counter = FPSCounter::Instance(); counter->IsShown() && counter->IsActiveAndEnabled())
        counter->ResetMinFPS(1.5f, 3); // the frame rate was low while this screen was open
    WasHiddenEvent.Raise();
}

void TesterGUI::HideAllScreens()
{
    TXLogger::Info("HideAllScreens", HXLogLevel::LOW, this);
    configEditorGUI->HideConfigEditorGUI();
    providersGUI->HideProvidersGUI();
    xmlDisplayGUI->Hide();
    textDisplayGUI->Hide();
}

// Opens the screens that need no downloaded data. Campaign and CrossPromoConfig get theirs in the
// handlers set up by OnCreate; passed here, they would lead to the config editor.
void TesterGUI::ShowScreen(DisplayScreen nextScreenToShow)
{
    HideAllScreens();
    displayScreen = nextScreenToShow;
    if (displayScreen == DisplayScreen::Plist)
        xmlDisplayGUI->Show(Hubrex::Instance()->platformHubrex->LocalParameters);
    else if (displayScreen == DisplayScreen::ProvidersList)
        providersGUI->ShowProvidersGUI();
    else
        configEditorGUI->ShowConfigEditorGUI(TestConfigSuffix, 0.15f);
}

void TesterGUI::OnGui()
{
    if (EnableGUI && !hidden && !providersGUI->ShowsAd()) // the tools would cover the button that closes the ad
        DrawTools();
}

void TesterGUI::DrawTools()
{
    engine::Gui& gui = engine::Gui::Current();
    gui.KeepKeyboard(); // driving keys are off, since this screen hides the road
    // The text and XML screens start at this same 0.15 of the height, so a change here has to be
    // made there too.
    const engine::Rect band = HXUtils::MakeRect(0, 0, 1, 0.15f);
    gui.Box(band, "", HXUtils::CreateBackgroundBoxStyle(backgroundColor, backgroundOpacity));
    gui.Cover(band);
    Buttons::ButtonArranger buttons(6, 0.075f, HXUtils::CreateStyle(gui.Skin()->button), 0);
    if (buttons.FirstGUIButton("Open HELP"))
        engine::OpenAddress(Hubrex::GetLocalParameter("testerHelpUrl"));
    if (buttons.NextGUIButton("Clear all Prefs"))
        ClearAllPrefs();
    if (buttons.NextGUIButton("Back From Background Event"))
        Hubrex::TriggerBackFromBackground();
    if (buttons.NextGUIButton("Toggle FPS"))
    {
        const engine::Handle<FPSCounter> counter = FPSCounter::Instance();
        counter->IsShown() ? counter->Hide() : counter->Show();
    }
    if (buttons.NextGUIButton("HIDE Tester GUI 2.9.0"))
        return HideAllTesterGUI();
    // With debug logging already on, the button's place stays empty, so the ones after it don't
    // shift.
    if (TXLogger::DEBUG)
        buttons.SkipButton();
    else if (buttons.NextGUIButton("FORCE DEBUG LOG"))
        ForceDebugLog();

    using enum DisplayScreen;
    const auto view = [&](DisplayScreen screen) {
        if (buttons.NextGUIButton(screen == Plist ? "Show Plist" : screen == ProvidersList ? "Show Providers" : "Show Config Editor"))
            ShowScreen(screen);
    };
    // The two view buttons lead to the main screens that aren't showing. On Plist they offer the
    // config editor and the providers; if the second read displayScreen after a press on the
    // first, it would turn into "Show Plist" in the middle of the pass.
    const DisplayScreen now = displayScreen; // a press changes it
    view(now == ConfigEditor ? ProvidersList : ConfigEditor);
    view(now == Plist ? ProvidersList : Plist);
    if (buttons.NextGUIButton("Quit game"))
    {
        TXLogger::Info("QuitGame", HXLogLevel::LOW, this);
        engine::World::Current().Quit();
    }
    if (buttons.NextGUIButton("Log Last 10 Ads (" + HXActivityTracker::LastAdDisplayed + ")"))
        LogLastAds();
    if (buttons.NextGUIButton("Print GDPR consents to log"))
        PrintGDPRConsents();
}

void TesterGUI::ClearAllPrefs()
{
    engine::Preferences().DeleteAll();
    Tarvex::SDK::NativeDataStorage::ResetValues();
    TXLogger::Info("Prefs cleared!", this);
}

void TesterGUI::ForceDebugLog()
{
    TXLogger::DEBUG = true;
    Console::Prepare();
    TXLogger::Info("Force enabled DEBUG log", this);
}

void TesterGUI::LogLastAds()
{
    // Numbering starts at 0, so ten ads are logged as Ad[0] to Ad[9]; an empty list gives the
    // single NONE line.
    const std::vector<std::string> last10Ads = HXActivityTracker::Last10AdsDisplayed();
    if (last10Ads.empty())
        TXLogger::Info("Last 10 ads: NONE", this);
    for (std::size_t i = 0; i < last10Ads.size(); ++i)
        TXLogger::Info("Ad[" + std::to_string(i) + "]: " + last10Ads[i], this);
}

void TesterGUI::PrintGDPRConsents()
{
    const engine::Handle<ConsentManager> manager = ConsentManager::Instance();
    for (const auto& [kind, granted] : manager->GetConsents())
        TXLogger::Info("Consent: " + engine::NameOf(kind) + " - " + engine::ToText(granted) +
                           ", required: " + engine::ToText(manager->IsConsentRequired(kind)),
                       this);
}
}
