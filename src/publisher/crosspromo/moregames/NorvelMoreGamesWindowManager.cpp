/*
 * Opens the window of the publisher's games, once something is there to see. ShowMoreGames picks
 * the games, starts the banner and then a routine that makes one tile per game and waits for the
 * first picture from either source. The window then opens, or MoreGamesFailed is raised if nothing
 * is left to wait for. LayOut runs after each change of tiles, banner or screen and ends in
 * Scroll, which also trims the hit boxes. CleanUp brings everything back to the start, before a
 * new attempt as well as after closing.
 */
#include "NorvelMoreGamesWindowManager.h"

#include "AppBanner.h"
#include "AppIcon.h"
#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/input/InputSource.h"
#include "engine/render/Screen.h"
#include "engine/sprite/ClipArea.h"
#include "engine/sprite/Frame.h"
#include "engine/sprite/HitBox.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/crosspromo/games/HXIOSApplicationInfo.h"
#include "ui/input/Button.h"
#include "ui/input/ObserverCollider.h"
#include "ui/input/ObserverTouch.h"
#include "ui/layout/PlacementManager.h"
#include "ui/layout/ScreenChangeHandler.h"
#include "ui/menus/Dimmer.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <algorithm>
#include <cmath>

using namespace engine;
using Trevalo::MenuManager;
using Trevalo::ObserverCollider;
using Trevalo::ObserverTouch;
using TXSDK::Utils::TXLogger;

namespace HX::MoreGames
{
namespace
{
const Registered<NorvelMoreGamesWindowManager> registered;

constexpr float pixels = 9; ///< per world unit, on a screen whose shorter side has 1,080
// The height of 30 equals the 270 pixels per row in ListHeight at 9 pixels per unit, so the two
// have to change together.
constexpr Vector2 cell{60, 30};
constexpr float headHeight = 21, gap = 2.5f;
constexpr float leastRoom = 12;  ///< above and below the window together
constexpr float furthestTap = 3; ///< if the finger moves further, it scrolls

Apps Chosen() { return ChooseApps(HXMGAppList::Instance().mgAppList, Rules::FromConfiguration(), HXIOSApplicationInfo::AppIsInstalled); }
}

void NorvelMoreGamesWindowManager::Describe(Fields<NorvelMoreGamesWindowManager>& fields)
{
    fields.Add<&NorvelMoreGamesWindowManager::window, &NorvelMoreGamesWindowManager::dimmer, &NorvelMoreGamesWindowManager::panel,
               &NorvelMoreGamesWindowManager::head, &NorvelMoreGamesWindowManager::banner, &NorvelMoreGamesWindowManager::list,
               &NorvelMoreGamesWindowManager::tile>();
}

Handle<NorvelMoreGamesWindowManager> NorvelMoreGamesWindowManager::Instance()
{
    return World::Current().Find<NorvelMoreGamesWindowManager>();
}

void NorvelMoreGamesWindowManager::OnStart()
{
    // The tile is only a pattern to copy; Run activates each copy.
    tile->Object().SetActive(false);
    // Parent of all tiles, so that scrolling moves a single object.
    content = World::Current().NewObject("content", list);
    ListenTo(*list->Get<ObserverCollider>());
    On(banner->HeightChanged, &NorvelMoreGamesWindowManager::LayOut);
    On(Trevalo::ScreenChangeHandler::ScreenSizeChangedForAnimation, &NorvelMoreGamesWindowManager::LayOut);
    On(HXIOSApplicationInfo::RegisteredAppsUpdatedEvent, &NorvelMoreGamesWindowManager::OnInstalledAppsUpdated);
    // The dimming ends on MenuClose, while the tiles stay until MenuClosed. Both events carry the
    // menu concerned, which may be another one.
    On(MenuManager::Instance().MenuClose, [this](Trevalo::MenuWindow& closing) {
        if (&closing == window.Get())
            dimmer->DisableDimm();
    });
    On(MenuManager::Instance().MenuClosed, [this](Trevalo::MenuWindow& closed) {
        if (&closed != window.Get())
            return;
        CleanUp();
        MoreGamesClosed.Raise();
        TXLogger::Info("More Games closed");
    });
}

int NorvelMoreGamesWindowManager::CountMoreGamesAppsToShow()
{
    TXLogger::Info("CountAppsToShow", TXSDK::Utils::Enums::HXLogLevel::LOW);
    return int(Chosen().size());
}

void NorvelMoreGamesWindowManager::Exit() { MenuManager::Instance().CloseMenu(window); }

void NorvelMoreGamesWindowManager::ShowMoreGames()
{
    if (window->IsOpenOrOpening())
        return;
    // Drops an earlier attempt that is still loading, so tiles never come twice.
    CleanUp();
    Apps apps = Chosen();
    // Fails at once if the rules leave none of the known games. If no games are known at all, it
    // goes on, as a banner alone can open the window.
    if (apps.empty() && !HXMGAppList::Instance().mgAppList.empty())
        return Fail();
    // Has to start before Run, which gives up when there are no tiles and the banner isn't
    // waiting.
    banner->StartBannerSequence(
        ChooseBanners(HXMGAppList::Instance().mgBannerList, Rules::FromConfiguration(), HXIOSApplicationInfo::AppIsInstalled));
    StartRoutine(Run(std::move(apps)), "run");
}

Routine NorvelMoreGamesWindowManager::Run(Apps apps)
{
    const Handle<Trevalo::MenuWindow> askedFrom = MenuManager::Instance().CurrentMenu();
    // The height of the list follows from this full number, so it doesn't grow with each tile that
    // is added.
    appsToLoad = int(apps.size());
    if (apps.empty())
        TXLogger::Info("Can't LoadApps, mgAppList is empty.");
    for (const HXMGAppInfo& app : apps)
    {
        const Handle<AppIcon> icon = tile->Object().Copy({.parent = content})->Get<AppIcon>();
        icon->Object().SetActive(true);
        // Added before the picture is requested: the answer may come during SetAndLoad, and
        // AppIconFailed has to find the tile in the list.
        appIconsCreated.push_back(icon);
        ListenTo(*icon->Get<ObserverCollider>());
        On(icon->Get<Trevalo::Button>()->ChosenByKeys, [this, icon] { StartRoutine(UpdateContentPanel(icon), "scroll"); });
        icon->SetAndLoad(app, *list->Get<ClipArea>(), [this, icon](bool hasCome) {
            if (hasCome)
                ++loadedIcons;
            else
                AppIconFailed(*icon);
        });
        LayOut();
        // Spreads the copying of tiles over time instead of doing it all in one frame.
        co_await RealSeconds(0.01f);
    }
    // One picture is enough to open; the other tiles appear as theirs arrive. It fails only when
    // every tile is gone and no banner is on its way.
    while (loadedIcons == 0 && !banner->IsSetUp())
    {
        if (appIconsCreated.empty() && !banner->IsWaiting())
            co_return Fail();
        co_await NextFrame();
    }
    if (MenuManager::Instance().CurrentMenu() != askedFrom || MenuManager::Instance().CurrentPopupMenu())
        co_return CleanUp(); // the player has opened something else
    LayOut();
    SetDimness();
    MenuManager::Instance().OpenMenu(window);
    MoreGamesOpened.Raise();
    TXLogger::Info("[More Games] More games showed");
}

void NorvelMoreGamesWindowManager::SetDimness()
{
    const std::string wanted = HubrexBase::GetRemoteParameter("HX_MG_DIMNESS");
    // Nothing configured gives 0.8, "1.5" gives 1, and text that isn't a number gives 0.
    const float dimness = wanted.empty() ? 0.8f : std::clamp(ParseFloat(wanted).value_or(0), 0.0f, 1.0f);
    TXLogger::Info("[More Games] Set dimness: " + ToText(dimness));
    for (Color& color : dimmer->colorsDimm)
        color.a = dimness;
    dimmer->EnableDimm();
}

void NorvelMoreGamesWindowManager::Fail()
{
    // Cleans up before the event, so a listener that tries again at once doesn't have its new
    // tiles removed.
    CleanUp();
    TXLogger::Warning("More Games failed!");
    MoreGamesFailed.Raise();
}

void NorvelMoreGamesWindowManager::CleanUp()
{
    // Stops Run first, so that it can't add tiles to a list being emptied.
    StopRoutines();
    // Sets the banner's height to 0, which calls LayOut through HeightChanged. The tiles therefore
    // have to exist still at this point.
    banner->StopBannerSequence();
    for (const Handle<AppIcon>& icon : appIconsCreated)
        icon->Object().Destroy();
    appIconsCreated.clear();
    loadedIcons = iconsFailedToLoad = 0;
    scrolled = 0;
}

// Also used for games that were installed meanwhile, which then count as failed too. The tile
// leaves the list before LayOut, so the following ones move up.
void NorvelMoreGamesWindowManager::AppIconFailed(AppIcon& icon)
{
    TXLogger::Info("App icon FAILED to load: " + icon.App().title + ". DESTROY object. Total failed: " + ToText(++iconsFailedToLoad));
    std::erase(appIconsCreated, Handle(&icon));
    icon.Object().Destroy();
    LayOut();
}

void NorvelMoreGamesWindowManager::OnPause(bool paused)
{
    // The player may have come back from the store, so the installed games are looked up again;
    // the tiles change when RegisteredAppsUpdatedEvent arrives.
    if (!paused && window->IsOpenOrOpening())
        HXIOSApplicationInfo::UpdateRegisteredApps();
}

/// Marks games that the player has installed meanwhile, or removes them if the window doesn't show such games.
void NorvelMoreGamesWindowManager::OnInstalledAppsUpdated()
{
    if (!window->IsOpenOrOpening())
        return;
    TXLogger::Info("OnInstalledAppsUpdated");
    const bool staysInList = Rules::FromConfiguration().showInstalled;
    // Goes through a copy, because AppIconFailed erases from the original.
    for (const Handle<AppIcon>& icon : std::vector(appIconsCreated))
        if (staysInList)
            icon->SetInstalledAppGraphics();
        else if (HXIOSApplicationInfo::AppIsInstalled(icon->App().appId))
        {
            // Has to come before AppIconFailed, whose LayOut uses the number for the height.
            --appsToLoad;
            AppIconFailed(*icon);
        }
}

/// Stacks title, banner and list around the centre of the screen. The list reaches the window's lower edge, to show that it continues.
void NorvelMoreGamesWindowManager::LayOut()
{
    const Screen& screen = Screen::Current();
    const float strip = banner->Height();
    const float above = headHeight + (strip > 0 ? strip + gap : 0);
    // ListHeight works in pixels and the window in world units, hence the factor one way and the
    // division back. The second limit keeps the whole window on the screen.
    listHeight = std::min(ListHeight(appsToLoad, strip * pixels, float(screen.width), float(screen.height)) / pixels,
                          Trevalo::PlacementManager::Instance().ScreenWorldSize().y - leastRoom - above);
    const float height = above + listHeight;
    panel->SetHeight(height * 10);
    // Without a banner and with a list of 90, the height is 111 and the top 55.5. The head's
    // centre is then at 45 and the list's at -10.5, with its lower edge at -55.5.
    float top = height / 2;
    const auto place = [&top](SceneObject& object, float size) {
        const Vector3 at = object.LocalPosition();
        object.SetLocalPosition({at.x, top - size / 2, at.z});
        top -= size;
    };
    place(*head, headHeight);
    if (strip > 0)
    {
        place(banner->Object(), strip);
        top -= gap;
    }
    place(*list, listHeight);
    const Handle<HitBox> box = list->Get<HitBox>();
    // Touch area and clipping have to follow the new height, or hidden parts of the list would
    // react.
    box->size.y = listHeight;
    list->Get<ClipArea>()->height = listHeight;
    // Three columns around the middle: in a list 90 high, index 5 is in the third column of the
    // second row, at x 60 and y 0.
    for (std::size_t i = 0; i < appIconsCreated.size(); ++i)
        appIconsCreated[i]->Object().SetLocalPosition({(float(i % 3) - 1) * cell.x, listHeight / 2 - cell.y * (float(i / 3) + 0.5f), 0});
    // Moves by nothing, but brings the position back within the new limit and trims the hit boxes
    // again.
    Scroll(0);
}

float NorvelMoreGamesWindowManager::MostScrolled() const
{
    const float rows = std::ceil(float(appIconsCreated.size()) / 3);
    // Three rows take 90, so a list of 70 can scroll by 20. If everything fits, the limit is 0.
    return std::max(rows * cell.y - listHeight, 0.0f);
}

void NorvelMoreGamesWindowManager::Scroll(float way)
{
    // A positive way moves the content up and shows later rows.
    scrolled = std::clamp(scrolled + way, 0.0f, MostScrolled());
    content->SetLocalPosition({0, scrolled, -1});
    for (const Handle<AppIcon>& icon : appIconsCreated)
        LeaveInList(*icon->Get<HitBox>());
}

/// Scrolls a game to the middle of the list, where the arrow keys can reach its neighbours too.
Routine NorvelMoreGamesWindowManager::UpdateContentPanel(Handle<AppIcon> icon)
{
    constexpr float speed = 12; ///< times the remaining distance, per second
    // A tile at y -40 is in the middle when scrolled by 40. The target is limited like the
    // scrolling itself; otherwise the loop would never end for tiles near either end.
    const auto way = [&] { return std::clamp(-icon->Object().LocalPosition().y, 0.0f, MostScrolled()) - scrolled; };
    while (icon && std::abs(way()) > 0.1f) // games whose picture fails to load leave the list meanwhile
    {
        // Covers a share of the remaining way, 60% for a frame of 0.05 seconds. The limit of 1
        // stops long frames from overshooting.
        Scroll(way() * std::min(GameTime().RealDelta() * speed, 1.0f));
        co_await NextFrame();
    }
}

/// Clips a game's hit box to the list, so that games outside it get no touches.
void NorvelMoreGamesWindowManager::LeaveInList(HitBox& box) const
{
    // The half height comes from the tile, as this method overwrites the size of the box itself.
    // In a list 90 high, a tile 30 high at 40 reaches from 25 to 55; the box keeps 25 to 45, so
    // its size is 20 and its centre -5.
    const float at = box.Object().LocalPosition().y + scrolled, half = tile->Get<HitBox>()->size.y / 2;
    const float top = std::min(at + half, listHeight / 2), bottom = std::max(at - half, -listHeight / 2);
    box.SetEnabled(top > bottom);
    box.size.y = top - bottom;
    box.center.y = (top + bottom) / 2 - at;
}

void NorvelMoreGamesWindowManager::OnUpdate()
{
    if (!window->IsOpenOrOpening() || Input().MouseWheel() == 0)
        return;
    // The wheel takes over from a scroll started by the keys, which would otherwise pull the list
    // back. Each unit moves half a row.
    StopRoutines("scroll");
    Scroll(-Input().MouseWheel() * cell.y / 2);
}

void NorvelMoreGamesWindowManager::ListenTo(ObserverCollider& collider)
{
    On(collider.Moving, [this](ObserverTouch& touch) {
        StopRoutines("scroll");
        Scroll(touch.deltaWorldPosition.y);
    });
    // Without an AppIcon beside the collider, touches only scroll. With one, the finger has to end
    // less than 3 units from where it started, so dragging the list opens no game.
    On(collider.TouchUp, [icon = collider.Get<AppIcon>()](ObserverTouch& touch) {
        if (icon && Distance(touch.worldPosition, touch.startWorldPosition) < furthestTap)
            icon->Open();
    });
}
}
