#pragma once

#include "MoreGamesLayout.h"
#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace engine
{
class Frame;
class HitBox;
}
namespace Trevalo
{
class Dimmer;
class MenuWindow;
class ObserverCollider;
class ObserverTouch;
}

namespace HX::MoreGames
{
class AppBanner;
class AppIcon;

/// The window with the publisher's other games: a banner, and below it a scrolling list. It opens once the first picture has loaded.
class NorvelMoreGamesWindowManager : public engine::Component
{
public:
    engine::Handle<Trevalo::MenuWindow> window;
    engine::Handle<Trevalo::Dimmer> dimmer;
    engine::Handle<engine::Frame> panel;
    engine::Handle<engine::SceneObject> head; ///< title and close button
    engine::Handle<AppBanner> banner;
    engine::Handle<engine::SceneObject> list; ///< clips its games
    engine::Handle<AppIcon> tile;             ///< copied for each game

    engine::Event<> MoreGamesOpened;
    engine::Event<> MoreGamesFailed; ///< there is nothing to show
    engine::Event<> MoreGamesClosed;

    static void Describe(engine::Fields<NorvelMoreGamesWindowManager>& fields);

    /// Empty in scenes without the window.
    static engine::Handle<NorvelMoreGamesWindowManager> Instance();

    void ShowMoreGames();
    void Exit();
    static int CountMoreGamesAppsToShow();

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnPause(bool paused) override;

private:
    engine::Routine Run(Apps apps);
    void Fail();
    void CleanUp();
    void SetDimness();
    void AppIconFailed(AppIcon& icon);
    void OnInstalledAppsUpdated();
    void LayOut();
    float MostScrolled() const;
    void Scroll(float way);
    engine::Routine UpdateContentPanel(engine::Handle<AppIcon> icon);
    void LeaveInList(engine::HitBox& box) const;
    void ListenTo(Trevalo::ObserverCollider& collider);

    std::vector<engine::Handle<AppIcon>> appIconsCreated;
    engine::Handle<engine::SceneObject> content; ///< parent of all games, which moves when the list scrolls
    int appsToLoad = 0;
    int loadedIcons = 0;
    int iconsFailedToLoad = 0;
    float scrolled = 0;
    float listHeight = 0; ///< world units, like `scrolled`
};
}
