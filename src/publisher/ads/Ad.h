#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

/// What the entries of one ad sequence have in common.
struct AdSequenceInfo
{
    std::string Variant; ///< on whose behalf it is asked: "default", "GAME_START"
    int ImpressionCounter = 0;
};

/// An entry of an ad sequence, "TJ*2@home%50": which provider to ask, and how.
class Ad
{
public:
    /// What an entry can't hold, since it ends its name or a value.
    static constexpr const char* separatos = "!@#$%^&*|?+=";

    explicit Ad(const std::string& text, std::shared_ptr<AdSequenceInfo> sequence = {});

    std::string Name; ///< the provider's tag
    std::string Location;
    std::string Params;                   ///< from the first separator on
    std::vector<std::string> Alternative; ///< other tags
    bool AlwaysMoreGames = false;
    bool Forever = false; ///< "*" without a number
    float Percentage = 0; ///< 0 to 1

    /// "unrecognized" for one that belongs to no sequence.
    std::string Variant() const { return sequence ? sequence->Variant : "unrecognized"; }
    int Id() const { return id; }

    /// 0 comes first until it was shown once, then 1, 2, … ; below 0 there is none.
    int Priority() const { return priority; }
    /// A forced entry (0) may become an ordinary one (-1), nothing else.
    void SetPriority(int value);
    bool WasForced() const { return priority == shownOnce; }

    bool IsActive() const { return !Name.empty(); }
    /// It was shown as often as one day allows.
    bool LimitReached();
    void AdShowed();

private:
    static constexpr int shownOnce = -2;

    std::string Value(char sign) const;
    bool IsSameDay() const;

    std::shared_ptr<AdSequenceInfo> sequence;
    int id;
    int priority = -1;
    int dayLimit = -1; ///< none
    int counter = 0;   ///< shows of this day
};

/// Numbers the entries and remembers which providers any sequence has named: only these are worth starting.
struct AdPull
{
    int IdPull = 0;
    std::set<std::string> usedTags;
};
