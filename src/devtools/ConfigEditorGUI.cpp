#include "ConfigEditorGUI.h"

#include "ButtonArranger.h"
#include "ConfigDownloader.h"
#include "XmlDownloader.h"
#include "base/util/TXLogger.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "publisher/analytics/HXLocalizationManager.h"
#include "publisher/common/PlistLocalConfig.h"
#include "publisher/common/RemoteConfig.h"
#include "publisher/common/support/HXUtils.h"
#include "publisher/sdk/facade/Hubrex.h"

using engine::Gui;
using engine::Preferences;
using engine::Rect;
using engine::Screen;
using TXSDK::Utils::HXUtils;
using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;

namespace TXSDK::Testing
{
namespace
{
const engine::Registered<ConfigEditorGUI> registered;

constexpr const char* customConfigUrlName = "custConfName";
constexpr const char* customConfigUrlDefault = "Custom config url";

// Shares of the screen.
constexpr float buttonHeight = 0.075f, smallButtonHeight = 0.07f, fieldHeight = 0.075f, headerHeight = 0.14f, listHeight = 0.335f;
}

void ConfigEditorGUI::OnCreate()
{
    configDownloader = Object().Add<ConfigDownloader>();
    xmlDownloader = Object().Add<XmlDownloader>();
    On(configDownloader->ConfigDownloadedEvent, [this](Text url, const engine::XmlNode& downloaded) {
        TXLogger::Info("Config downloaded SUCCESSFULLY: " + url, HXLogLevel::HIGH, this);
        OnDownloaded(downloaded);
    });
    On(configDownloader->ConfigDownloadFailedEvent, &ConfigEditorGUI::OnDownloadFailed);
    On(configDownloader->FileDownloadedEvent, [this](Text url, Text text) {
        TXLogger::Info("Cross Promo Config downloaded SUCCESSFULLY: " + url, this);
        CrossPromoConfigDownloadedEvent.Raise(url, text);
    });
    On(configDownloader->FileDownloadFailedEvent, [this](Text url, Text error) {
        TXLogger::Warning("Cross Promo Config download FAILED!! " + url + ". ERROR: " + error, this);
        Hubrex::ShowPopup("Cross Promo Config download FAILED!!", url + "\n" + error, "OK");
    });
    On(xmlDownloader->XmlDownloadedEvent, [this](Text url, const Dictionary& values) {
        TXLogger::Info("Campaign downloaded successfully: " + url, this);
        CampaignDownloadedEvent.Raise(downloadingCampaignName, url, values);
    });
    On(xmlDownloader->XmlDownloadFailedEvent, [this](Text url, Text error) {
        const std::string text = "Error: " + error + ". Campaign url: " + url;
        TXLogger::Warning("Campaign download FAILED! " + text, this);
        Hubrex::ShowPopup("Campaign download FAILED!", text, "OK");
    });
    On(Hubrex::PopupButtonClickEvent, &ConfigEditorGUI::PopupButtonClicked);
}

void ConfigEditorGUI::ShowConfigEditorGUI(const std::string& testSuffix, float startHeightRatio)
{
    TXLogger::Info("ShowConfigEditorGUI v.2.5.0", this);
    guiBeginHeightRatio = startHeightRatio;
    testConfigSuffix = testSuffix;
    deviceLocalizationString = "Country by IP-" + HXLocalizationManager::CountryByIp() + ", Device-" + Hubrex::GetDeviceLocalization();
    ResolveAddresses();
    if (document.entries.empty())
    {
        DownloadConfig(currentConfigUrl);
        customConfigUrlText = currentConfigUrl;
    }
    currentCampaignUrl = Preferences().Text(Params::PrefStoreKeys::HXLoadedCampaign);
    hidden = false;
}

void ConfigEditorGUI::HideConfigEditorGUI()
{
    TXLogger::Info("HideConfigEditor", HXLogLevel::LOW, this);
    hidden = true;
}

void ConfigEditorGUI::ResolveAddresses()
{
    const std::string local = Hubrex::GetLocalParameter(Params::ParameterKeys::XmlUrl);
    originalConfigUrl = ConfigDocument::StripCdnFromUrl(local);
    currentConfigUrl = ConfigDocument::StripCdnFromUrl(RemoteConfig::Instance().XmlUrl);
    configUrlProduction = ConfigDocument::WithoutSuffix(currentConfigUrl, testConfigSuffix);
    TXLogger::Info("Production config: " + configUrlProduction, this);
    TXLogger::Info("Test config: " + configUrlProduction + testConfigSuffix, this);
    TXLogger::Info("Current config: " + currentConfigUrl, HXLogLevel::HIGH, this);
    TXLogger::Info("Plist config: " + local, HXLogLevel::HIGH, this);
}

void ConfigEditorGUI::DownloadConfig(const std::string& url)
{
    TXLogger::Info("Download config: " + url, HXLogLevel::HIGH, this);
    document.entries.clear();
    Preferences().Delete(Params::PrefStoreKeys::HXLoadedCampaign);
    if (url.starts_with("http"))
        configDownloader->DownloadConfig(url);
    else
        OnDownloadFailed(url, "Provide config url starting with http://");
}

void ConfigEditorGUI::OnDownloaded(const engine::XmlNode& downloaded)
{
    document.Read(downloaded);
    Dictionary values;
    for (const auto& [key, value] : document.entries)
        values[key] = value;
    Hubrex::RefreshConfig(values);
    currentCampaignUrl = Preferences().Text(Params::PrefStoreKeys::HXLoadedCampaign);
}

void ConfigEditorGUI::OnDownloadFailed(const std::string& url, const std::string& message)
{
    const std::string text = "Download of config FAILED!!! Config: " + url + "\n" + message;
    engine::Log().Error(text);
    currentCampaignUrl.clear();
    Hubrex::ShowPopup("Config download FAIL!", text, "OK");
}

void ConfigEditorGUI::SwitchConfig(ConfigType type)
{
    switch (type)
    {
    case ConfigType::Original:
        TXLogger::Info("PLIST CONFIG: " + Hubrex::GetLocalParameter(Params::ParameterKeys::XmlUrl), HXLogLevel::HIGH, this);
        currentConfigUrl = originalConfigUrl;
        break;
    case ConfigType::Production: currentConfigUrl = configUrlProduction; break;
    case ConfigType::Test: currentConfigUrl = configUrlProduction + testConfigSuffix; break;
    case ConfigType::Custom: currentConfigUrl = customConfigUrlText = ConfigDocument::StripCdnFromUrl(customConfigUrlText); break;
    }
    DownloadConfig(currentConfigUrl);
}

void ConfigEditorGUI::AddToConfig(const std::string& key, const std::string& value)
{
    if (document.entries.contains(key))
    {
        const std::string text = "The key '" + key + "' has new value '" + value + "'.";
        Hubrex::ShowPopup("Value changed", text, "OK");
        TXLogger::Info(text, this);
    }
    else
    {
        Hubrex::ShowPopup("Added entry", "Added key '" + key + "' with value '" + value + "'.", "OK");
        TXLogger::Info("Added: " + key + " - " + value, this);
    }
    document.entries[key] = value;
    scrollPosition = float(std::distance(document.entries.begin(), document.entries.find(key))) * RowHeight();
}

void ConfigEditorGUI::RemoveConfirm(const std::string& key)
{
    TXLogger::Info("ShowPopup - Remove key", this);
    keyToRemove = key;
    waitingForChoice = true;
    Hubrex::ShowPopup("Remove key", "Really remove '" + key + "'?", std::vector<std::string>{"REMOVE", "CANCEL"});
}

void ConfigEditorGUI::PopupButtonClicked(const std::string& button)
{
    const bool isRemoval = !keyToRemove.empty();
    if (!waitingForChoice || (isRemoval ? button != "REMOVE" && button != "CANCEL" : button != "ALWAYS" && button != "ONCE"))
        return;
    waitingForChoice = false;
    const std::string key = std::exchange(keyToRemove, {});
    if (!isRemoval)
        return SaveConfigUrlToLoadOnNextLaunch(currentConfigUrl, button == "ALWAYS");
    if (button == "REMOVE" && document.entries.erase(key) > 0)
        TXLogger::Info("Remove: " + key, this);
}

void ConfigEditorGUI::SaveConfigUrlToLoadOnNextLaunch(const std::string& url, bool always)
{
    TXLogger::Info("SaveConfigUrlToLoadOnNextLaunch: " + url + ", ALWAYS: " + engine::ToText(always), this);
    if (url.empty())
        return TXLogger::Warning("Config url is null!", this);
    PlistLocalConfig::SetNewStartConfigForTest(!always, url);
    Hubrex::ShowPopup("Config url saved",
                      "You can now quit the game and start again. The game will be loaded with config: " + url +
                          (always ? " - ALWAYS" : " - ONCE"),
                      "OK");
}

bool ConfigEditorGUI::ApplyChanges()
{
    if (!document.TakeEntries(false))
        return false;
    Hubrex::RefreshConfig(document.Values());
    return true;
}

void ConfigEditorGUI::SaveConfigToFile()
{
    if (document.TakeEntries(true))
        configDownloader->SaveConfigToFile(ConfigDocument::GetFileName(currentConfigUrl), document.OuterXml());
}

void ConfigEditorGUI::LoadConfigFromFile()
{
    const std::string fileName = ConfigDocument::GetFileName(currentConfigUrl);
    document.entries.clear();
    const std::optional<engine::XmlNode> copy = configDownloader->LoadConfigFromFile(fileName);
    if (!copy || !copy->Root())
        return;
    document.Read(*copy);
    TXLogger::Info("Config loaded from file SUCCESSFULLY: " + fileName, this);
    Hubrex::RefreshConfig(document.Values());
}

void ConfigEditorGUI::ShowCampaign(const std::string& name, const std::string& url)
{
    if (url.empty())
        return TXLogger::Info("Can't show campaign. Campaign url is null!", this);
    downloadingCampaignName = name;
    const std::string base = RemoteConfig::CampaignFolder();
    TXLogger::Info("ShowCampaign: " + name + " - " + url + ", ftpUrl: " + base, this);
    xmlDownloader->DownloadXml(ConfigDocument::CampaignAddress(base, url));
}

void ConfigEditorGUI::ShowCrossPromoConfig(const std::string& url)
{
    if (url.empty())
        return TXLogger::Info("Can't show cross promo config. Url is null!", this);
    TXLogger::Info("ShowCrossPromoConfig: " + url, this);
    if (url.starts_with("http"))
        configDownloader->DownloadFile(url);
    else
        TXLogger::Warning("Cross Promo Config url not starting with http! Can't download!", this);
}

void ConfigEditorGUI::PrepareStyles()
{
    const engine::GuiSkin& skin = *Gui::Current().Skin();
    buttonStyle = HXUtils::CreateStyle(skin.button);
    labelStyle = textFieldStyle = HXUtils::CreateStyle(skin.label, {1, 1, 1}, engine::Anchor::MiddleLeft);
    editableTextFieldStyle = HXUtils::CreateStyle(skin.textField);
    labelStyle.richText = textFieldStyle.richText = editableTextFieldStyle.richText = false;
    if (!backgroundBoxStyle.background)
        backgroundBoxStyle = HXUtils::CreateBackgroundBoxStyle({0, 0.5f, 0.5f}, 0.9f);
}

float ConfigEditorGUI::RowHeight() const { return fieldHeight * Screen::Current().Size().y + 4; }

void ConfigEditorGUI::OnGui()
{
    if (hidden)
        return;
    PrepareStyles();
    Gui& gui = Gui::Current();
    gui.SetDepth(1);
    const engine::Vector2 screen = Screen::Current().Size();
    const Rect background{0, 0, screen.x, 0.95f * screen.y};
    gui.Box(background, "", backgroundBoxStyle);
    gui.Cover(background);
    float top = guiBeginHeightRatio * screen.y;
    DrawHeader({0, top, screen.x, headerHeight * screen.y});
    top += headerHeight * screen.y;
    DrawList({0, top, screen.x, listHeight * screen.y});
    top += listHeight * screen.y + 4;
    DrawEditArea({0, top, screen.x, 0});
    top += (fieldHeight + smallButtonHeight) * screen.y + 8;
    DrawButtons(top / screen.y);
    gui.SetDepth(0);
}

void ConfigEditorGUI::DrawHeader(const Rect& at)
{
    Gui& gui = Gui::Current();
    const float column = 0.15f * at.width, height = fieldHeight * Screen::Current().Size().y;
    gui.Label({at.x, at.y, column, height / 2}, "Config:", labelStyle);
    gui.Label({at.x, at.y + height / 2, column, at.height - height / 2}, deviceLocalizationString, labelStyle);
    gui.TextField({at.x + column, at.y, at.width - 3 * column, at.height - 4}, currentConfigUrl + " & CAMP: " + currentCampaignUrl,
                  labelStyle);
    if (gui.Button({at.width - 2 * column + 2, at.y + 2, column - 4, at.height - 6}, "Load this url on next launch", buttonStyle))
    {
        TXLogger::Info("ShowPopup - Load url on next launch", this);
        Hubrex::ShowPopup("Load url on next launch", "Load config from current url on next launch",
                          std::vector<std::string>{"ONCE", "ALWAYS"});
        waitingForChoice = true;
        keyToRemove.clear();
    }
    if (gui.Button({at.width - column + 2, at.y + 2, column - 4, at.height - 6}, "Reset saved url", buttonStyle))
    {
        PlistLocalConfig::CancelNewStartConfigForTest();
        Hubrex::ShowPopup("Config url restored",
                          "You can now quit the game and start again. The game will be loaded with config: " + originalConfigUrl, "OK");
    }
}

void ConfigEditorGUI::DrawList(const Rect& at)
{
    Gui& gui = Gui::Current();
    const float row = RowHeight();
    scrollPosition = gui.BeginScroll(at, row * float(document.entries.size()), scrollPosition,
                                     {0.06f * at.width, float(HXUtils::GetVerticalScrollbarThumbOptimalHeight())});
    const int first = int(scrollPosition / row), last = int((scrollPosition + at.height) / row);
    int index = 0;
    for (auto& [key, value] : document.entries)
    {
        if (index > last)
            break;
        if (index++ < first)
            continue;
        const float top = row * float(index - 1);
        const std::string shown = value; // a press may change the list
        DrawKey({2, top, 0.49f * at.width - 4, row - 4}, key, shown);
        value = gui.TextField({0.49f * at.width, top, 0.44f * at.width, row - 4}, shown, textFieldStyle, "value of " + key);
    }
    gui.EndScroll();
}

void ConfigEditorGUI::DrawKey(const Rect& at, const std::string& key, const std::string& value)
{
    const bool isCampaign = key.find("ADS_CAMPAIGN") != key.npos || key.find("LOCATION_CAMPAIGN") != key.npos;
    const bool isCrossPromo = key.starts_with("HX_CROSS_PROMO_CONFIG");
    if (!Gui::Current().Button(at, key, isCampaign || isCrossPromo ? buttonStyle : textFieldStyle))
        return;
    if (isCampaign)
        ShowCampaign(key, value);
    else if (isCrossPromo)
        ShowCrossPromoConfig(value);
    else
        editedKey = key, editedValue = value;
}

void ConfigEditorGUI::DrawEditArea(const Rect& at)
{
    Gui& gui = Gui::Current();
    const float half = at.width / 2, third = at.width / 3, height = Screen::Current().Size().y;
    const float field = fieldHeight * height, small = smallButtonHeight * height;
    editedKey = gui.TextField({2, at.y, half - 4, field}, editedKey, editableTextFieldStyle, "edited key");
    editedValue = gui.TextField({half + 2, at.y, half - 4, field}, editedValue, editableTextFieldStyle, "edited value");
    const float top = at.y + field + 4;
    if (gui.Button({2, top, third - 4, small}, "EDIT/ADD", buttonStyle))
        AddToConfig(editedKey, editedValue);
    if (gui.Button({third + 2, top, third - 4, small}, "REMOVE", buttonStyle))
        RemoveConfirm(editedKey);
    if (gui.Button({2 * third + 2, top, third - 4, small}, "Apply changes", buttonStyle))
        ApplyChanges();
}

void ConfigEditorGUI::DrawButtons(float startRatio)
{
    Buttons::ButtonArranger buttons(6, buttonHeight, buttonStyle, startRatio);
    Gui& gui = Gui::Current();
    if (buttons.FirstGUIButton("Load Test config"))
        SwitchConfig(ConfigType::Test);
    testConfigSuffix = gui.TextField(buttons.GetNextButtonRect(), testConfigSuffix, editableTextFieldStyle, "test suffix");
    if (buttons.NextGUIButton("Load Original config"))
        SwitchConfig(ConfigType::Original);
    if (buttons.NextGUIButton("Load Production config"))
        SwitchConfig(ConfigType::Production);
    if (buttons.NextGUIButton("Save to file"))
        SaveConfigToFile();
    if (buttons.NextGUIButton("Load from file"))
        LoadConfigFromFile();
    if (buttons.NextGUIButton("Load custom config"))
        SwitchConfig(ConfigType::Custom);
    Rect field = buttons.GetNextButtonRect();
    field.width = Screen::Current().Size().x - field.x;
    customConfigUrlText = gui.TextField(field, customConfigUrlText, editableTextFieldStyle, customConfigUrlName);
    if (gui.FocusedName() == customConfigUrlName && customConfigUrlText == customConfigUrlDefault)
        customConfigUrlText.clear();
}
}
