#pragma once

#include "engine/object/Component.h"
#include "engine/sprite/Sprite.h"
#include "publisher/crosspromo/games/HXMGAppList.h"

class HXPictureRequest;

namespace engine
{
class ClipArea;
class Texture;
}
namespace Trevalo
{
class exSpriteFontLayout;
}

namespace HX::MoreGames
{
/// Logs the tap and opens the game's page, unless the player has the game.
void OpenApp(const std::string& appId);
/// Shows the whole picture, this many world units wide.
void ShowWhole(engine::Sprite& sprite, std::shared_ptr<engine::Texture> picture, float width);

/// A game in the window: picture, name and stars. It is hidden until its picture has loaded.
class AppIcon : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> appFrame;
    engine::Handle<engine::Sprite> icon;
    engine::Handle<Trevalo::exSpriteFontLayout> appName;
    std::vector<engine::Handle<engine::Sprite>> stars; ///< full ones, over empty ones
    engine::Handle<engine::SceneObject> HasApp;        ///< marks a game that the player has; a tap then opens no page

    static void Describe(engine::Fields<AppIcon>& fields);

    AppIcon();
    ~AppIcon() override;

    /// Tells `answer` whether the picture has loaded, perhaps during the call.
    void SetAndLoad(const HXMGAppInfo& app, engine::ClipArea& window, std::function<void(bool)> answer);
    /// Shows or hides the mark of a game that the player has.
    void SetInstalledAppGraphics();
    void Open() const;
    const HXMGAppInfo& App() const { return app; }

private:
    void SetStars(float rating);

    HXMGAppInfo app;
    std::unique_ptr<HXPictureRequest> request;
};
}
