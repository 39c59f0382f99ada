#pragma once

#include "engine/data/DateTime.h"
#include "engine/object/EnumNames.h"

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

class Ad;

enum class HXCrossPromoCreativeType
{
    fullscreen = 1,
    rect = 2, ///< a box over the dimmed game
    banner = 3,
    screen_ad = 4, ///< beside the game
    video = 5,     ///< earns a reward
    interstitialVideo = 6,
};
void Describe(engine::Names<HXCrossPromoCreativeType>& names);

enum class HXCrossPromoFrequention
{
    once_per_specified_time = -1,
    everytime = 1,
    once_per_hour = 2,
    once_per_day = 3,
};

enum class HXCrossPromoCreativeAligment
{
    center = 1,
    left = 2,
    right = 3,
};

/// One picture or video that advertises a game.
struct HXCrossPromoCreative
{
    std::string Id; ///< its place in the configuration, from 1; empty for videos
    HXCrossPromoCreativeType Type = HXCrossPromoCreativeType::rect;
    float PercentageChance = 1; ///< 0 to 1
    std::string Link;           ///< address of its picture

    // Screen ads
    float ScreenAdHeight = 0; ///< fraction of the screen's height
    HXCrossPromoCreativeAligment Aligment = HXCrossPromoCreativeAligment::center;

    // Videos, in seconds
    int videoDuration = 0;
    int videoExitTime = 0; ///< time after which the video can be closed
    std::string loop;
};

/// A promoted game: its creatives, and when they may be shown.
struct HXCrossPromoApplication
{
    using Type = HXCrossPromoCreativeType;

    std::string appId; ///< id in the store
    int id = -1;       ///< index in the campaign's list
    int priority = 0;  ///< lower ones come first
    std::vector<HXCrossPromoCreative> creatives;
    engine::DateTime startTime; ///< local time
    HXCrossPromoFrequention frequency = HXCrossPromoFrequention::everytime;
    int specifiedFrequenctionTime = 1;             ///< seconds
    std::string trackingLink;                      ///< requested when the player taps the ad
    std::string link;                              ///< opened in place of the store's page
    std::optional<std::set<std::string>> keywords; ///< none: the game matches all
    std::shared_ptr<Ad> lastKeyword;               ///< the keyword that it was chosen for

    /// Whether there is a creative of this type. Boxes and full-screen pictures count as the same type.
    bool IsAny(Type type) const;
    /// Chooses one at random; null if there is none. If the chances add up to less than 100 %, the first one gets the rest.
    const HXCrossPromoCreative* GetCreative(Type type) const;

    bool CanBeDisplayed() const;
    /// Saves the time, which limits how often the game is shown, even after a restart.
    void WasDisplayed();
    bool AppIsInstalled() const;

private:
    std::string DisplayKey() const;
};

/// Index of the first entry at which the running sum of the chances reaches `draw` (0 to 1), or 0 if none does. `name` is for the log.
std::size_t WeightedPick(const std::vector<float>& chances, float draw, const std::string& name = {});
