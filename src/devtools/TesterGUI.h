#pragma once

#include "CornerGesture.h"
#include "engine/math/Color.h"
#include "publisher/sdk/console/TestersScreen.h"

namespace TXSDK::Testing
{
class ConfigEditorGUI;
class ProvidersGUI;
class TextDisplayGUI;
class XmlDisplayGUI;

/// The testers' screen over the running game. One stroke through its corners opens and closes it, once the server's
/// configuration has switched it on.
class TesterGUI : public TestersScreen
{
public:
    enum class DisplayScreen
    {
        ConfigEditor,
        ProvidersList,
        Plist,
        Campaign,
        CrossPromoConfig,
    };

    static inline engine::Event<> WasShownEvent;
    static inline engine::Event<> WasHiddenEvent;
    static engine::Handle<TesterGUI> Instance();
    static bool IsShown();
    bool IsOpen() const override { return !hidden; }
    /// It was open at least once since the start.
    static bool WasShown();

    static void Describe(engine::Fields<TesterGUI>& fields);

    void Enable() { EnableGUI = true; }
    void Disable();
    /// `keepEnabledThen`: stay enabled even if the server disables it.
    void ShowTesterGUI(bool keepEnabledThen);
    void HideAllTesterGUI();
    void ShowScreen(DisplayScreen nextScreenToShow);

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDisable() override;
    void OnUpdate() override;
    void OnGui() override;

private:
    void UpdateParameters();
    void HideAllScreens();
    void DrawTools();
    void ClearAllPrefs();
    void ForceDebugLog();
    void LogLastAds();
    void PrintGDPRConsents();

    // From the template.
    bool EnableGUI = false;
    std::string Sequence = "BA;UP;TT;RS;ZO";
    std::string TestConfigSuffix = "_TEST";
    float CornerSize = 0.2f; ///< share of the screen's width and height
    engine::Color backgroundColor{0, 0.5f, 0.5f, 0.8f};
    float backgroundOpacity = 0.9f;

    CornerGesture gesture;
    bool hidden = true;
    bool keepEnabled = false;
    bool wasShown = false;
    DisplayScreen displayScreen = DisplayScreen::ConfigEditor;
    engine::Handle<ConfigEditorGUI> configEditorGUI;
    engine::Handle<ProvidersGUI> providersGUI;
    engine::Handle<XmlDisplayGUI> xmlDisplayGUI;
    engine::Handle<TextDisplayGUI> textDisplayGUI;
};
}
