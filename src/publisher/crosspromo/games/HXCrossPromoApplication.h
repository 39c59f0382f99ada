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
    std::string Link;           ///< where its picture is

    // Screen ads
    float ScreenAdHeight = 0; ///< of the screen's height
    HXCrossPromoCreativeAligment Aligment = HXCrossPromoCreativeAligment::center;

    // Videos, in seconds
    int videoDuration = 0;
    int videoExitTime = 0; ///< from then on it can be closed
    std::string loop;
};

/// A game of the publisher's that is promoted: what advertises it, and when it may be shown.
struct HXCrossPromoApplication
{
    using Type = HXCrossPromoCreativeType;

    std::string appId; ///< of the store
    int id = -1;       ///< its place in the campaign's list
    int priority = 0;  ///< lower ones come first
    std::vector<HXCrossPromoCreative> creatives;
    engine::DateTime startTime; ///< local
    HXCrossPromoFrequention frequency = HXCrossPromoFrequention::everytime;
    int specifiedFrequenctionTime = 1;             ///< seconds
    std::string trackingLink;                      ///< asked for at a tap
    std::string link;                              ///< opened in place of the store's page
    std::optional<std::set<std::string>> keywords; ///< none: it answers to all
    std::shared_ptr<Ad> lastKeyword;               ///< with which it was chosen

    /// A box and a full picture count as the same kind.
    bool IsAny(Type type) const;
    /// By chance; null when there is none. What is missing to 100 % goes to the first.
    const HXCrossPromoCreative* GetCreative(Type type) const;

    bool CanBeDisplayed() const;
    /// Counts for its frequency, at the next starts too.
    void WasDisplayed();
    bool AppIsInstalled() const;

private:
    std::string DisplayKey() const;
};

/// The first entry at which the chances, summed up, reach the draw; else the first of all. `draw`: 0 to 1. `name`: for the log.
std::size_t WeightedPick(const std::vector<float>& chances, float draw, const std::string& name = {});
