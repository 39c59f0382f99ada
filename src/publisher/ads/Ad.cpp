/*
 * Parses one entry of an ad sequence and keeps track of how often it was shown. The constructor
 * splits the text at its signs, numbers the entry and notes its provider in the world's AdPull.
 * LimitReached and AdShowed share a counter for the current day and a date stored in the
 * preferences under the entry's number.
 */
#include "Ad.h"

#include "base/util/TXLogger.h"
#include "engine/data/DateTime.h"
#include "engine/data/Number.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/Text.h"
#include "engine/object/World.h"

using engine::Preferences;
using TXSDK::Utils::TXLogger;

// "TJ*2@home%50" gives the name "TJ", the location "home", a daily limit of 2 and a percentage of
// 0.5. Params needs Name.size(), so Name must stay declared before it.
Ad::Ad(const std::string& text, std::shared_ptr<AdSequenceInfo> owner)
    : Name(text.substr(0, text.find_first_of(separatos))), Params(text.substr(Name.size())),
      sequence(engine::EqualIgnoringCase(text, "Empty") ? nullptr : std::move(owner))
{
    AdPull& pull = engine::World::Current().Get<AdPull>();
    id = pull.IdPull++;
    if (pull.usedTags.insert(Name).second)
        TXLogger::Info("USED TAG == " + Name);

    const auto has = [&](char sign) { return Params.find(sign) != std::string::npos; };
    Location = Value('@');
    AlwaysMoreGames = has('$');
    // Each "&" adds one tag: "AA&FAN&TJ" gives FAN and TJ.
    for (std::size_t at = Params.find('&'); at != std::string::npos; at = Params.find('&', at + 1))
        Alternative.push_back(Params.substr(at + 1, Params.find_first_of(separatos, at + 1) - at - 1));
    dayLimit = engine::ParseInt(Value('*')).value_or(-1);
    Forever = has('*') && !engine::ParseInt(Value('*'));
    // A value outside 0 to 100 is ignored and leaves 0.
    if (const float percent = engine::ParseFloat(Value('%')).value_or(0); percent >= 0 && percent <= 100)
        Percentage = percent / 100;
    // A "#" without a readable number means 0, a forced entry.
    if (has('#'))
        priority = engine::ParseInt(Value('#')).value_or(0);
}

/// Text between the first such sign and the next separator.
std::string Ad::Value(char sign) const
{
    const std::size_t at = Params.find(sign);
    return at == std::string::npos ? "" : Params.substr(at + 1, Params.find_first_of(separatos, at + 1) - at - 1);
}

void Ad::SetPriority(int value)
{
    if (value == -1 && priority == 0)
        priority = value;
    else
        TXLogger::Info("HX Ad class: impossible to change priority from " + engine::ToText(priority) + " to " + engine::ToText(value));
}

bool Ad::LimitReached()
{
    if (dayLimit == -1)
        return false;
    // The check also stores today's date, so only the first call on a new day gives false. Whoever
    // gets false must therefore restart the counter at once.
    if (IsSameDay())
        return counter >= dayLimit;
    counter = 0;
    return false;
}

void Ad::AdShowed()
{
    // A forced entry loses its rank with its first show, and SortByPriorities then drops it.
    if (priority == 0)
        priority = shownOnce;
    if (dayLimit != -1)
        counter = IsSameDay() ? counter + 1 : 1;
    if (sequence)
        ++sequence->ImpressionCounter;
}

/// Whether the previous call was today too; stores today's date.
bool Ad::IsSameDay() const
{
    const engine::DateTime today = engine::DateTime::Now();
    bool isSame = true;
    for (const auto& [name, pattern] : {std::pair{"_Y", "yyyy"}, {"_M", "MM"}, {"_D", "dd"}})
    {
        const std::string key = "HX_SEQ_" + engine::ToText(id) + name;
        const int value = engine::ParseInt(today.Text(pattern)).value_or(0);
        // The loop goes on after a difference so that all three parts get stored. The default of
        // -1 matches no date.
        isSame = isSame && Preferences().Int(key, -1) == value;
        Preferences().SetInt(key, value);
    }
    return isSame;
}
