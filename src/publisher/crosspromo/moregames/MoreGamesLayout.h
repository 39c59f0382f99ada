#pragma once

#include "publisher/crosspromo/games/HXMGAppList.h"

#include <functional>

/// Which games the window shows, in which order, and how much room they have.
namespace HX::MoreGames
{
struct Rules
{
    int maxApps = -1; ///< below 1: all
    bool showInstalled = true;
    bool notInstalledFirst = true;
    int maxBanners = -1; ///< below 0: all
    bool showInstalledBanners = false;
    std::string ownApp; ///< never shown

    static Rules FromConfiguration();
};

using Apps = std::vector<HXMGAppInfo>;
using Test = std::function<bool(const std::string&)>;

Apps ChooseApps(Apps apps, const Rules& rules, const Test& isInstalled);
Apps ChooseBanners(Apps banners, const Rules& rules, const Test& isInstalled);

/// How much of the star with this index is filled, from 0 to 1.
float StarFill(float rating, int star);
/// Height of the list, in pixels of a screen whose shorter side has 1,080. Each row has three games.
float ListHeight(int apps, float bannerHeight, float screenWidth, float screenHeight);
}
