#pragma once

#include "engine/object/Component.h"

#include <map>
#include <memory>
#include <optional>

namespace engine
{
class Texture;
}

/// A question with the picture of one of the publisher's games.
class IPopupWithIcon
{
public:
    virtual ~IPopupWithIcon() = default;

    engine::Event<const std::string&> ClickButtonEvent; ///< the button's label

    virtual bool IsAppInstalled(const std::string& appId) const = 0;
    virtual void Initialize(engine::Handle<engine::SceneObject> parent, const std::vector<std::string>& apps) = 0;
    virtual void ShowPopup(const std::string& appId, const std::string& title, const std::string& message,
                           const std::vector<std::string>& buttons) = 0;
};

/// Gets the addresses of the pictures from the store at "HX_APP_LOOKUP_URL", one game after another.
class EditorPopupWithIcon : public engine::Component, public IPopupWithIcon
{
public:
    bool IsAppInstalled(const std::string&) const override { return true; }
    void Initialize(engine::Handle<engine::SceneObject> parent, const std::vector<std::string>& apps) override;
    void ShowPopup(const std::string& appId, const std::string& title, const std::string& message,
                   const std::vector<std::string>& buttons) override;

    /// The picture's address, exactly as written in the store's answer.
    static std::optional<std::string> GetUrlFromAppInfo(const std::string& appInfo);

protected:
    void OnGui() override;

private:
    engine::Routine DownloadAllIcons(std::vector<std::string> apps);
    engine::Routine TryGetIconTex(std::string url);

    std::map<std::string, std::optional<std::string>> iconsUrl;
    std::shared_ptr<engine::Texture> tex;
    bool popupActive = false;
    std::string title;
    std::string message;
    std::vector<std::string> buttons;
};
