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

/// The order in which providers are asked, "AA#0;2-FAN;TJ*3": a queue that goes round. Entries are shared, so a show that
/// is noted on one counts here.
class AdSequenceReader
{
public:
    using Entry = std::shared_ptr<Ad>;

    /// Whatever its repeat counts say.
    static constexpr int longest = 1000;

    AdSequenceReader() = default;
    AdSequenceReader(const std::string& sequence, const std::string& variant, HXSequenceType type)
    {
        LoadAdSequence(sequence, variant, type);
    }
    void LoadAdSequence(const std::string& sequence, const std::string& variant, HXSequenceType type);

    /// Passes over entries at their day's limit. Never null: without any left it is one without a provider.
    Entry GetNextAd();
    Entry PeekNextAd() const;
    /// The next one that the test takes, of at most Count() + 2. Null when it takes none.
    template <class Test>
    Entry GetNextThat(Test test)
    {
        for (int left = Count() + 2; left > 0; --left)
            if (const Entry ad = GetNextAd(); test(ad))
                return ad;
        return {};
    }
    /// To the front: those that must be shown once, then the ranked ones.
    void SortByPriorities();

    int Count() const { return int(adQueue.size()); }
    const Entry& Item(int i) const { return adQueue[std::size_t(i)]; }
    const std::string& Variant() const { return info->Variant; }
    HXSequenceType SequenceType() const { return sequenceType; }
    int ImpressionCounter() const { return info->ImpressionCounter; }
    /// An entry that isn't in the queue but counts for this sequence.
    Entry NewAd(const std::string& text) const { return std::make_shared<Ad>(text, info); }
    /// The tags, "AA;FAN;FAN;TJ".
    std::string ToText() const;

private:
    std::deque<Entry> adQueue;
    std::shared_ptr<AdSequenceInfo> info = std::make_shared<AdSequenceInfo>();
    HXSequenceType sequenceType = HXSequenceType::interstitial;
};
