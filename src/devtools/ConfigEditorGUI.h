#pragma once

#include "ConfigDocument.h"
#include "engine/gui/GuiSkin.h"
#include "engine/math/Rect.h"
#include "engine/object/Component.h"

namespace TXSDK::Testing
{
class ConfigDownloader;
class XmlDownloader;

/// The remote configuration as a list that testers edit while the game runs. They can also load other configurations, save copies, and
/// choose the one for the next start.
class ConfigEditorGUI : public engine::Component
{
public:
    using Text = const std::string&;
    using Dictionary = ConfigDocument::Dictionary;

    enum class ConfigType
    {
        Original, ///< the one named in the local settings
        Production,
        Test,
        Custom,
    };

    engine::Event<Text, Text, const Dictionary&> CampaignDownloadedEvent; ///< its name and address
    engine::Event<Text, Text> CrossPromoConfigDownloadedEvent;            ///< its address and text

    void ShowConfigEditorGUI(const std::string& testSuffix, float startHeightRatio);
    void HideConfigEditorGUI();

    void DownloadConfig(const std::string& url);
    void SwitchConfig(ConfigType type);
    void AddToConfig(const std::string& key, const std::string& value);
    void RemoveConfirm(const std::string& key);
    bool ApplyChanges();
    void SaveConfigToFile();
    void LoadConfigFromFile();
    void ShowCampaign(const std::string& name, const std::string& url);
    void ShowCrossPromoConfig(const std::string& url);

    const std::string& CurrentConfigUrl() const { return currentConfigUrl; }
    const ConfigDocument::Entries& Entries() const { return document.entries; }

protected:
    void OnCreate() override;
    void OnGui() override;

private:
    void ResolveAddresses();
    void OnDownloaded(const engine::XmlNode& downloaded);
    void OnDownloadFailed(const std::string& url, const std::string& message);
    void PopupButtonClicked(const std::string& button);
    void SaveConfigUrlToLoadOnNextLaunch(const std::string& url, bool always);

    void PrepareStyles();
    void DrawHeader(const engine::Rect& at);
    void DrawList(const engine::Rect& at);
    void DrawKey(const engine::Rect& at, const std::string& key, const std::string& value);
    void DrawEditArea(const engine::Rect& at);
    void DrawButtons(float startRatio);
    float RowHeight() const;

    bool hidden = true;
    bool waitingForChoice = false; ///< a popup of this editor is open
    ConfigDocument document;
    std::string originalConfigUrl;
    std::string configUrlProduction;
    std::string currentConfigUrl;
    std::string currentCampaignUrl;
    std::string customConfigUrlText = "Custom config url";
    std::string testConfigSuffix = "_TEST";
    std::string deviceLocalizationString;
    std::string downloadingCampaignName;
    std::string editedKey = "new_key";
    std::string editedValue = "new_value";
    std::string keyToRemove;
    float guiBeginHeightRatio = 0.15f;
    float scrollPosition = 0;
    engine::GuiStyle buttonStyle, textFieldStyle, editableTextFieldStyle, labelStyle, backgroundBoxStyle;
    engine::Handle<ConfigDownloader> configDownloader;
    engine::Handle<XmlDownloader> xmlDownloader;
};
}
