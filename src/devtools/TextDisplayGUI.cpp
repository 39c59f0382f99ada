/*
 * Shows a downloaded text in a scrolling area with two buttons beside it. Show cuts the text into
 * pieces, and OnGui measures them when needed and draws those in view, so a long text doesn't have
 * to be laid out whole in each pass. The uncut text is kept for the clipboard.
 */
#include "TextDisplayGUI.h"

#include "base/util/TXLogger.h"
#include "engine/data/SystemInfo.h"
#include "engine/gui/Gui.h"
#include "engine/input/InputSource.h"
#include "engine/render/Screen.h"
#include "publisher/common/support/HXUtils.h"
#include "publisher/sdk/console/ConsoleStore.h"
#include "publisher/sdk/facade/Hubrex.h"

#include <numeric>
#include <utility>

using TXSDK::Utils::HXUtils;
using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;

namespace TXSDK::Testing
{
namespace
{
const engine::Registered<TextDisplayGUI> registered;
}

void TextDisplayGUI::Show(const std::string& title, const std::string& url, const std::string& text)
{
    TXLogger::Info("v.1.0.0 Show: " + url + ". Text length: " + std::to_string(text.size()), this);
    sourceUrl = url;
    fullText = text;
    headerValue = title + ": " + url;
    textToDisplay = CutText(text, Cut::AtLineEnds);
    // Forces Measure to run again. With the old width left in place, heights would still belong to
    // the previous text and might not match the number of pieces.
    measuredWidth = 0;
    scrollPosition = 0;
    show = true;
}

void TextDisplayGUI::Measure(float width, const engine::GuiStyle& style)
{
    // Stores the new width and compares the old one in a single step. On a screen 1000 wide the
    // pieces get 850 - 60 = 790: the first pass measures, later ones return here. A change of
    // style alone isn't noticed.
    if (std::exchange(measuredWidth, width) == width)
        return;
    heights.clear();
    for (const std::string& piece : textToDisplay)
        heights.push_back(engine::Gui::Current().TextHeight(piece, width, style));
}

void TextDisplayGUI::Hide()
{
    TXLogger::Info("Hide", HXLogLevel::LOW, this);
    show = false;
}

void TextDisplayGUI::OnGui()
{
    if (!show)
        return;
    engine::Gui& gui = engine::Gui::Current();
    if (!backgroundStyle.background)
        backgroundStyle = HXUtils::CreateBackgroundBoxStyle({0, 0.5f, 0.5f}, 0.9f);
    engine::GuiStyle textAreaStyle = HXUtils::CreateStyle(gui.Skin()->label);
    textAreaStyle.richText = false;
    const engine::GuiStyle buttonStyle = HXUtils::CreateStyle(gui.Skin()->button);
    const auto [width, height] = engine::Screen::Current().Size();
    // On a 1000 by 1000 screen the box runs from 150 to 900: a header of 50, then 700 of scrolling
    // text. The buttons use the 150 to the right of the text.
    const float top = 0.15f * height, header = 0.05f * height, textWidth = 0.85f * width, bar = 0.06f * width;

    gui.SetDepth(1);
    gui.Box({0, top, width, 0.75f * height}, "", backgroundStyle);
    gui.Cover({0, top, width, 0.75f * height});
    gui.Label({0, top, textWidth, header}, headerValue, textAreaStyle);
    Measure(textWidth - bar, textAreaStyle);
    const float all = std::accumulate(heights.begin(), heights.end(), 0.0f);
    const float thumb = all > 1000 ? float(HXUtils::GetVerticalScrollbarThumbOptimalHeight()) : 0;
    scrollPosition = gui.BeginScroll({0, top + header, textWidth, 0.7f * height}, all, scrollPosition, {bar, thumb});
    float y = 0;
    // The loop header moves y on by the piece's height, so pieces out of view still take up their
    // space.
    for (std::size_t i = 0; i < textToDisplay.size(); y += heights[i++])
        if (const engine::Rect at{0, y, textWidth - bar, heights[i]}; gui.IsSeen(at))
            gui.Label(at, textToDisplay[i], textAreaStyle);
    gui.EndScroll();

    const float buttonHeight = 0.1f * height;
    if (gui.Button({textWidth + 2, top, 0.15f * width - 4, buttonHeight - 4}, "Copy config", buttonStyle))
    {
        engine::Input().SetClipboard(fullText);
        TXLogger::Info("Cross Promo Config copied to clipboard", this);
    }
    if (gui.Button({textWidth + 2, top + buttonHeight, 0.15f * width - 4, buttonHeight - 4}, "Open in Json Editor", buttonStyle))
        engine::OpenAddress(Hubrex::GetLocalParameter("jsonEditorUrl") + "?url=" + sourceUrl);
    // Put back so that later drawing doesn't inherit this screen's depth.
    gui.SetDepth(0);
}
}
