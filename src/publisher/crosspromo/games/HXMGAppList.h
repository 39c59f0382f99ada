#pragma once

#include <string>
#include <vector>

/// An entry in the list of the publisher's games.
struct HXMGAppInfo
{
    std::string appId;
    std::string iconInResources; ///< the tag of its picture
    int priority = 0;            ///< lower ones come first
    std::string title;
    std::string text;
    float rating = 0; ///< up to 5 stars; 0: no rating
};

/// The publisher's games from the latest list: those with an icon, and the banners.
struct HXMGAppList
{
    std::vector<HXMGAppInfo> mgAppList;
    std::vector<HXMGAppInfo> mgBannerList;

    static HXMGAppList& Instance();
    /// The game's title, or its id if the list doesn't have the game.
    static std::string TitleOf(const std::string& appId);

    void AddMGApp(const std::string& appid, int priority, const std::string& title, const std::string& text, float rating)
    {
        mgAppList.push_back({appid, "HXII_" + appid, priority, title, text, rating});
    }
    void AddMGBanner(const std::string& appid, int priority, float rating)
    {
        mgBannerList.push_back({appid, "HXMGB_" + appid, priority, "", "", rating});
    }
};
