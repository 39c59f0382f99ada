/*
 * Draws a list of GUI commands through Dear ImGui's background draw list: for each one a filled
 * rectangle, then its text. Text passes through three steps: SplitRichText makes lines of coloured
 * runs, Wrap breaks those that are too wide, and PaintText places and draws them. GuiTextHeight
 * goes through the same Wrap, so a measured height agrees with what is painted. Widths come from
 * ImGui's current font, and y grows downward here, so a rectangle's Top() is its lower edge on the
 * screen.
 */
#include "GuiPainter.h"

#include "engine/render/Texture.h"

#include <imgui.h>

#include <algorithm>
#include <charconv>
#include <map>
#include <utility>

namespace engine
{
namespace
{
// Takes a hex number after '#' or a name from the table. Names are case-sensitive, and what can't
// be read gives `otherwise`.
Color NamedColor(std::string_view name, const Color& otherwise)
{
    static const std::map<std::string_view, unsigned> names{
        {"red", 0xff0000},    {"green", 0x008000}, {"blue", 0x0000ff}, {"yellow", 0xffff00}, {"white", 0xffffff},   {"black", 0x000000},
        {"orange", 0xffa500}, {"grey", 0x808080},  {"lime", 0x00ff00}, {"cyan", 0x00ffff},   {"magenta", 0xff00ff}, {"fuchsia", 0xff00ff}};
    unsigned rgb = 0;
    // With eight digits the last two, the alpha, are shifted out: "#ff8000cc" gives 0xff8000.
    if (name.starts_with('#') && std::from_chars(name.data() + 1, name.data() + name.size(), rgb, 16).ec == std::errc())
        return Color::Hex(name.size() > 7 ? rgb >> 8 : rgb);
    const auto found = names.find(name);
    return found == names.end() ? otherwise : Color::Hex(found->second);
}

ImU32 Packed(const Color& c) { return ImGui::ColorConvertFloat4ToU32({c.r, c.g, c.b, c.a}); }

float Width(const std::string& text, float size)
{
    // The wrap width of 0 turns ImGui's own wrapping off, as Wrap has already broken the lines.
    return ImGui::GetFont()->CalcTextSizeA(size, FLT_MAX, 0, text.data(), text.data() + text.size()).x;
}

using Line = std::vector<GuiTextRun>;
constexpr float edge = 5;

// Cuts the bytes from begin up to end out of a line and keeps each run's look. From the runs "ab"
// and "cde", 1 to 4 gives "b" and "cd".
Line Part(const Line& line, std::size_t begin, std::size_t end)
{
    Line part;
    std::size_t at = 0;
    for (const GuiTextRun& run : line)
    {
        const std::size_t first = std::max(begin, at), last = std::min(end, at + run.text.size());
        if (first < last)
            part.push_back({run.text.substr(first - at, last - first), run.color, run.bold});
        at += run.text.size();
    }
    return part;
}

/// Rich-text marks have no influence on where a line breaks.
std::vector<Line> Wrap(std::string_view text, const GuiStyle& style, float width)
{
    std::vector<Line> lines = SplitRichText(text, style.textColor, style.richText);
    if (!style.wordWrap)
        return lines;
    const ImFont& font = *ImGui::GetFont();
    std::vector<Line> wrapped;
    for (const Line& line : lines)
    {
        // The runs are joined, so that a word with letters in several colours is measured and
        // moved as one.
        std::string whole;
        for (const GuiTextRun& run : line)
            whole += run.text;
        const char* const begin = whole.data();
        const char* const end = begin + whole.size();
        const char* at = begin;
        for (const char* next; (next = font.CalcWordWrapPositionA(float(style.fontSize) / font.FontSize, at, end, width - 2 * edge)) < end;)
        {
            next = std::max(next, at + 1); // at least one letter, even if that is too wide
            wrapped.push_back(Part(line, std::size_t(at - begin), std::size_t(next - begin)));
            // Spaces at a break are dropped, or the next line would start indented.
            for (at = next; at < end && *at == ' ';)
                ++at;
        }
        // Adds what is left after the last break. An empty line gets here too, as a line without
        // runs, and so keeps its height.
        wrapped.push_back(Part(line, std::size_t(at - begin), whole.size()));
    }
    return wrapped;
}

void PaintText(ImDrawList& list, const Gui::Command& command)
{
    const GuiStyle& style = command.style;
    const float size = float(style.fontSize);
    const std::vector<Line> lines = Wrap(command.text, style, command.at.width);
    const float height = size * float(lines.size());
    // The free height is shared out by alignment / 3: 2 puts the text at the top, 1 in the middle,
    // 0 at the bottom. One line of size 16 in a height of 50 leaves 24, so 1 moves it 12 below the
    // margin.
    float y = command.at.y + edge + (command.at.height - 2 * edge - height) * (2 - float(int(style.alignment) / 3)) / 2;
    for (const Line& line : lines)
    {
        // Moves y on before the test, so that a skipped line still takes up its height.
        const float top = std::exchange(y, y + size);
        if (top > command.clip.Top() || y < command.clip.y)
            continue;
        float width = 0;
        for (const GuiTextRun& run : line)
            width += Width(run.text, size);
        // alignment % 3 does the same across: 0 left, 1 centred, 2 right.
        float x = command.at.x + edge + (command.at.width - 2 * edge - width) * float(int(style.alignment) % 3) / 2;
        for (const GuiTextRun& run : line)
        {
            // Bold text is drawn a second time, one pixel further right. Width doesn't count that
            // pixel.
            for (int pass = 0; pass <= int(run.bold); ++pass)
                list.AddText(ImGui::GetFont(), size, {x + float(pass), top}, Packed(run.color), run.text.c_str());
            x += Width(run.text, size);
        }
    }
}
}

float GuiTextHeight(std::string_view text, float width, const GuiStyle& style)
{
    // An empty text still counts as one line: at size 16 it gives 2 * 5 + 16 = 26.
    return 2 * edge + float(style.fontSize) * float(Wrap(text, style, width).size());
}

std::vector<std::vector<GuiTextRun>> SplitRichText(std::string_view text, const Color& color, bool richText)
{
    // Starts with one empty run, so that lines.back().back() exists from the first character on.
    std::vector<std::vector<GuiTextRun>> lines{{{"", color}}};
    for (std::size_t i = 0; i < text.size(); ++i)
    {
        if (const std::size_t plain = std::min(text.find_first_of("<\n", i), text.size()); plain > i)
        {
            lines.back().back().text += text.substr(i, plain - i);
            // The loop's ++i then lands on the '<' or line break itself.
            i = plain - 1;
            continue;
        }
        // Without a closing '>' the mark stays empty and the '<' is shown as text, as is that of
        // an unknown mark.
        const std::size_t end = richText && text[i] == '<' ? text.find('>', i) : text.npos;
        const std::string_view mark = end != text.npos ? text.substr(i + 1, end - i - 1) : "";
        // A new run inherits the current look, so a mark that is still open carries over to the
        // next line.
        GuiTextRun next{"", lines.back().back().color, lines.back().back().bold};
        if (text[i] == '\n')
            lines.push_back({next});
        else if (mark == "b" || mark == "/b" || mark.starts_with("color=") || mark == "/color")
        {
            if (mark.ends_with("b"))
                next.bold = mark == "b";
            else
                next.color = mark == "/color" ? color : NamedColor(mark.substr(6), color);
            lines.back().push_back(next);
            i = end;
        }
        else
            lines.back().back().text += text[i];
    }
    // Only now may empty runs go, since the loop above appends to the last one. A line can end up
    // with no runs, but it still counts as a line.
    for (auto& line : lines)
        if (line.size() > 1)
            std::erase_if(line, [](const GuiTextRun& run) { return run.text.empty(); });
    return lines;
}

void PaintGui(const std::vector<Gui::Command>& commands)
{
    ImDrawList& list = *ImGui::GetBackgroundDrawList();
    for (const Gui::Command& command : commands)
    {
        const GuiStyle& style = command.style;
        list.PushClipRect({command.clip.x, command.clip.y}, {command.clip.Right(), command.clip.Top()});
        // A style without onBackground keeps its normal background while pressed.
        const std::shared_ptr<Texture>& back = command.pressed && style.onBackground ? style.onBackground : style.background;
        if (back)
            list.AddRectFilled({command.at.x, command.at.y}, {command.at.Right(), command.at.Top()},
                               Packed(back->Pixel(0, 0).value_or(Color())), style.rounding);
        if (!command.text.empty())
            PaintText(list, command);
        list.PopClipRect();
    }
}
}
