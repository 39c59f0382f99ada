#pragma once

#include "HXCrossPromoApplication.h"

#include <map>

class AdSequenceReader;

/// The games promoted at one location, and the choice of the next one: any of those that may be shown now and have the lowest priority
/// number.
class HXCrossPromoCampaign
{
public:
    using App = std::shared_ptr<HXCrossPromoApplication>;

    void AddApplication(App app);
    /// Null if no game fits. A game with `lastAppId` is skipped, so that a banner never follows itself; `keyword` must be one of the game's
    /// keywords.
    App GetNextApp(HXCrossPromoCreativeType type, const std::string& lastAppId = {}, std::shared_ptr<Ad> keyword = {}) const;
    /// Whether a game that was chosen earlier, perhaps from an older list, still has the same index here and isn't one that the player has.
    bool CanShowApp(const App& app) const;

    bool Has(std::string_view appId) const;
    bool IsEmpty() const { return queue.empty(); }

    std::string name;

private:
    bool IsAppPossibleToDisplay(const HXCrossPromoApplication& app, HXCrossPromoCreativeType type, const std::string& lastAppId,
                                const Ad* keyword) const;

    std::vector<App> queue; ///< sorted by priority
};

/// Keywords that promoted games have to match, in turn. Each sequence holds until a later list replaces it.
struct HXCrossPromoKeywords
{
    std::shared_ptr<AdSequenceReader> interstitialKeywordsSequence; ///< only for screen ads; full-screen pictures need no keyword
    std::shared_ptr<AdSequenceReader> videoKeywordsSequence;
    std::shared_ptr<AdSequenceReader> bannerKeywordsSequence;

    /// Takes the next keyword for this type; null if any game will do.
    std::shared_ptr<Ad> Next(HXCrossPromoCreativeType type) const;
};
