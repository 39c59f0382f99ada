#pragma once

#include "HXCrossPromoApplication.h"

#include <map>

class AdSequenceReader;

/// The games that are promoted at one place, and the choice of the next one: of those that may be shown now, the ones with the
/// lowest priority number, and of these any.
class HXCrossPromoCampaign
{
public:
    using App = std::shared_ptr<HXCrossPromoApplication>;

    void AddApplication(App app);
    /// Null when no game fits. `lastAppId`: a banner doesn't follow itself. `keyword`: what the game has to answer to.
    App GetNextApp(HXCrossPromoCreativeType type, const std::string& lastAppId = {}, std::shared_ptr<Ad> keyword = {}) const;
    /// It has the same place in this list as when it was chosen, perhaps from an older one, and the player doesn't have it.
    bool CanShowApp(const App& app) const;

    bool Has(std::string_view appId) const;

    std::string name;

private:
    bool IsAppPossibleToDisplay(const HXCrossPromoApplication& app, HXCrossPromoCreativeType type, const std::string& lastAppId,
                                const Ad* keyword) const;

    std::vector<App> queue; ///< by priority
};

/// What the configuration asks games to answer to, in turns. It holds until a later one says otherwise.
struct HXCrossPromoKeywords
{
    std::shared_ptr<AdSequenceReader> interstitialKeywordsSequence; ///< for screen ads; full pictures have none
    std::shared_ptr<AdSequenceReader> videoKeywordsSequence;
    std::shared_ptr<AdSequenceReader> bannerKeywordsSequence;

    /// Takes the next one for this kind; null when any will do.
    std::shared_ptr<Ad> Next(HXCrossPromoCreativeType type) const;
};
