#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

/// State shared by all entries of one ad sequence.
struct AdSequenceInfo
{
    std::string Variant; ///< name of the sequence: "default", "GAME_START"
    int ImpressionCounter = 0;
};

/// An entry of an ad sequence, "TJ*2@home%50": which provider to ask, and how.
class Ad
{
public:
    /// Each of these ends an entry's name or the value before it.
    static constexpr const char* separatos = "!@#$%^&*|?+=";

    explicit Ad(const std::string& text, std::shared_ptr<AdSequenceInfo> sequence = {});

    std::string Name; ///< the provider's tag
    std::string Location;
    std::string Params;                   ///< from the first separator on
    std::vector<std::string> Alternative; ///< tags of other providers
    bool AlwaysMoreGames = false;
    bool Forever = false; ///< "*" without a number
    float Percentage = 0; ///< 0 to 1

    /// "unrecognized" for an entry that belongs to no sequence.
    std::string Variant() const { return sequence ? sequence->Variant : "unrecognized"; }
    int Id() const { return id; }

    /// 0: forced, comes first until it has been shown once. 1, 2, … follow; a negative value means unranked.
    int Priority() const { return priority; }
    /// Only turns a forced entry (0) into an ordinary one (-1).
    void SetPriority(int value);
    bool WasForced() const { return priority == shownOnce; }

    bool IsActive() const { return !Name.empty(); }
    /// Whether the entry has used up its daily limit.
    bool LimitReached();
    void AdShowed();

private:
    static constexpr int shownOnce = -2;

    std::string Value(char sign) const;
    bool IsSameDay() const;

    std::shared_ptr<AdSequenceInfo> sequence;
    int id;
    int priority = -1;
    int dayLimit = -1; ///< -1: no limit
    int counter = 0;   ///< times shown today
};

/// Hands out entry ids and records which providers the sequences name: only these are worth starting.
struct AdPull
{
    int IdPull = 0;
    std::set<std::string> usedTags;
};
