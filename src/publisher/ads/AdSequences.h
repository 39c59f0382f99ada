#pragma once

#include "AdSequenceReader.h"
#include "base/util/StringUtils.h"

#include <map>

/// All ad sequences in the configuration: "AD_VARIANT_GAME_START" holds the full-screen ads for GAME_START. A key that ends in "___DE"
/// overrides the plain one on devices with the localization "DE".
class AdSequences
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;
    using Table = std::map<std::string, AdSequenceReader>;

    /// Limit for each kind of sequence, whatever the configuration names.
    static constexpr std::size_t mostVariants = 500;

    /// Replaces the sequences that the configuration names and keeps the others.
    void LoadSequences(const Dictionary& config, const std::string& localization);
    /// The sequence of full-screen ads with this name, or the standard one if the name is unknown.
    AdSequenceReader& GetVariant(const std::string& name);

    AdSequenceReader adSequence;      ///< the standard one for full-screen ads
    AdSequenceReader saveAdsSequence; ///< asked for a replacement when an ad fails
    AdSequenceReader moreGamesSequence;
    AdSequenceReader saveBannersSequence;
    Table adSequences;
    Table bannerSequences; ///< "DEFAULT" is always there
    Table videoAds;
    Table offerWalls;

    /// The key without its language ending, or nothing if the key doesn't apply on this device.
    static std::optional<std::string> TryParseSequenceName(const std::string& key, const std::string& localization,
                                                           const Dictionary& config);
};
