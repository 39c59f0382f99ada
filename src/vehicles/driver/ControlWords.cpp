/*
 * Fits hint texts to the player's controls and view.
 */
#include "ControlWords.h"

#include "InputManager.h"
#include "PlayerInput.h"
#include "engine/data/Text.h"

namespace Trevalo
{
ControlsInUse CurrentControls()
{
    const ControlsInUse other = InputManager::ActiveDevice() ? ControlsInUse::Keys : ControlsInUse::Screen;
    return InputManager::ShowsPad() ? ControlsInUse::Pad : other;
}

// Counts the bars inside a bracket and keeps the part whose number equals the enum's value: for
// Pad, which is 1, "Hold [Space|B|the handbrake]" becomes "Hold B". Angle brackets are dropped.
std::string InWordsFor(ControlsInUse controls, const std::string& text)
{
    std::string words;
    int choice = -1; // outside of a bracket
    for (const char letter : text)
        if (letter == '[')
            choice = 0;
        else if (letter == ']')
            choice = -1;
        else if (letter == '|' && choice >= 0)
            ++choice;
        else if ((choice < 0 || choice == int(controls)) && letter != '<' && letter != '>')
            words += letter;
    return words;
}

std::string AsSeen(const std::string& text)
{
    if (!PlayerInput::Instance().ReverseSteering())
        return text;
    // The empty pair marks the old lefts, which the second step would otherwise mix with the new
    // ones.
    return engine::ReplaceAll(engine::ReplaceAll(engine::ReplaceAll(text, "<left>", "<>"), "<right>", "<left>"), "<>", "<right>");
}

// AsSeen goes first, as it needs the angle brackets that InWordsFor drops.
std::string InWordsForControls(const std::string& text) { return InWordsFor(CurrentControls(), AsSeen(text)); }
}
