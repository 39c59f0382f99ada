#pragma once

#include "AdSequenceReader.h"
#include "base/util/StringUtils.h"

#include <map>

/// The sequences that the configuration names, of every kind of ad: "AD_VARIANT_GAME_START" is the one of full-screen ads for
/// GAME_START. A name with "___DE" at its end holds where German is spoken, before the plain one.
class AdSequences
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;
    using Table = std::map<std::string, AdSequenceReader>;

    /// Of each kind, whatever the configuration names.
    static constexpr std::size_t mostVariants = 500;

    /// Replaces what the configuration names. Variants that it no longer names stay.
    void LoadSequences(const Dictionary& config, const std::string& localization);
    /// Of full-screen ads; the standard one for names that it doesn't know.
    AdSequenceReader& GetVariant(const std::string& name);

    AdSequenceReader adSequence;      ///< of full-screen ads
    AdSequenceReader saveAdsSequence; ///< after a failure
    AdSequenceReader moreGamesSequence;
    AdSequenceReader saveBannersSequence;
    Table adSequences;
    Table bannerSequences; ///< "DEFAULT" is always there
    Table videoAds;
    Table offerWalls;

    /// Its name when the key counts on this device.
    static std::optional<std::string> TryParseSequenceName(const std::string& key, const std::string& localization,
                                                           const Dictionary& config);
};
