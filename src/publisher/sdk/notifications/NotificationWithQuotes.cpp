/*
 * Turns a description of weekdays into day numbers and hands them, with a time, to the virtual
 * Schedule of the shared instance. The overload that takes text only converts the days and calls
 * the other one, so both end in the same place. Schedule does nothing unless a subclass overrides
 * it.
 */
#include "NotificationWithQuotes.h"

#include "engine/data/Text.h"
#include "publisher/common/PartOfSdk.h"

#include <algorithm>

namespace
{
const engine::Registered<NotificationWithQuotes, LocalNotifications> registered;
}

engine::Handle<NotificationWithQuotes> NotificationWithQuotes::Instance()
{
    return PartOfSdk<NotificationWithQuotes>("NotificationWithQuotes");
}

void NotificationWithQuotes::SetLocalNotifWithDifferentText(const std::string& days, int hours, int minutes)
{
    SetLocalNotifWithDifferentText(SetDays(days), hours, minutes);
}

void NotificationWithQuotes::SetLocalNotifWithDifferentText(const std::vector<int>& days, int hours, int minutes)
{
    Instance()->Schedule(days, hours, minutes);
}

std::vector<int> NotificationWithQuotes::SetDays(const std::string& text)
{
    if (text == "mon-fri")
        return {1, 2, 3, 4, 5};
    if (text == "sat-sun")
        return {6, 0};
    if (text == "mon-sun")
        return {1, 2, 3, 4, 5, 6, 0};
    std::vector<int> days;
    // Unknown names are dropped: "mon;xyz;wed" gives 1 and 3. Repeated names stay repeated.
    for (const std::string_view name : engine::Split(text, ';'))
        if (const std::optional<int> day = TryStringToDayOfWeek(name))
            days.push_back(*day);
    return days;
}

std::optional<int> NotificationWithQuotes::TryStringToDayOfWeek(std::string_view day)
{
    // A name's position is its day number, so the order matters: "tue" is at 2. Names must match
    // in lower case.
    static constexpr std::string_view names[] = {"sun", "mon", "tue", "wed", "thu", "fri", "sat"};
    const auto found = std::ranges::find(names, day);
    return found == std::end(names) ? std::nullopt : std::optional(int(found - names));
}
