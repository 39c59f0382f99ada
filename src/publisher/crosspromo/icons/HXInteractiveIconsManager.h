#pragma once

#include "HXInteractiveIcon.h"
#include "IconList.h"
#include "IconQueue.h"
#include "publisher/crosspromo/games/HXIOSApplicationInfo.h"

#include <algorithm>

/// Icons of the publisher's other games in the menus. The game registers the places, the publisher's list has the games, and this class
/// fills the places in turn.
class HXInteractiveIconsManager : public engine::Component
{
public:
    /// Empty before the SDK has started.
    static engine::Handle<HXInteractiveIconsManager> Instance();

    void LoadRemoteIconsList(const std::string& url);
    /// Seconds until each place shows another game; 0 or less: only after a tap.
    void SetRefreshTime(float seconds);
    /// Number of games in the queue that the player doesn't have.
    int GetAvailableIconsCount() const { return int(std::ranges::count(queue.AppIds(), false, HXIOSApplicationInfo::AppIsInstalled)); }

    // Places are refused if the configuration has no icons, and in the first seconds of the first start.
    void RegisterIconPlace(int x, int y, int iconSize);
    void UnregisterIconPlace(int x, int y, float timeToHide);
    void UnregisterAllIconPlaces(float timeToHide);

    /// An icon that is part of the scene. It is refused if there is no game for it.
    void RegisterSceneInteractiveIcon(int iconId);
    void UnregisterSceneInteractiveIcon(int iconId, float timeToHide);

    int timeOfLaunch = 30; ///< seconds of the first start without icons

protected:
    void OnCreate() override;

private:
    using Icon = engine::Handle<HXInteractiveIcon>;
    enum class Source
    {
        Server,
        Packed, ///< with the game, for the first start
    };

    engine::Routine GetIconsList(std::string url);
    void ReadCopy();
    void Apply(const std::string& list, Source source);
    void AddPicture(const std::string& tag, const std::string& address, int version);
    void ForgetOtherPictures();
    bool MayShowIcons() const;
    bool IsFull() const;
    Icon FindIcon(int iconId) const;
    bool Register(Icon icon);
    /// False if the icon isn't registered.
    bool Unregister(int iconId, float timeToHide);
    void ForgetSceneIcons(const std::string& newScene);

    Icon GetNextAvailableIcon() const;
    bool ShowIcon(HXInteractiveIcon& icon);
    void OnIconShown(HXInteractiveIcon& icon);
    void OnIconHidden(HXInteractiveIcon& icon);
    void OnShowFail(HXInteractiveIcon& icon);
    void OnClicked(HXInteractiveIcon& icon);
    void Forget(HXInteractiveIcon& icon);
    engine::Routine RefreshIcons();

    IconQueue queue;
    std::map<std::string, int> alternativesCount;
    std::map<std::string, std::string> pictures; ///< addresses of the list's pictures, by tag
    std::vector<Icon> usedIcons;                 ///< every registered place, in order
    std::vector<Icon> unregistered;              ///< no longer registered, but still disappearing
    bool haveConfig = false;
    bool touchesOn = true; ///< while false, taps on icons are ignored
    int limitOfInteractiveIcons = -1;
    int failCounter = 0;
    float refreshTime = -1;
};
