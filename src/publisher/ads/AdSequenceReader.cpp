/*
 * Expands a sequence text into a queue of ad entries and hands them out in turn. Loading replaces
 * the queue and the shared info, so entries that a caller still holds from before go on counting
 * for the old one. GetNextAd turns the queue, while PeekNextAd leaves it as it is.
 */
#include "AdSequenceReader.h"

#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <limits>

namespace
{
struct Piece
{
    int count = 0; ///< 0: not a valid entry
    std::string text;
};

/// "TJ*2" is one entry, "3-TJ*2" is three. Any other use of a hyphen is invalid.
Piece Read(std::string_view piece)
{
    const std::vector<std::string_view> parts = engine::Split(piece, '-');
    if (parts.size() == 1)
        return {piece.empty() ? 0 : 1, std::string(piece)};
    // An unreadable count becomes 0, which adds no entries.
    return parts.size() == 2 ? Piece{engine::ParseInt(parts[0]).value_or(0), std::string(parts[1])} : Piece{};
}
}

void AdSequenceReader::LoadAdSequence(const std::string& sequence, const std::string& variant, HXSequenceType type)
{
    adQueue.clear();
    info = std::make_shared<AdSequenceInfo>(AdSequenceInfo{variant});
    sequenceType = type;
    int room = longest;
    bool isLeading = true; // forced entries are kept only at the start of a sequence
    for (const std::string_view text : engine::Split(sequence, ';'))
    {
        const Piece piece = Read(text);
        // The limit spans the whole sequence: "600-AA;600-TJ" gives 600 entries of AA and 400 of
        // TJ.
        for (int i = 0; i < piece.count && room > 0; ++i, --room)
        {
            const Entry ad = NewAd(piece.text);
            // Once an entry isn't forced, later forced ones are dropped: "AA#0;FAN;TJ#0" keeps AA
            // and FAN.
            isLeading = isLeading && ad->Priority() == 0;
            if (isLeading || ad->Priority() != 0)
                adQueue.push_back(ad);
        }
    }
    TXSDK::Utils::TXLogger::Info("Sequence " + sequence + " is splitted to " + engine::ToText(Count()) + " parts");
}

AdSequenceReader::Entry AdSequenceReader::GetNextAd()
{
    if (adQueue.empty())
        return std::make_shared<Ad>("");
    for (int tries = 0; tries <= Count(); ++tries)
    {
        const Entry ad = adQueue.front();
        // The entry goes to the back before its limit is tested, so a skipped one also loses its
        // turn.
        std::ranges::rotate(adQueue, adQueue.begin() + 1);
        if (!ad->LimitReached())
            return ad;
    }
    return std::make_shared<Ad>("Empty");
}

// Doesn't test the daily limit, so GetNextAd may return a different entry.
AdSequenceReader::Entry AdSequenceReader::PeekNextAd() const { return adQueue.empty() ? std::make_shared<Ad>("") : adQueue.front(); }

void AdSequenceReader::SortByPriorities()
{
    std::erase_if(adQueue, [](const Entry& ad) { return ad->WasForced(); });
    std::ranges::stable_sort(adQueue, {}, [](const Entry& ad) {
        // Unranked entries get the largest key and so come last, in their present order. Forced
        // ones are ordered by id, which undoes any rotation. Priorities -1, 2, 0 become 0, 2, -1.
        const int priority = ad->Priority();
        return std::pair(priority < 0 ? std::numeric_limits<int>::max() : priority, priority == 0 ? ad->Id() : 0);
    });
}

std::string AdSequenceReader::ToText() const
{
    std::string text;
    for (const Entry& ad : adQueue)
        text += (text.empty() ? "" : ";") + ad->Name;
    return text;
}
