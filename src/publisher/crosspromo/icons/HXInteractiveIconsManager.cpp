/*
 * Fills registered places with icons of games and moves on to other games after a tap, a refresh
 * or a failure. ReadCopy or GetIconsList hands a list to Apply, which prepares the pictures and,
 * for a list from the server, fills the queue and sets haveConfig; until then ShowIcon refuses.
 * ShowIcon takes a game from the queue and marks it in actualUsedAppIds. The icon answers by
 * events: OnIconHidden returns the game and fills the first free place, OnShowFail tries another
 * game. An unregistered icon that is in use lives on until its hide event, when Forget destroys
 * it.
 */
#include "HXInteractiveIconsManager.h"

#include "base/util/TXLogger.h"
#include "engine/data/File.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/Path.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/Text.h"
#include "engine/net/Download.h"
#include "engine/net/HttpRequest.h"
#include "engine/object/World.h"
#include "engine/scene/SceneManager.h"
#include "publisher/analytics/HXActivityTracker.h"
#include "publisher/analytics/HXAdTracker.h"
#include "publisher/analytics/HubrexAnalytics.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/XmlLoader.h"
#include "publisher/crosspromo/games/HXMGAppList.h"
#include "publisher/social/HubrexSocial.h"

#include <algorithm>

using engine::Preferences;
using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;

namespace
{
const engine::Registered<HXInteractiveIconsManager> registered;

/// A list without games is an error, or was sent by something between here and the server.
bool IsIconList(const std::string& text) { return !engine::IsWebPage(text) && !ParseIconList(text).empty(); }

constexpr const char* listFile = "HX_INTERACTIVE_ICONS_FILE";
constexpr float hideTime = 0.35f;
constexpr int mostFails = 3; ///< failures in a row before giving up

std::string At(int x, int y) { return engine::ToText(x) + ", " + engine::ToText(y); }
}

engine::Handle<HXInteractiveIconsManager> HXInteractiveIconsManager::Instance()
{
    return engine::World::Current().Find<HXInteractiveIconsManager>();
}

void HXInteractiveIconsManager::OnCreate()
{
    On(HXCameraControler::Instance()->ScreenChanged, [this](engine::Vector2 screen) {
        TXLogger::Info("RepositionScreenIcons");
        for (const Icon& icon : usedIcons)
            icon->RepositionIcon(screen);
    });
    On(HubrexEvents::EnableAllTouchesEvent, [this] { touchesOn = true; });
    On(HubrexEvents::DisableAllTouchesEvent, [this] { touchesOn = false; });
    On(engine::Scenes().SceneLoaded, &HXInteractiveIconsManager::ForgetSceneIcons);
    ReadCopy();
}

// The list

/// Reads the list saved at an earlier start, or the packed one if none was ever saved.
void HXInteractiveIconsManager::ReadCopy()
{
    const std::string path = Preferences().Text(listFile);
    // Once a path is saved, the packed list is out of use: if the file can't be read or holds no
    // list, haveConfig stays false until a download succeeds.
    if (!path.empty())
    {
        if (const std::optional<std::string> list = engine::ReadText(path); list && IsIconList(*list))
            Apply(*list, Source::Server);
    }
    else if (const std::shared_ptr<std::string> packed = engine::Resources().Load<std::string>("InteractiveIcons/InteractiveIcons"))
        Apply(*packed, Source::Packed);
}

void HXInteractiveIconsManager::LoadRemoteIconsList(const std::string& url)
{
    // Without a readable number the former limit stays. It starts at -1, which means no limit.
    limitOfInteractiveIcons =
        engine::ParseInt(HubrexBase::GetRemoteParameter("HX_INTERACTIVE_ICONS_LIMIT")).value_or(limitOfInteractiveIcons);
    StartRoutine(GetIconsList(url + "?lang=" + HubrexBase::GetDeviceLocalization()), "list");
}

// The address is taken by value because the routine still needs it after its first wait, when the
// caller's temporary string is gone.
engine::Routine HXInteractiveIconsManager::GetIconsList(std::string url)
{
    const std::shared_ptr<engine::HttpRequest> request = engine::Download(url, engine::DownloadKind::Text, XmlLoader::Timeout());
    co_await engine::Answer(request);
    if (!request->Error().empty())
    {
        engine::Log().Warning("WARNING problem with connections to get interactive icons list from: " + url);
        co_return;
    }
    const std::string list = request->Text();
    if (!IsIconList(list))
        co_return TXLogger::Info("This is no interactive icons list: " + url);
    const std::optional<std::string> path = XmlLoader::CachePath(url);
    const bool isNew = !path || engine::ReadText(*path) != list;
    // The preference changes only after the file is written, so a failed write leaves the previous
    // path for the next start.
    if (isNew && path && engine::CreateFolder(engine::ParentFolder(*path)) && engine::WriteFile(*path, list))
        Preferences().SetText(listFile, *path);
    // Applying a list hides the icons in use, so an unchanged one is applied only if no server
    // list is in effect yet.
    if (isNew || !haveConfig)
        Apply(list, Source::Server);
    ForgetOtherPictures();
}

/// Deletes the pictures of games that are no longer on the list.
void HXInteractiveIconsManager::ForgetOtherPictures()
{
    for (const char* kind : {"HXII_", "HXMGB_"})
        for (const std::string& tag : HXNewResourceManager::TagsWith(kind))
            if (!pictures.contains(tag))
            {
                HXNewResourceManager::DeleteResource(tag);
                // The version goes with the picture, so a game that returns to the list starts
                // without a saved one.
                Preferences().Delete(tag + "_V");
            }
}

/// Saves the version of a newer picture only once the cache has accepted it: the cache refuses to replace pictures on screen.
void HXInteractiveIconsManager::AddPicture(const std::string& tag, const std::string& address, int version)
{
    pictures[tag] = address;
    const std::string key = tag + "_V";
    // Without a saved version the default makes this false. A saved 2 and a listed 3 count as
    // newer and ask the cache to replace the picture; if it refuses, 2 stays saved and the next
    // Apply tries again.
    const bool isNewer = Preferences().Int(key, version) < version;
    if ((isNewer || !HXNewResourceManager::IsReourceExist(tag)) && !HXNewResourceManager::AddResourceFromInternet(tag, address, isNewer))
        return;
    Preferences().SetInt(key, version);
}

void HXInteractiveIconsManager::Apply(const std::string& list, Source source)
{
    const engine::Vector2 screen = HXCameraControler::Instance()->ScreenSize();
    const bool isLarge = std::max(screen.x, screen.y) > 1500;
    HXMGAppList& games = HXMGAppList::Instance();
    // Alternatives are counted from 0 in each list, so nothing of the former list may remain.
    games = {};
    alternativesCount.clear();
    pictures.clear();
    std::vector<std::pair<std::string, int>> apps;
    constexpr std::size_t most = 1000; // whatever a server sends
    std::vector<IconRow> rows = ParseIconList(list);
    rows.resize(std::min(rows.size(), most));
    for (const IconRow& row : rows)
    {
        const std::string& picture = isLarge ? row.largePicture : row.picture;
        const std::string tag = "HXII_" + row.appId;
        switch (row.kind)
        {
        case IconRow::Kind::Banner:
        {
            const std::string banner = "HXMGB_" + row.appId;
            // In a banner row the two addresses are for wide and tall screens, not for small and
            // large ones.
            const std::string& address = pictures[banner] = screen.x > screen.y ? row.picture : row.largePicture;
            if (!HXNewResourceManager::IsReourceExist(banner))
                HXNewResourceManager::AddResourceFromInternet(banner, address, false);
            games.AddMGBanner(row.appId, row.priority, row.rating);
            break;
        }
        case IconRow::Kind::Alternative:
            // A game's first alternative gets the ending _0, the next one _1. The icon's Show
            // picks among these numbers, so both must count alike.
            AddPicture(tag + "_" + engine::ToText(alternativesCount[row.appId]++), picture, row.version);
            break;
        case IconRow::Kind::Icon:
            // A packed picture is saved as version 0, so that a listed version of 1 or more counts
            // as newer later.
            if (source == Source::Server)
                AddPicture(tag, picture, row.version);
            else if (!HXNewResourceManager::IsReourceExist(tag) && HXNewResourceManager::AddResourceFromKelto(tag, picture))
                Preferences().SetInt(tag + "_V", 0);
            apps.emplace_back(row.appId, row.priority);
            if (row.title && row.text)
                games.AddMGApp(row.appId, row.priority, *row.title, *row.text, row.rating);
            break;
        }
    }
    HXNewResourceManager::SetAddresses(pictures);
    // A packed list only prepares pictures: the queue and haveConfig stay as they are, so no icon
    // appears because of it.
    if (source == Source::Packed)
        return;
    queue.SetApps(apps);
    haveConfig = true;
    // The loop runs over a copy, since hiding raises events whose listeners may register or
    // unregister places. Hide(0) raises its event within the call, and OnIconHidden then takes a
    // game from the new queue; free places are filled directly. Both need the queue and haveConfig
    // to be set first.
    for (const Icon& icon : std::vector(usedIcons))
        icon->IsInUse() ? icon->Hide(0) : void(ShowIcon(*icon));
}

// Places

bool HXInteractiveIconsManager::MayShowIcons() const
{
    if (engine::Upper(HubrexBase::GetRemoteParameter("HX_INTERACTIVE_ICON_KILL")) == "TRUE" ||
        Preferences().Int("HAVE_XML_FROM_SERVER", 1) == 0)
        return false;
    if (!HubrexBase::IsFunctionalityEnable(HXFunctionality::interactive_icons))
    {
        TXLogger::Info("Can't show Interactive Icon, functionality disabled!");
        return false;
    }
    const engine::Handle<PlatformBase> platform = FindAbove<PlatformBase>();
    // With timeOfLaunch = 30, a first start refuses places at 12 seconds and accepts them from 30
    // on. Refused places aren't remembered, so the game has to register them again.
    const bool isTooEarly = platform && platform->IsFirstLaunch() && GameTime().RealNow() < float(timeOfLaunch);
    if (isTooEarly)
        TXLogger::Info("CAN'T SHOW INTERACTIVE ICON, first launch");
    return !isTooEarly;
}

// A limit of 0 refuses every place. Icons that are unregistered but still disappearing don't
// count.
bool HXInteractiveIconsManager::IsFull() const { return limitOfInteractiveIcons >= 0 && int(usedIcons.size()) >= limitOfInteractiveIcons; }

HXInteractiveIconsManager::Icon HXInteractiveIconsManager::FindIcon(int iconId) const
{
    // The id of a place is x + 10000 * y, so 100, 20 gives 200100. Scene icons share this range:
    // place 5, 0 and scene icon 5 have the same id, and the second to come is refused.
    const auto found = std::ranges::find(usedIcons, iconId, [](const Icon& icon) { return icon->Id(); });
    return found == usedIcons.end() ? Icon() : *found;
}

void HXInteractiveIconsManager::RegisterIconPlace(int x, int y, int iconSize)
{
    if (!MayShowIcons())
        return;
    const HXInteractiveIconPlace place{x, y, iconSize};
    const std::string refusal = "CAN NOT Register icon place [" + At(x, y) + "]";
    if (FindIcon(place.GetId()))
        return TXLogger::Info(refusal + " - already registered!");
    if (IsFull())
        return TXLogger::Info(refusal + ", limit: " + engine::ToText(limitOfInteractiveIcons) +
                              ", registered: " + engine::ToText(usedIcons.size()));
    TXLogger::Info("RegisterIconPlace [" + At(x, y) + "]", HXLogLevel::LOW);
    // The place stays registered even if no game fits now; a later list or a hidden icon can still
    // fill it.
    Register(HXInteractiveIcon::New(place, Object()));
}

void HXInteractiveIconsManager::RegisterSceneInteractiveIcon(int iconId)
{
    if (!MayShowIcons())
        return;
    const Icon same = FindIcon(iconId);
    if (same || IsFull())
        return TXLogger::Info("CAN NOT register scene interactive icon. Why? Icon ID: " + engine::ToText(iconId) +
                              ", limit: " + engine::ToText(limitOfInteractiveIcons) + ", icons count: " + engine::ToText(usedIcons.size()) +
                              ", used on scene? " + engine::ToText(bool(same)) + ":" + engine::ToText(same && same->IsInUse()));
    TXLogger::Info("RegisterSceneInteractiveIcon: " + engine::ToText(iconId));
    // Before a server list has come, the icon stays registered and Apply can fill it later. With a
    // list, an icon that gets no game or has no object is removed at once.
    if (!Register(HXInteractiveIcon::New(iconId, Object())) && haveConfig)
        Unregister(iconId, 0);
}

/// Returns whether the icon shows a game at once.
bool HXInteractiveIconsManager::Register(Icon icon)
{
    failCounter = 0;
    On(icon->IconShowEvent, &HXInteractiveIconsManager::OnIconShown);
    On(icon->IconHideEvent, &HXInteractiveIconsManager::OnIconHidden);
    On(icon->ShowIconFailEvent, &HXInteractiveIconsManager::OnShowFail);
    On(icon->IconClikedEvent, &HXInteractiveIconsManager::OnClicked);
    // The handlers and this entry come before ShowIcon, because OnShowFail searches usedIcons to
    // learn which games are still held.
    usedIcons.push_back(icon);
    const bool isShown = ShowIcon(*icon);
    SetRefreshTime(refreshTime);
    return isShown;
}

void HXInteractiveIconsManager::UnregisterIconPlace(int x, int y, float timeToHide)
{
    TXLogger::Info("UnregisterIconPlace: " + At(x, y), HXLogLevel::LOW);
    if (!Unregister(HXInteractiveIconPlace{x, y}.GetId(), timeToHide))
        TXLogger::Info("Unregister place <" + At(x, y) + "> not possible, this place was never registered.");
}

void HXInteractiveIconsManager::UnregisterSceneInteractiveIcon(int iconId, float timeToHide)
{
    if (!Unregister(iconId, timeToHide))
        TXLogger::Info("Unregister scene interactive icon: " + engine::ToText(iconId) + " not possible, this icon was never registered.");
}

bool HXInteractiveIconsManager::Unregister(int iconId, float timeToHide)
{
    failCounter = 0;
    const Icon icon = FindIcon(iconId);
    if (!icon)
        return false;
    std::erase(usedIcons, icon);
    // Both lists change before Hide, because with a time of 0 the hide event comes within the
    // call: OnIconHidden must find the icon here to destroy it, and must not find it among the
    // places to refill.
    unregistered.push_back(icon);
    // A free icon raises no hide event, so it is destroyed directly instead.
    if (icon->IsInUse())
        icon->Hide(timeToHide);
    else
        Forget(*icon);
    return true;
}

void HXInteractiveIconsManager::UnregisterAllIconPlaces(float timeToHide)
{
    TXLogger::Info("UnregisterAllIconPlaces");
    // Unregister erases from usedIcons, so the loop needs a copy.
    for (const Icon& icon : std::vector(usedIcons))
        Unregister(icon->Id(), timeToHide);
}

/// Unregisters icons that have gone with their scene, which frees their games.
void HXInteractiveIconsManager::ForgetSceneIcons(const std::string& newScene)
{
    TXLogger::Info("SceneWasLoaded: " + newScene, HXLogLevel::LOW);
    std::vector<Icon> gone;
    // This also takes scene icons that are free, even if their object still exists; those showing
    // a game on an existing object stay. They are collected first because Unregister changes
    // usedIcons.
    std::ranges::copy_if(usedIcons, std::back_inserter(gone),
                         [](const Icon& icon) { return icon->sceneIconId >= 0 && !(icon->IsInUse() && icon->HasObject()); });
    if (gone.empty())
        return;
    TXLogger::Info("Removing " + engine::ToText(gone.size()) + " icons after scene change.");
    for (const Icon& icon : gone)
    {
        TXLogger::Info("Removing icon: " + engine::ToText(icon->Id()));
        Unregister(icon->Id(), 0);
    }
    queue.RefreshQueue();
}

void HXInteractiveIconsManager::Forget(HXInteractiveIcon& icon)
{
    std::erase(unregistered, Icon(&icon));
    icon.Object().Destroy();
    if (usedIcons.empty())
        queue.RefreshQueueAfterHidingPanel();
}

// Their games

bool HXInteractiveIconsManager::ShowIcon(HXInteractiveIcon& icon)
{
    if (icon.IsInUse())
        TXLogger::Info("Can't Show Icon, " + engine::ToText(icon.Id()) + " is still in use");
    if (!haveConfig || icon.IsInUse() || !icon.HasObject())
        return false;
    // A game qualifies if it isn't marked as used, isn't installed and has its main picture in the
    // cache. Alternatives aren't checked here.
    const std::string app = queue.GetNextIconAppId([this](const std::string& next) {
        return !queue.actualUsedAppIds.contains(next) && !HXIOSApplicationInfo::AppIsInstalled(next) &&
               HXNewResourceManager::IsReourceExist("HXII_" + next);
    });
    if (app.empty())
    {
        TXLogger::Info("Can't Show Icon, there is no icon to show");
        return false;
    }
    // Marked before Show, so that OnShowFail can remove the mark even if the picture fails at
    // once.
    queue.actualUsedAppIds.insert(app);
    // For a game without alternatives the lookup adds an entry of 0.
    icon.Show(app, alternativesCount[app]);
    return true;
}

HXInteractiveIconsManager::Icon HXInteractiveIconsManager::GetNextAvailableIcon() const
{
    const auto free = std::ranges::find_if(usedIcons, [](const Icon& icon) { return !icon->IsInUse() && icon->HasObject(); });
    if (free != usedIcons.end())
        return *free;
    TXLogger::Info(usedIcons.empty() ? "GetNextAvailableIcon - no icons available" : "GetNextAvailableIcon - all icons in use");
    return {};
}

void HXInteractiveIconsManager::OnIconShown(HXInteractiveIcon& icon)
{
    HXActivityTracker::TrackAppImpression(icon.Appid, HXImpressionType::interactive_icon);
    HXAdTracker::TrackDisplay("II", HXAdType::interactive_icon, icon.Appid, {}, icon.GetCreative());
    HubrexEvents::InteractiveIconWasShownEvent.Raise(icon.place.x, icon.place.y);
}

void HXInteractiveIconsManager::OnIconHidden(HXInteractiveIcon& icon)
{
    // Emptying Appid frees the place for the search further down. That search takes the first free
    // place in order of registration, which may be a different one.
    const std::string app = std::exchange(icon.Appid, {});
    if (icon.HasObject()) // otherwise it went with its scene
        HubrexEvents::InteractiveIconWasHiddenEvent.Raise(icon.place.x, icon.place.y);
    queue.actualUsedAppIds.erase(app);
    queue.PutToQueue(app);
    failCounter = 0;
    // Read now, because Forget may destroy the icon and the log line below still needs the id.
    const int id = icon.Id();
    if (std::ranges::find(unregistered, Icon(&icon)) != unregistered.end())
        Forget(icon);
    const Icon next = GetNextAvailableIcon();
    TXLogger::Info("IconHide " + engine::ToText(id) + " with NEXT ICON = " + engine::ToText(next ? next->Id() : -1));
    if (next)
        ShowIcon(*next);
}

/// The failed game doesn't return to the queue, and the place is free for another one.
void HXInteractiveIconsManager::OnShowFail(HXInteractiveIcon& failed)
{
    TXLogger::Info("ShowIconFail: " + engine::ToText(failed.Id()));
    // The failed icon has already emptied its Appid, so no registered icon holds its game any more
    // and the mark is dropped here.
    std::erase_if(queue.actualUsedAppIds, [this](const std::string& app) {
        return std::ranges::none_of(usedIcons, [&](const Icon& icon) { return icon->Appid == app; });
    });
    // The first three failures raise the counter from 0 to 3 and each try another game; the fourth
    // stops. Register, Unregister and OnIconHidden set it back to 0.
    if (failCounter == mostFails)
        return;
    TXLogger::Info("FAIL COUNTER IS: " + engine::ToText(failCounter++), HXLogLevel::HIGHEST);
    if (const Icon next = GetNextAvailableIcon())
        ShowIcon(*next);
}

void HXInteractiveIconsManager::OnClicked(HXInteractiveIcon& icon)
{
    if (!touchesOn)
        return;
    TXLogger::Info("HXInteractiveIcon Display Store");
    HubrexAnalytics::LogEvent("InteractiveIcon DisplayStore", {{"appId", icon.Appid}});
    HubrexSocial::DisplayAppInStore(icon.Appid, "ii", HubrexBase::GetLocalParameter(TXSDK::Params::ParameterKeys::AppId));
    HXAdTracker::TrackClick("II", HXAdType::interactive_icon, icon.Appid, {}, icon.GetCreative());
    TXLogger::Info("IconClicked: " + engine::ToText(icon.Id()));
    // This comes after the calls that need Appid, which OnIconHidden empties.
    icon.Hide(hideTime); // and the next game takes its place
}

void HXInteractiveIconsManager::SetRefreshTime(float seconds)
{
    refreshTime = seconds;
    if (seconds > 0)
        StartRoutine(RefreshIcons(), "RefreshIcons");
    else
        StopRoutines("RefreshIcons");
}

engine::Routine HXInteractiveIconsManager::RefreshIcons()
{
    while (true)
    {
        co_await engine::RealSeconds(refreshTime);
        // Hide skips free places. The others get their next game only when they have shrunk and
        // their hide event arrives.
        for (const Icon& icon : std::vector(usedIcons))
            icon->Hide(hideTime);
    }
}
