/*
 * Turns the server's JSON text into campaigns, radio tracks, playable ads and parameter overrides,
 * all from within the constructor. Read handles the document, ReadCampaign and ReadApplication a
 * campaign and its games, ReadCreative and ReadExtras their pictures and videos. Games and
 * creatives are arrays whose fields are known by position. Errors travel as exceptions: one inside
 * a campaign's list of games is caught there, while others end the reading and land in the error
 * field, with everything read before them kept.
 */
#include "HXCrossPromoConfig.h"

#include "CreativeLayout.h"
#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <stdexcept>

using engine::Json;
using engine::JsonMember;
using TXSDK::Utils::TXLogger;
using enum HXCrossPromoCreativeType;

// The Need… functions throw if there is no suitable value, which ends the campaign or the document.
namespace
{
[[noreturn]] void Fail(const std::string& what) { throw std::runtime_error(what); }

std::string NeedText(const Json& value)
{
    const std::optional<std::string> text = value.ScalarText();
    return text ? *text : (Fail(std::string("a text was expected, not ") + value.KindName()), std::string());
}

float NeedNumber(const Json& value)
{
    const std::optional<float> number = engine::ParseFloat(NeedText(value));
    return number ? *number : (Fail("a number was expected"), 0.0f);
}

// Clamped before the conversion, so that a huge number can't overflow the int: 5000 gives 3600, -3
// gives 0 and 12.9 gives 12.
int NeedSeconds(const Json& value) { return int(std::clamp(NeedNumber(value), 0.0f, 3600.0f)); }

const Json::Items& NeedArray(const Json& value)
{
    if (!value.IsArray())
        Fail(std::string("an array was expected, not ") + value.KindName());
    return value.AllItems();
}

const Json::Members& NeedObject(const Json& value)
{
    if (!value.IsObject())
        Fail(std::string("an object was expected, not ") + value.KindName());
    return value.AllMembers();
}

// The default stands in for a text that is no integer; a value without a text still throws.
int NumberOr(const Json& value, int otherwise) { return engine::ParseInt(NeedText(value)).value_or(otherwise); }

// Only a missing value gives none; one that is there but has no text throws.
std::optional<std::string> OptionalText(const Json& value) { return value.IsMissing() ? std::nullopt : std::optional(NeedText(value)); }

HXCrossPromoMusicData ReadTrack(const Json& track)
{
    NeedObject(track);
    for (const char* key : {"title", "artist", "trackUrl", "album", "additionalLinks", "bannerUrl"})
        if (track[key].IsMissing())
            Fail(std::string("a track has no ") + key);
    HXCrossPromoMusicData music{.title = track["title"].Text(),
                                .artist = track["artist"].Text(),
                                .album = track["album"].Text(),
                                .bannerUrl = track["bannerUrl"].Text()};
    // songUrl stays unset if trackUrl isn't a text. Read drops only tracks whose address is an
    // empty text, so such a track is kept.
    if (track["trackUrl"].IsText())
        music.songUrl = track["trackUrl"].Text();
    for (const JsonMember& link : NeedObject(track["additionalLinks"]))
        if (link.value.IsText() || link.value.IsNull())
            music.additionalLinks[link.key] = link.value.Text();
        else
            Fail("a track's link is no text");
    return music;
}

/// Only a segment's last list counts, whatever its name.
const Json::Items& LastList(const Json& segment)
{
    // The result refers to this object or into the segment, so this one has to be static and the
    // segment has to outlive the result.
    static const Json none;
    const Json* last = &none;
    if (!segment.IsNull())
        for (const JsonMember& member : NeedObject(segment))
        {
            // Lists that a later one replaces are checked as well: {"a": [x], "b": [y]} gives [y],
            // but a number under "a" throws.
            if (!member.value.IsNull())
                NeedArray(member.value);
            last = &member.value;
        }
    return last->AllItems();
}

HXCrossPromoCreative ReadVideo(const Json& video, HXCrossPromoCreativeType type)
{
    // A video without a chance gets 0, not the 1 that the struct starts with. A chance of 25
    // becomes 0.25.
    HXCrossPromoCreative read{.Type = type, .PercentageChance = 0};
    for (const JsonMember& member : NeedObject(video))
        if (member.key == "chance")
            read.PercentageChance = NeedNumber(member.value) / 100;
        else if (member.key == "videoURL")
            read.Link = NeedText(member.value);
        else if (member.key == "videoDuration")
            read.videoDuration = NeedSeconds(member.value);
        else if (member.key == "videoExitTime")
            read.videoExitTime = NeedSeconds(member.value);
        else if (member.key == "loop")
            read.loop = NeedText(member.value);
    return read;
}

std::vector<HXCrossPromoPlayableData> ReadPlayables(const Json& segment)
{
    std::vector<HXCrossPromoPlayableData> playables;
    for (const Json& item : LastList(segment))
    {
        NeedObject(item);
        // Unlike a video's, this chance stays in per cent, as PickPlayable compares the sum with a
        // draw of up to 100.
        playables.push_back({.chance = item["chance"].IsMissing() ? 0 : NeedNumber(item["chance"]),
                             .playableURL = OptionalText(item["playableURL"]).value_or("")});
    }
    return playables;
}

/// Keywords are separated by commas: "2, car".
std::set<std::string> ReadKeywords(const std::string& text)
{
    std::set<std::string> keywords;
    for (const std::string_view word : engine::Split(text, ','))
        if (!word.empty())
            keywords.emplace(engine::Trim(word));
    return keywords;
}
}

std::string PickPlayable(const std::vector<HXCrossPromoPlayableData>& playables, float draw)
{
    // With chances of 30 and 50, a draw of 60 is above the first sum, 30, and stops at the second,
    // 80; a draw of 90 is above both and gives the empty text. A draw equal to a sum belongs to
    // that entry.
    float sum = 0;
    for (const HXCrossPromoPlayableData& playable : playables)
        if (draw <= (sum += playable.chance))
            return playable.playableURL;
    return {};
}

HXCrossPromoConfig::HXCrossPromoConfig(const std::string& text, engine::Vector2 screen) : screen(screen)
{
    try
    {
        Read(Json::Parse(text));
    }
    catch (const std::exception& failure)
    {
        error = failure.what();
    }
}

void HXCrossPromoConfig::Read(const Json& document)
{
    NeedObject(document);
    // The two prefixes must be read before the campaigns, since ReadCreative and ReadApplication
    // put them in front of the addresses.
    domain = OptionalText(document["domain"]).value_or("");
    tracker = OptionalText(document["tracker"]).value_or("");
    cross = OptionalText(document["cross"]);
    interstitialKeywordsSequence = OptionalText(document["interstitialKeywordsSequence"]);
    videoKeywordsSequence = OptionalText(document["videoKeywordsSequence"]);
    bannerKeywordsSequence = OptionalText(document["bannerKeywordsSequence"]);
    if (!document["radioTracks"].IsMissing())
        for (const Json& track : NeedArray(document["radioTracks"]))
            if (HXCrossPromoMusicData music = ReadTrack(track); music.songUrl != "")
                radioTracks.push_back(std::move(music));
    if (!document["campaigns"].IsMissing())
        for (const Json& campaign : NeedArray(document["campaigns"]))
            ReadCampaign(campaign);
    // This comes last, so an exception in the tracks or the campaigns leaves the overrides empty.
    // Values that aren't scalar are passed over without an error.
    for (const JsonMember& member : document["configOverride"].AllMembers())
        if (const std::optional<std::string> value = member.value.ScalarText())
            configOverride[member.key] = *value;
}

void HXCrossPromoConfig::ReadCampaign(const Json& campaign)
{
    // These checks stand outside the try block, so a campaign without a name or applications ends
    // the whole document, not just itself.
    NeedObject(campaign);
    const std::string name = NeedText(campaign["name"]);
    if (campaign["applications"].IsMissing())
        Fail("a campaign has no applications");
    // The first campaign with a name wins; a later one of the same name is ignored, not merged.
    const auto [place, isNew] = campaigns.try_emplace(name);
    if (!isNew)
        return;
    place->second.name = name;
    try
    {
        const Json::Items& applications = NeedArray(campaign["applications"]);
        TXLogger::Info("applicationsConfig.Count=" + engine::ToText(applications.size()));
        // ReadApplication uses fields 0 to 5 without asking for the size, so shorter entries are
        // skipped here. An entry that is no array throws and ends the list.
        for (const Json& application : applications)
            if (NeedArray(application).size() >= 6)
                if (HXCrossPromoCampaign::App app = ReadApplication(application))
                    place->second.AddApplication(std::move(app));
    }
    catch (const std::exception& failure) // the games before the damaged one stay
    {
        TXLogger::Info(std::string("Exception while parsing campaign: ") + failure.what());
    }
}

HXCrossPromoCampaign::App HXCrossPromoConfig::ReadApplication(const Json& fields)
{
    const HXCrossPromoCampaign::App app = std::make_shared<HXCrossPromoApplication>();
    app->appId = NeedText(fields[0]);
    const Json::Items& creatives = NeedArray(fields[1]);
    for (std::size_t i = 0; i < creatives.size(); ++i)
        if (std::optional<HXCrossPromoCreative> creative = ReadCreative(creatives[i]))
        {
            // Numbered by place in the configuration, so dropped creatives leave gaps: if the
            // second of three is dropped, the Ids are 1 and 3.
            creative->Id = engine::ToText(i + 1);
            app->creatives.push_back(std::move(*creative));
        }
    // A number other than 0 leaves the game out. Its creatives have been read by then, so a
    // damaged one ends the campaign even for such a game.
    if (NumberOr(fields[2], 0) != 0)
        return nullptr;
    app->priority = NumberOr(fields[3], 0);
    // A date that can't be parsed becomes the present time, so it doesn't hold the game back.
    app->startTime = engine::DateTime::Parse(NeedText(fields[4])).value_or(engine::DateTime::Now());
    // -90 means once in 90 seconds. The limit keeps the negation from overflowing for the smallest
    // int. 0 and numbers above 3 leave the default, everytime.
    if (const int frequency = NumberOr(fields[5], 1); frequency < 0)
    {
        app->frequency = HXCrossPromoFrequention::once_per_specified_time;
        app->specifiedFrequenctionTime = -std::max(frequency, -1'000'000'000);
    }
    else if (frequency >= 1 && frequency <= 3)
        app->frequency = HXCrossPromoFrequention(frequency);
    if (fields.Size() > 6)
        app->trackingLink = tracker + NeedText(fields[6]);
    app->link = fields[7].ScalarText().value_or("");
    // An empty text gives an empty set, and such a game matches no keyword, whereas a game without
    // this field matches all.
    if (const std::optional<std::string> keywords = fields[8].ScalarText())
        app->keywords = ReadKeywords(*keywords);
    if (fields.Size() > 9)
        ReadExtras(fields[9], *app);
    return app;
}

void HXCrossPromoConfig::ReadExtras(const Json& extras, HXCrossPromoApplication& app)
{
    // Videos join the game's own creatives, but playables belong to the whole configuration: a
    // later game that has them replaces the earlier list.
    for (const JsonMember& extra : NeedObject(extras))
        if (extra.key == "videoAds" || extra.key == "interstitialVideoAds")
            for (const Json& item : LastList(extra.value))
                app.creatives.push_back(ReadVideo(item, extra.key == "videoAds" ? video : interstitialVideo));
        else if (extra.key == "playableAds_inter")
            playableAds_inter = ReadPlayables(extra.value);
        else if (extra.key == "playableAds_video")
            playableAds_video = ReadPlayables(extra.value);
}

/// None if the type is unknown, or if no size of the picture suits the screen.
std::optional<HXCrossPromoCreative> HXCrossPromoConfig::ReadCreative(const Json& fields) const
{
    if (NeedArray(fields).size() < 3)
        Fail("a creative is too short");
    HXCrossPromoCreative creative{.PercentageChance = engine::ParseFloat(NeedText(fields[0])).value_or(100) / 100};
    const int kind = NumberOr(fields[2], -1);
    // Videos, types 5 and 6, are refused here, as they come through ReadExtras. An unreadable type
    // has become -1 and is refused too.
    if (kind < int(fullscreen) || kind > int(screen_ad))
        return std::nullopt;
    creative.Type = HXCrossPromoCreativeType(kind);
    if (creative.Type == screen_ad)
    {
        NeedNumber(fields[3]); // the position is checked but not used: the alignment decides
        NeedNumber(fields[4]);
        creative.ScreenAdHeight = NeedNumber(fields[5]) / 100;
        creative.Aligment = HXCrossPromoCreativeAligment(int(NeedNumber(fields[6])));
    }
    // Each picture adds one variant, in the same order, because the chosen index is applied to
    // fields[1] again below. Sizes that the type doesn't need are set to 0 and not checked.
    std::vector<CreativeVariant> variants;
    for (const Json& picture : NeedArray(fields[1]))
    {
        const bool hasHeight = creative.Type == fullscreen || creative.Type == screen_ad;
        variants.push_back({.ratio = creative.Type == screen_ad ? 0 : NeedNumber(picture[0]),
                            .width = NeedNumber(picture[1]),
                            .height = hasHeight ? NeedNumber(picture[2]) : 0});
    }
    const std::optional<std::size_t> chosen = ChooseVariant(creative.Type, variants, screen, creative.ScreenAdHeight);
    if (!chosen)
        return std::nullopt;
    creative.Link = domain + NeedText(fields[1][*chosen][3]);
    return creative;
}
