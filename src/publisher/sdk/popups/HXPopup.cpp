/*
 * Shows a question with two buttons in a box at the middle of the screen. Initialize computes the
 * rectangles once from the screen size, so it must run before the popup is shown. StartHXPopup
 * stores the texts and raises DisableAllTouchesEvent; OnGui then draws until a click ends the
 * popup.
 */
#include "HXPopup.h"

#include "base/util/TXLogger.h"
#include "engine/render/Screen.h"
#include "publisher/sdk/platform/DialogParts.h"

namespace
{
const engine::Registered<HXPopup> registered;
}

HXPopup::Layout HXPopup::Layout::For(int screenWidth, int screenHeight)
{
    // Both sides must exceed 1000 for the big box. On 1080 by 1920 it is 600 by 300 at (240, 810)
    // with a margin of 6; the buttons span 246 to 537 and 543 to 834.
    const bool isBig = screenWidth > 1000 && screenHeight > 1000;
    const float width = isBig ? 600 : 300, height = isBig ? 300 : 150, margin = 0.01f * width;
    const float middle = float(screenWidth / 2);
    const engine::Rect box{middle - width / 2, float(screenHeight / 2) - height / 2, width, height};
    const float buttonTop = box.y + 0.7f * height - margin, buttonWidth = 0.5f * width - 1.5f * margin;
    return {.box = box,
            .label = {box.x + margin, box.y + 0.2f * height, width - margin, buttonTop - box.y - 0.2f * height - 2 * margin},
            .buttonRects = {{{box.x + margin, buttonTop, buttonWidth, 0.3f * height},
                             {middle + 0.5f * margin, buttonTop, buttonWidth, 0.3f * height}}}};
}

void HXPopup::Initialize(engine::Handle<engine::SceneObject> parent)
{
    if (parent)
        Object().SetParent(parent);
    TXSDK::Utils::TXLogger::Info("ACHTUNG PrepareHXPopupParameters");
    TXSDK::Utils::TXLogger::Info("ACHTUNG PreparePopupRects");
    layout = Layout::For(engine::Screen::Current().width, engine::Screen::Current().height);
}

void HXPopup::ShowHXPopup(const std::string& newTitle, const std::string& newMessage, const std::vector<std::string>& newButtons)
{
    StartHXPopup(newTitle, newMessage, newButtons);
}

void HXPopup::StartHXPopup(const std::string& newTitle, const std::string& newMessage, const std::vector<std::string>& newButtons)
{
    title = newTitle;
    message = newMessage;
    buttons = newButtons;
    // Pads missing labels with empty ones and drops extras, so OnGui can index buttons by
    // buttonRects.
    buttons.resize(layout.buttonRects.size());
    useHXPopup = true;
    DisableAllTouchesEvent.Raise();
}

void HXPopup::OnGui()
{
    if (!useHXPopup)
        return;
    // Text sizes follow the box's share of the screen height: 300 of 1920 gives about 0.156.
    const float letters = layout.box.height / float(engine::Screen::Current().height);
    DialogParts::Panel(layout.box);
    DialogParts::Title({layout.box.x, layout.box.y, layout.box.width, 0.2f * layout.box.height}, title, 0.15f * letters);
    DialogParts::Message(layout.label, message, 0.11f * letters);
    for (std::size_t i = 0; i < layout.buttonRects.size(); ++i)
        if (DialogParts::Button(layout.buttonRects[i], buttons[i], i == 0, 0.13f * letters))
        {
            // Hiding comes first and touches return before the click is reported; otherwise this
            // code would undo the state of a popup opened by a listener.
            useHXPopup = false;
            EnableAllTouchesEvent.Raise();
            return ClickButtonEvent.Raise(std::string(buttons[i])); // a listener may open the next popup
        }
}
