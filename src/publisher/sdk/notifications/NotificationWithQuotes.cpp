#include "NotificationWithQuotes.h"

#include "engine/data/Text.h"
#include "engine/object/World.h"

#include <algorithm>

namespace
{
const engine::Registered<NotificationWithQuotes, LocalNotifications> registered;
}

engine::Handle<NotificationWithQuotes> NotificationWithQuotes::Instance()
{
    engine::World& world = engine::World::Current();
    if (const engine::Handle<NotificationWithQuotes> found = world.Find<NotificationWithQuotes>())
        return found;
    const engine::Handle<NotificationWithQuotes> made = world.New<NotificationWithQuotes>("NotificationWithQuotes", world.Find("Hubrex"));
    made->Object().SurviveSceneLoads();
    return made;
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
    for (const std::string_view name : engine::Split(text, ';'))
        if (const std::optional<int> day = TryStringToDayOfWeek(name))
            days.push_back(*day);
    return days;
}

std::optional<int> NotificationWithQuotes::TryStringToDayOfWeek(std::string_view day)
{
    static constexpr std::string_view names[] = {"sun", "mon", "tue", "wed", "thu", "fri", "sat"};
    const auto found = std::ranges::find(names, day);
    return found == std::end(names) ? std::nullopt : std::optional(int(found - names));
}
