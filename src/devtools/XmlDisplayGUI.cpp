/*
 * Draws a dictionary as a scrolling table of two columns. Show takes a sorted copy, so the
 * caller's dictionary may change or go away while the table is open, and OnGui draws the rows in
 * view from that copy.
 */
#include "XmlDisplayGUI.h"

#include "base/util/TXLogger.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "publisher/common/support/HXUtils.h"

using TXSDK::Utils::HXUtils;
using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;

namespace TXSDK::Testing
{
namespace
{
const engine::Registered<XmlDisplayGUI> registered;
}

void XmlDisplayGUI::Show(const Dictionary& dict, const std::string& newHeaderKey, const std::string& newHeaderValue)
{
    TXLogger::Info("v.1.5.1 Show: " + newHeaderKey + " - " + newHeaderValue, this);
    headerKey = newHeaderKey;
    headerValue = newHeaderValue;
    sortedDictionary = {dict.begin(), dict.end()};
    scrollPosition = 0;
    show = true;
}

void XmlDisplayGUI::Hide()
{
    TXLogger::Info("Hide", HXLogLevel::LOW, this);
    show = false;
}

void XmlDisplayGUI::OnGui()
{
    if (!show)
        return;
    engine::Gui& gui = engine::Gui::Current();
    if (!backgroundStyle.background)
        backgroundStyle = HXUtils::CreateBackgroundBoxStyle({0, 0.5f, 0.5f}, 0.9f);
    engine::GuiStyle fieldStyle = HXUtils::CreateStyle(gui.Skin()->label, {1, 1, 1}, engine::Anchor::MiddleLeft);
    fieldStyle.richText = false;
    const auto [width, height] = engine::Screen::Current().Size();
    const float keyWidth = 0.35f * width, valueWidth = 0.55f * width, header = 0.04f * height + 4, top = 0.15f * height;

    gui.SetDepth(1);
    gui.Box({0, top, width, 0.79f * height}, "", backgroundStyle);
    gui.Cover({0, top, width, 0.79f * height});
    gui.Label({0, top, keyWidth, header}, headerKey, fieldStyle);
    gui.Label({keyWidth, top, width - keyWidth, header}, headerValue, fieldStyle);

    // An address gets two lines.
    const auto rowHeight = [&](const std::string& key) {
        // With a screen 1000 high and a font size of 20, a row is max(40, 30) = 40 high, and 80 if
        // its key contains "url" in any case.
        return std::max(0.04f * height, float(fieldStyle.fontSize) + 10) * (engine::ContainsIgnoringCase(key, "url") ? 2.0f : 1.0f);
    };
    // The total uses the same rowHeight as the drawing below; if they differed, the scroll range
    // would no longer fit the rows.
    float all = 0;
    for (const auto& [key, value] : sortedDictionary)
        all += rowHeight(key);
    scrollPosition = gui.BeginScroll({0, top + header, width, 0.74f * height}, all, scrollPosition, {.width = 0.06f * width});
    float row = 0;
    for (const auto& [key, value] : sortedDictionary)
    {
        const float tall = rowHeight(key);
        if (gui.IsSeen({0, row, width, tall}))
        {
            // What the fields return is dropped, so typing in them doesn't change the table. Keys
            // are unique in the map, which keeps the names given to the fields distinct.
            gui.TextField({0, row, keyWidth, tall}, key, fieldStyle, "key " + key);
            gui.TextField({keyWidth, row, valueWidth, tall}, value, fieldStyle, "value " + key);
        }
        // Rows out of view count too, or those after them would move up.
        row += tall;
    }
    gui.EndScroll();
    gui.SetDepth(0);
}
}
