#pragma once

#include "Ad.h"

#include <deque>

enum class HXSequenceType
{
    interstitial,
    video,
    banner,
    more_games,
};

/// Cyclic queue of ad entries, read from a text like "AA#0;2-FAN;TJ*3". Entries are shared with the caller, so Ad::AdShowed counts here
/// too.
class AdSequenceReader
{
public:
    using Entry = std::shared_ptr<Ad>;

    /// Length limit of a queue, whatever the repeat counts say.
    static constexpr int longest = 1000;

    AdSequenceReader() = default;
    AdSequenceReader(const std::string& sequence, const std::string& variant, HXSequenceType type)
    {
        LoadAdSequence(sequence, variant, type);
    }
    void LoadAdSequence(const std::string& sequence, const std::string& variant, HXSequenceType type);

    /// Skips entries that have used up their daily limit. Never null: if none is left, the result is an entry that shows nothing.
    Entry GetNextAd();
    Entry PeekNextAd() const;
    /// The next entry that passes the test, out of at most Count() + 2. Null if none does.
    template <class Test>
    Entry GetNextThat(Test test)
    {
        for (int left = Count() + 2; left > 0; --left)
            if (const Entry ad = GetNextAd(); test(ad))
                return ad;
        return {};
    }
    /// Moves forced entries to the front, followed by ranked ones, and drops forced ones that have been shown.
    void SortByPriorities();

    int Count() const { return int(adQueue.size()); }
    const Entry& Item(int i) const { return adQueue[std::size_t(i)]; }
    const std::string& Variant() const { return info->Variant; }
    HXSequenceType SequenceType() const { return sequenceType; }
    int ImpressionCounter() const { return info->ImpressionCounter; }
    /// Creates an entry that isn't in the queue but whose shows count for this sequence.
    Entry NewAd(const std::string& text) const { return std::make_shared<Ad>(text, info); }
    /// The tags, "AA;FAN;FAN;TJ".
    std::string ToText() const;

private:
    std::deque<Entry> adQueue;
    std::shared_ptr<AdSequenceInfo> info = std::make_shared<AdSequenceInfo>();
    HXSequenceType sequenceType = HXSequenceType::interstitial;
};
