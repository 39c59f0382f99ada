/*
 * Scrolls the text sprites below the object by moving their common parent, and sets each line's
 * alpha from its place in the visible area. Opening the window "Credits" starts the roll from the
 * bottom, and OnUpdate then moves the parent and refreshes the alphas. The roll ends when the last
 * line reaches the top, or when a window that began to close during the roll has closed. OnStart
 * has to collect and sort the lines before the first colour update, which walks them.
 */
#include "Credits.h"

#include "MenuManager.h"
#include "MenuWindow.h"
#include "engine/data/Log.h"
#include "engine/sprite/TextSprite.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Credits> registered;
}

void Credits::Describe(Fields<Credits>& fields)
{
    fields.Add<&Credits::parent, &Credits::hidingDistance, &Credits::visibleArea, &Credits::creditsSpeed>();
}

void Credits::OnStart()
{
    MenuManager& menus = MenuManager::Instance();
    On(menus.MenuOpened, [this](MenuWindow& menu) {
        if (menu.Object().Name() == "Credits")
            StartCredits();
    });
    On(menus.MenuClose, [this](MenuWindow& menu) { closing.insert(&menu); });
    On(menus.MenuClosed, &Credits::HandleMenuClosed);
    lines = FindAllBelow<TextSprite>();
    // Descending by height, so that back() is the lowest line, the one whose exit ends the roll.
    std::ranges::stable_sort(lines, std::greater(), [](const auto& line) { return line->Position().y; });
    ResetPosition();
    UpdateCreditsColor();
}

void Credits::StartCredits()
{
    Log().Info("STARTING CREDITS ROLL");
    // Forgets closings begun before this roll, so their end can't stop it.
    closing.clear();
    ResetPosition();
    isPlaying = true;
}

void Credits::HandleMenuClosed(MenuWindow& menu)
{
    // Erase returns 0 for a window whose closing began before the roll; its end is ignored.
    if (closing.erase(&menu) == 0)
        return;
    StopCredits();
    ResetPosition();
    UpdateCreditsColor();
}

/// Moves the first line below the visible area.
void Credits::ResetPosition()
{
    if (parent)
        parent->SetLocalPosition({0, -visibleArea.y / 2, parent->LocalPosition().z});
}

void Credits::OnUpdate()
{
    if (!isPlaying)
        return;
    if (parent)
        parent->SetLocalPosition(parent->LocalPosition() + Vector3::Up() * creditsSpeed * GameTime().Delta());
    UpdateCreditsColor();
}

float Credits::AlphaAt(float lowerEdge, float upperEdge, float height, float band)
{
    // With height 10 and band 2, a line from 1 to 2 gets 1 / 2 = 0.5, and one from 8.5 to 9.5 gets
    // (10 - 9.5) / 2 = 0.25. A line that sticks out at either end gets 0.
    if (upperEdge > height || lowerEdge <= 0)
        return 0;
    const float fromEnd = upperEdge > height - band ? height - upperEdge : lowerEdge;
    return band > 0 ? std::min(fromEnd / band, 1.0f) : 1;
}

void Credits::UpdateCreditsColor()
{
    const float bottom = Position().y - visibleArea.y / 2;
    for (const Handle<TextSprite>& line : lines)
    {
        if (!line)
            continue;
        const float middle = line->Position().y - bottom, half = line->WorldBounds().extents.y;
        const float alpha = AlphaAt(middle - half, middle + half, visibleArea.y, hidingDistance);
        if (line->Color().a != alpha || line->BottomColor().a != alpha)
        {
            // Read before SetColor, so the bottom keeps its own colour whatever that call does to
            // it.
            const Color below = line->BottomColor();
            line->SetColor(line->Color().WithAlpha(alpha));
            line->SetBottomColor(below.WithAlpha(alpha));
        }
        if (line == lines.back() && middle + half > visibleArea.y)
            isPlaying = false;
    }
}
}
