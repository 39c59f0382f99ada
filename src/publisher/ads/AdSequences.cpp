/*
 * Fills the ad sequences from the configuration and finds full-screen ones by name. Fixed keys are
 * loaded first. Then each key is checked for its language, and its prefix picks the table it
 * belongs to. Readers are reloaded in place, so references from GetVariant stay valid across a
 * reload.
 */
#include "AdSequences.h"

#include "base/util/TXLogger.h"
#include "engine/data/Text.h"

using TXSDK::Utils::TXLogger;

namespace
{
constexpr const char* languageMark = "___";

// The table is a pointer to a member, so this one constant list serves any AdSequences object.
struct Kind
{
    std::string prefix;
    AdSequences::Table AdSequences::* table;
    HXSequenceType type;
    const char* name;
};
const Kind kinds[] = {
    {"AD_VARIANT_", &AdSequences::adSequences, HXSequenceType::interstitial, "Ad"},
    {"BANNER_VARIANT_", &AdSequences::bannerSequences, HXSequenceType::banner, "Banner"},
    {"VIDEO_VARIANT_", &AdSequences::videoAds, HXSequenceType::video, "Video"},
    {"OFFER_WALL_VARIANT_", &AdSequences::offerWalls, HXSequenceType::video, "Offer wall"},
};
}

std::optional<std::string> AdSequences::TryParseSequenceName(const std::string& key, const std::string& localization,
                                                             const Dictionary& config)
{
    const std::string ending = languageMark + engine::Upper(localization);
    // With "X" and "X___DE" configured, the localization "de" takes the second under the name "X"
    // and skips the first. For "fr" it is the other way round.
    if (key.find(languageMark) != std::string::npos)
        return key.ends_with(ending) ? std::optional(engine::ReplaceAll(key, ending, "")) : std::nullopt;
    return config.contains(key + ending) ? std::nullopt : std::optional(key);
}

void AdSequences::LoadSequences(const Dictionary& config, const std::string& localization)
{
    const auto load = [&](AdSequenceReader& reader, const char* key, const char* variant, HXSequenceType type) {
        const auto found = config.find(key);
        // A missing key yields a single entry, "Empty", because the empty pieces around it are
        // dropped. This also replaces what an earlier load had put there.
        reader.LoadAdSequence(found == config.end() ? ";Empty;" : found->second, variant, type);
    };
    // These keys are looked up exactly as written, so a language ending has no effect on them.
    load(adSequence, "AD_SEQUENCE", "default", HXSequenceType::interstitial);
    load(saveAdsSequence, "SAVE_ADS_SEQUENCE", "save", HXSequenceType::interstitial);
    load(saveBannersSequence, "SAVE_BANNERS_SEQUENCE", "save", HXSequenceType::banner);
    load(bannerSequences["DEFAULT"], "BANNER_SEQUENCE", "default", HXSequenceType::banner);
    load(moreGamesSequence, "MORE_GAMES_SEQUENCE", "default", HXSequenceType::more_games);

    for (const auto& [key, value] : config)
        for (const Kind& kind : kinds)
            if (const auto name = TryParseSequenceName(key, localization, config);
                name && name->starts_with(kind.prefix) && name->size() > kind.prefix.size())
            {
                const std::string variant = name->substr(kind.prefix.size());
                Table& table = this->*kind.table;
                TXLogger::Info(kind.name + (" Sequence " + variant) + "=" + value);
                // A full table takes no new names but still reloads those it has.
                if (table.size() < mostVariants || table.contains(variant))
                    table[variant].LoadAdSequence(value, variant, kind.type);
            }
}

AdSequenceReader& AdSequences::GetVariant(const std::string& name)
{
    // "STANDARD" means adSequence even if the configuration has a variant with that name.
    const auto found = name == "STANDARD" ? adSequences.end() : adSequences.find(name);
    const bool isKnown = found != adSequences.end();
    TXLogger::Info(isKnown              ? "Using " + name + " sequnece"
                   : name == "STANDARD" ? "Using standard sequnece"
                                        : "There is no sequence on server with this name " + name +
                                              ", please check xml with configuration application will use standard sequence");
    // The caller gets the reader itself, so taking an ad from it advances the queue for everyone.
    return isKnown ? found->second : adSequence;
}
