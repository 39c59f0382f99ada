/*
 * Holds the remarks on a finished run as rows of interchangeable texts and picks the row for a
 * score. For the total, points give a first row, the stars then limit it, and GetText in the
 * header draws a random text from that row.
 */
#include "Comments.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<TimeComments> timeComments;
const engine::Registered<TotalComments> totalComments;
}

const std::vector<ConditionalText::TextSet>& TimeComments::Texts() const
{
    static const std::vector<TextSet> comments{
        {"Superspeedy!", "You racer!", "You smoked it!", "Top time!"},
        {"Fast driving!", "Have a star!", "Professional!", "Always in time!"},
        {"Speed up!", "Slowcoach!", "Leisurely!", "Go faster!"},
        {"Too slow!", "Out of time!", "It's the button\non the right!", "Tea break?"},
    };
    return comments;
}

const std::vector<ConditionalText::TextSet>& TotalComments::Texts() const
{
    // Rows run from best to worst. GetText indexes them unchecked, so there must be a row for each
    // result of ConditionSelector, 0 to 6.
    static const std::vector<TextSet> comments{
        {"Record breaker!"},
        {"Perfect driving!", "Professional!", "That was epic!", "That's how to do it!"},
        {"Awesome job!", "Class driving!", "Pedal to the Metal!", "Superb!"},
        {"Not too bad!", "Nice driving!", "Skilful!", "Good performance!"},
        {"Improving... slowly!", "Nice going Grandma!", "Just... OK", "Good score!"},
        {"You can do better!", "That was close!", "Concentrate!", "Unlucky!"},
        {"More practice?", "Epic Fail!", "Try again", "We said \"go\""},
    };
    return comments;
}

int TotalComments::ConditionSelector(float points, int stars)
{
    // Each full 1000 points moves up one row: 4500 points give row 2, which becomes row 5 without
    // a star and row 1 with three.
    const int row = 6 - std::clamp(int(points / 1000), 0, 6);
    switch (stars) // comfort missions give fewer points than a quick drive, but as many stars
    {
    case 0: return std::max(row, 5);
    case 3: return std::min(row, 1);
    default: return std::min(row, 4); // no scolding for a player who has just been thanked
    }
}
}
