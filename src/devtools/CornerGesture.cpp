#include "CornerGesture.h"

#include "base/util/TXLogger.h"
#include "engine/data/Text.h"
#include "engine/object/EnumNames.h"

#include <algorithm>
#include <utility>

namespace TXSDK::Testing
{
namespace
{
constexpr const char* tags[] = {"TL", "BL", "TR", "BR"}; ///< in the order of ScreenCorner
}

static void Describe(engine::Names<ScreenCorner>& names)
{
    using enum ScreenCorner;
    names.Add<TopLeft, BottomLeft, TopRight, BottomRight, None>();
}

void CornerGesture::SetSequence(std::string_view sequence)
{
    wanted.clear();
    std::string text = engine::Upper(sequence);
    if (text.ends_with(';'))
        text.pop_back();
    const std::string before = text;
    constexpr std::pair<const char*, const char*> olderForm[] = {{"UL", "TL"}, {"DL", "BL"}, {"DR", "BR"}, {"UR", "TR"}};
    for (const auto& [old, now] : olderForm)
        text = engine::ReplaceAll(text, old, now);
    if (text != before)
        Utils::TXLogger::Warning("Sequence converted to: " + text + "; - please use new sequence form.");
    for (const std::string_view part : engine::Split(text, ';'))
        wanted.emplace_back(part);
    if (std::ranges::all_of(wanted, [](const std::string& tag) { return std::ranges::find(tags, tag) != std::end(tags); }))
        return;
    const bool hasCorner = std::ranges::any_of(std::exchange(wanted, {}), [](const std::string& part) {
        return std::ranges::any_of(tags, [&](const char* tag) { return part.ends_with(tag); });
    });
    if (!hasCorner)
        return Utils::TXLogger::Warning("Sequence is empty! You must enter a sequence!");
    Utils::TXLogger::Warning("Sequence is invalid. Not possible to unlock screen with this sequence.");
    Utils::TXLogger::Warning("In Sequence use only tags: TL;TR;BL;BR; with semicolon after each one.");
}

void CornerGesture::Reset()
{
    drawn.clear();
    lastCorner = ScreenCorner::None;
}

ScreenCorner CornerGesture::GetCorner(engine::Vector2 share, float cornerSize)
{
    const bool left = share.x <= cornerSize, right = share.x >= 1 - cornerSize;
    const bool top = share.y >= 1 - cornerSize, bottom = share.y <= cornerSize;
    return left && top       ? ScreenCorner::TopLeft
           : left && bottom  ? ScreenCorner::BottomLeft
           : right && top    ? ScreenCorner::TopRight
           : right && bottom ? ScreenCorner::BottomRight
                             : ScreenCorner::None;
}

bool CornerGesture::Track(engine::Vector2 share, float cornerSize)
{
    const ScreenCorner corner = GetCorner(share, cornerSize);
    if (corner == std::exchange(lastCorner, corner) || corner == ScreenCorner::None)
        return false;
    Utils::TXLogger::Info("AddToInputSequence: " + engine::NameOf(corner), Utils::Enums::HXLogLevel::LOW);
    if (wanted.empty())
        return false;
    if (drawn.size() == wanted.size())
        drawn.erase(drawn.begin());
    drawn.emplace_back(tags[int(corner)]);
    if (drawn != wanted)
        return false;
    Reset();
    return true;
}
}
