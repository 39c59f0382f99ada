/*
 * Turns the remote configuration into rules, and applies them to the lists of games and banners.
 * The rest is arithmetic for the stars and the height of the list. Whether a game is installed is
 * asked through a function passed in, so the choice itself depends only on its arguments.
 */
#include "MoreGamesLayout.h"

#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "publisher/common/HubrexBase.h"

#include <algorithm>

namespace HX::MoreGames
{
namespace
{
bool Switch(const char* key, bool otherwise)
{
    const std::string text = HubrexBase::GetRemoteParameter(key);
    // Any text other than "true", in whatever case, switches off.
    return text.empty() ? otherwise : engine::Upper(text) == "TRUE";
}

int Number(const char* key, int otherwise)
{
    const std::string text = HubrexBase::GetRemoteParameter(key);
    // Text that isn't a number gives 0, which means all for the apps but none for the banners.
    return text.empty() ? otherwise : engine::ParseInt(text).value_or(0);
}

void RemoveOwn(Apps& apps, const Rules& rules)
{
    std::erase_if(apps, [&](const HXMGAppInfo& app) { return app.appId == rules.ownApp; });
}

void Limit(Apps& apps, int most)
{
    // Without the test a short list would be padded with blank games. Callers make sure that the
    // limit isn't negative.
    if (int(apps.size()) > most)
        apps.resize(most);
}
}

Rules Rules::FromConfiguration()
{
    return {.maxApps = Number("HX_MG_MAX_APPS", -1),
            .showInstalled = Switch("HX_MG_SHOW_INSTALLED_APPS", true),
            .notInstalledFirst = Switch("HX_MG_SHOW_NOT_INSTALLED_APPS_FIRST", true),
            .maxBanners = Number("HX_MG_MAX_BANNERS", -1),
            .showInstalledBanners = Switch("HX_SHOW_BANNERS_INSTALLED_APPS", false),
            .ownApp = HubrexBase::GetLocalParameter(TXSDK::Params::ParameterKeys::AppId)};
}

Apps ChooseApps(Apps apps, const Rules& rules, const Test& isInstalled)
{
    RemoveOwn(apps, rules);
    std::ranges::stable_sort(apps, {}, &HXMGAppInfo::priority);
    if (!rules.showInstalled)
        std::erase_if(apps, [&](const HXMGAppInfo& app) { return isInstalled(app.appId); });
    // Stable, so each group keeps its order by priority. With installed A and C around a missing
    // B, the result is B, A, C; with the rule off, installed games lead. The limit comes
    // afterwards and cuts from the end.
    std::ranges::stable_partition(apps, [&](const HXMGAppInfo& app) { return isInstalled(app.appId) != rules.notInstalledFirst; });
    if (rules.maxApps > 0)
        Limit(apps, rules.maxApps);
    return apps;
}

/// Takes the first ones of the list, and only then sorts them by priority.
Apps ChooseBanners(Apps banners, const Rules& rules, const Test& isInstalled)
{
    RemoveOwn(banners, rules);
    if (!rules.showInstalledBanners)
        std::erase_if(banners, [&](const HXMGAppInfo& app) { return isInstalled(app.appId); });
    if (rules.maxBanners >= 0)
        Limit(banners, rules.maxBanners);
    std::ranges::stable_sort(banners, {}, &HXMGAppInfo::priority);
    return banners;
}

float StarFill(float rating, int star) { return std::clamp(rating - float(star), 0.0f, 1.0f); }

float ListHeight(int apps, float bannerHeight, float screenWidth, float screenHeight)
{
    constexpr float shorterSide = 1080, titleAndMargins = 220, row = 270;
    // Rounds up to full rows: 7 games need 3 rows, or 810 pixels.
    const float needed = float((apps + 2) / 3) * row;
    if (screenWidth / screenHeight < 1.8f)
        return std::min(screenWidth > screenHeight ? 470.0f : 933.0f, needed);
    // On wide screens the banner takes room from the list: a banner of 180 leaves at most 680.
    const float height = std::min(shorterSide - bannerHeight - titleAndMargins, needed);
    if (height >= 200)
        return height;
    TXSDK::Utils::TXLogger::Warning("FAILSAFE! Setting preferred height to 200");
    return 200;
}
}
