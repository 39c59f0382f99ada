/*
 * Collects log messages in a store and draws them in a window during OnGui. The log listener and
 * the buttons only change the state and set newMessageReceived; the next DrawLines then rebuilds
 * the lines, their heights and their positions, which drawing, scrolling and searching share.
 * Sending the log takes two steps: SendDebugToMail hides the console and shows a popup, and
 * SendDebugButtonClicked handles the answer and shows the console again. Showing and hiding also
 * take and release the lock on touches.
 */
#include "Console.h"

#include "RTFTool.h"
#include "TestersScreen.h"
#include "base/util/StringUtils.h"
#include "base/util/TXLogger.h"
#include "engine/data/DateTime.h"
#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/Number.h"
#include "engine/data/Path.h"
#include "engine/data/Text.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/support/DeviceInfo.h"
#include "publisher/common/support/HXUtils.h"
#include "publisher/social/HubrexSocial.h"

#include <algorithm>

using engine::Gui;
using engine::Rect;
using TXSDK::Utils::HXUtils;
using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;

namespace TXSDK::Testing
{
namespace
{
const engine::Registered<Console> registered;

constexpr const char* version = "2.9.0";
constexpr const char* mailText = "Mail text";
constexpr const char* rtfAttachment = "RTF attachment";
constexpr float end = 1e9f; ///< scroll position beyond the last line

bool IsTestersScreenOpen()
{
    const engine::Handle<TestersScreen> screen = engine::World::Current().Find<TestersScreen>();
    return screen && screen->IsOpen();
}
}

engine::Handle<Console> Console::Instance() { return engine::World::Current().Find<Console>(); }

void Console::Prepare()
{
    if (!Instance())
        engine::World::Current().New<Console>("HubrexConsole", engine::World::Current().Find("TesterGUI"));
}

bool Console::IsShown()
{
    const engine::Handle<Console> console = Instance();
    return console && console->show;
}

bool Console::HoldsTouches()
{
    const engine::Handle<Console> console = Instance();
    return console && console->touchIsLocked;
}

void Console::OnCreate()
{
    StartLog();
    SetMessagesToDisplay(messagesToDisplay);
    On(HubrexEvents::PopupButtonClickEvent, &Console::SendDebugButtonClicked);
    NowOrOnce(HubrexBase::IsHubrexReady(), HubrexEvents::HubrexIsReadyEvent, [this] { ReadLimit(); });
}

void Console::StartLog()
{
    // A second call while a listener is registered does nothing, so no message is stored twice.
    // StopLog sets the id back to 0, which lets the log start again.
    if (listening == 0)
        listening = engine::Log().Listen([this](const std::string& message, const std::string& stackTrace, engine::LogType type) {
            HandleLog(message, stackTrace, type);
        });
}

void Console::StopLog()
{
    engine::Log().StopListening(listening);
    listening = 0;
}

void Console::HandleLog(const std::string& message, const std::string& stackTrace, engine::LogType type)
{
    // Messages that come while DEBUG is off are dropped, so they don't appear if it is turned on
    // later.
    if (!TXLogger::DEBUG)
        return;
    store.Add(message, stackTrace, type);
    // Only a flag, because measuring the texts needs the styles and the width that are known while
    // the GUI is drawn.
    newMessageReceived = true;
}

void Console::ReadLimit()
{
    // A parameter that isn't a number leaves the count as it is. The upper bound of 800 is as many
    // messages as ConsoleStore keeps; the narrower range of SetMessagesToDisplay doesn't apply
    // here.
    if (const std::optional<int> limit = engine::ParseInt(HubrexBase::GetParameter(Params::ParameterKeys::HX_DEBUG_LIMIT)))
        messagesToDisplay = std::clamp(*limit, 1, 800);
}

void Console::SetMessagesToDisplay(int count)
{
    const int most = Utils::Device::DeviceInfo::IsGoodDevice(false) ? 400 : 200;
    if (count > most && most == 200)
        TXLogger::Info("Decrease messages displayed to 200 to increase performance.", this);
    // At least 100, and at most 400 on a good device or 200 on another. A count of 500 gives 400
    // or 200, and 50 gives 100.
    messagesToDisplay = std::clamp(count, 100, most);
    TXLogger::Info("Messages displayed set: " + std::to_string(messagesToDisplay), this);
    newMessageReceived = true;
}

void Console::ShowConsole()
{
    show = true;
    // Opens at the newest message. RebuildLines also takes this position as being near the end,
    // and so keeps following the log.
    scrollPos = end;
    SetTouchLock(true);
}

void Console::HideConsole()
{
    show = false;
    // The tester may have enabled touches already while the console was open; then there is no
    // lock to release.
    if (touchIsLocked)
        SetTouchLock(false);
}

/// The testers' screen holds the same lock while it is open.
void Console::SetTouchLock(bool locked)
{
    TXLogger::Info(locked ? "Disabling touch" : "Enabling touch", this);
    touchIsLocked = locked;
    // Enabling is skipped while the testers' screen is open, as touches would otherwise reach the
    // game behind it.
    if (locked)
        PlatformBase::DisableTouchesforTesterGUI();
    else if (!IsTestersScreenOpen())
        PlatformBase::EnableTouchesforTesterGUI();
}

void Console::PrepareStyles()
{
    const engine::GuiSkin& skin = *Gui::Current().Skin();
    buttonStyle = HXUtils::CreateStyle(skin.button);
    labelStyle = HXUtils::CreateStyle(skin.label);
    textFieldStyle = HXUtils::CreateStyle(skin.textField);
    // The three styles above are made anew from the skin in each pass, but the window's style is
    // only made while it has no background. Its font size still follows the buttons.
    if (!windowStyle.background)
        windowStyle = HXUtils::CreateBackgroundBoxStyle({16 / 255.0f, 50 / 255.0f, 54 / 255.0f}, 0.85f);
    windowStyle.fontSize = buttonStyle.fontSize;
}

void Console::OnGui()
{
    // A console that is already open is still drawn after DEBUG is turned off, so the tester can
    // hide it. Only the debug button depends on DEBUG alone.
    if (!TXLogger::DEBUG && !show)
        return;
    PrepareStyles();
    Gui& gui = Gui::Current();
    gui.SetDepth(-1);
    if (touchIsLocked)
        gui.KeepKeyboard(); // the game gets no keys either
    if (show)
    {
        constexpr float margin = 20;
        // Height of the title, and of the two rows of buttons that DrawBottomSection divides
        // between them.
        const float title = float(buttonStyle.fontSize) + 10, rows = 2 * HXUtils::GetPixelHeight(0.065f) + 4.0f;
        const engine::Vector2 screen = engine::Screen::Current().Size();
        const Rect window{margin + moved.x, margin + moved.y, screen.x - 2 * margin, screen.y - 2 * margin};
        const Rect now = gui.Drag(window);
        // Adds what this pass dragged to the offset and limits the sum, so that part of the window
        // stays within reach and it can't go above its starting height. With a screen 1000 wide,
        // an offset of 490 dragged by 30 becomes 500, not 520. This pass still draws at the
        // unlimited place; the limit shows in the next one.
        moved = {std::clamp(moved.x + now.x - window.x, -screen.x / 2, screen.x / 2),
                 std::clamp(moved.y + now.y - window.y, 0.0f, screen.y / 2)};
        if (IsTestersScreenOpen())
            gui.Box(now, "", windowStyle); // hides the texts behind the console, which would make it unreadable
        gui.Box(now, std::string("Console v. ") + version + " & HX v. " + std::string(HubrexBase::Version), windowStyle);
        DrawLines({now.x + 5, now.y + title, now.width - 10, now.height - title - rows - 10});
        DrawBottomSection({now.x + 5, now.Top() - rows - 5, now.width - 10, rows});
    }
    else
        DrawDebugButton();
    gui.SetDepth(0);
}

void Console::DrawDebugButton()
{
    const Rect place =
        IsTestersScreenOpen() ? HXUtils::MakeRect(5.0f / 6, 0, 1.0f / 6, 0.075f) : HXUtils::MakeRect(3.0f / 7, 0, 1.0f / 7, 0.075f);
    if (Gui::Current().Button(place, "DEBUG", buttonStyle))
        ShowConsole();
}

bool Console::IsNearEnd() const
{
    // The last position is the height of all lines together. With 5000 of it and a screen 1080
    // high, any scroll position above 3920 is near the end. Before the first measuring there are
    // no positions, which counts as near the end too.
    return linePositionInScroll.empty() || scrollPos > linePositionInScroll.back() - engine::Screen::Current().Size().y;
}

void Console::RebuildLines()
{
    newMessageReceived = false;
    // Has to be asked before Measure replaces the positions: it tells whether the tester was at
    // the end of the old lines. If so, the view follows the new ones; otherwise the scroll
    // position stays.
    const bool follows = IsNearEnd();
    // Remembers the found line by its message number, because its index shifts when older messages
    // drop out: with one new message at full count, index 50 becomes 49. Message numbers start at
    // 1, so −1 matches no line, and a line that is gone resets lastFound.
    const std::int64_t found = lastFound >= 0 && lastFound < int(lines.size()) ? lines[std::size_t(lastFound)].number : -1;
    lines = store.Lines(std::size_t(messagesToDisplay), collapse);
    const auto at = std::ranges::find(lines, found, &ConsoleStore::Line::number);
    lastFound = at == lines.end() ? -1 : int(at - lines.begin());
    Measure();
    if (follows)
        scrollPos = end;
}

void Console::Measure()
{
    // Takes the old heights out and puts back only those of the current lines, so that texts
    // already measured aren't laid out again and the map doesn't grow with messages that are gone.
    std::map<std::int64_t, float> before = std::exchange(heights, {});
    // One entry more than there are lines: heights of 20 and 40 give 0, 20 and 60. DrawLines
    // relies on this when it reads entry i + 1 for the last line.
    linePositionInScroll = {0};
    for (const ConsoleStore::Line& line : lines)
    {
        const auto known = before.find(line.number);
        const float height = known != before.end() ? known->second : Gui::Current().TextHeight(line.text, measuredWidth, labelStyle);
        heights[line.number] = height;
        linePositionInScroll.push_back(linePositionInScroll.back() + height);
    }
}

void Console::DrawLines(const Rect& at)
{
    const float bar = 0.036f * engine::Screen::Current().Size().x, width = at.width - bar;
    // Texts wrap differently at another width, so the cached heights are dropped and all lines
    // measured again. The new width is stored first, because Measure reads it.
    if (std::exchange(measuredWidth, width) != width)
    {
        heights.clear();
        newMessageReceived = true;
    }
    // The flag starts out true, so the positions are filled before their last entry is read below.
    if (newMessageReceived)
        RebuildLines();
    Gui& gui = Gui::Current();
    scrollPos = gui.BeginScroll(at, linePositionInScroll.back(), scrollPos, {.width = bar});
    const auto next = std::ranges::upper_bound(linePositionInScroll, scrollPos);
    for (std::size_t i = std::size_t(std::max<std::ptrdiff_t>(next - linePositionInScroll.begin() - 1, 0)); i < lines.size(); ++i)
    {
        const Rect place{0, linePositionInScroll[i], width, linePositionInScroll[i + 1] - linePositionInScroll[i]};
        // Positions only grow, so after the first line below the view no later one can be seen.
        if (!gui.IsSeen(place))
            break;
        if (int(i) != lastFound)
        {
            gui.Label(place, lines[i].text, labelStyle);
            continue;
        }
        std::string text = lines[i].text;
        // The tester may have edited findText since the search. If the line no longer has it, the
        // line keeps its highlight but no part of it is marked.
        if (const std::size_t match = engine::FindIgnoringCase(text, findText); match != text.npos)
            text = text.substr(0, match) + "<b><color=fuchsia>" + text.substr(match, findText.size()) + "</color></b>" +
                   text.substr(match + findText.size());
        engine::GuiStyle highlighted = labelStyle;
        highlighted.textColor = {0, 1, 1};
        highlighted.background = textFieldStyle.background;
        gui.Label(place, text, highlighted);
    }
    gui.EndScroll();
}

void Console::Find(bool forward)
{
    // Runs after DrawLines in the same pass, so the index fits both lines and
    // linePositionInScroll. With no match, the scroll position stays.
    lastFound = FindLine(lines, findText, lastFound, forward);
    if (lastFound >= 0)
        scrollPos = linePositionInScroll[std::size_t(lastFound)];
}

void Console::ToggleLogLevel()
{
    const int level = int(TXLogger::LogLevel);
    // Goes up one level per press and starts again at 0 after HIGHEST.
    TXLogger::LogLevel = HXLogLevel(level < int(HXLogLevel::HIGHEST) ? level + 1 : 0);
    TXLogger::Info("Log Level set to: " + engine::NameOf(TXLogger::LogLevel), HXLogLevel::HIGHEST, this);
}

void Console::DrawBottomSection(const Rect& at)
{
    Gui& gui = Gui::Current();
    const float wide = at.width / 7, high = at.height / 2, scrollSpeed = 2 * high;
    // A grid of seven columns and two rows with gaps of 4. In an area of 700 by 100, cell(2, 1)
    // begins 200 to the right and 50 down, and measures 96 by 46.
    const auto cell = [&](int column, int row) { return Rect{at.x + wide * float(column), at.y + high * float(row), wide - 4, high - 4}; };
    const auto button = [&](int column, int row, const std::string& text) { return gui.Button(cell(column, row), text, buttonStyle); };

    if (button(0, 0, "Clear"))
    {
        store.Clear();
        // Clearing empties the store only; the lines drawn on the screen go away when the next
        // DrawLines rebuilds them.
        newMessageReceived = true;
    }
    if (button(1, 0, "Find Prev"))
        Find(false);
    findText = gui.TextField(cell(2, 0), findText, textFieldStyle, "console search");
    if (button(3, 0, "Find Next"))
        Find(true);
    if (button(4, 0, "Log " + engine::NameOf(TXLogger::LogLevel)))
        ToggleLogLevel();
    // Steps of 100. From 400 or more, the next press goes back to 100.
    if (button(5, 0, "Log " + std::to_string(messagesToDisplay)))
        SetMessagesToDisplay(messagesToDisplay + 100 > 400 ? 100 : messagesToDisplay + 100);
    scrollPos -= scrollSpeed * gui.HeldButton(cell(6, 0), "Up", buttonStyle);

    if (button(0, 1, "Hide"))
        return HideConsole();
    if (gui.Toggle(cell(1, 1), collapse, "Collapse", labelStyle) != collapse)
    {
        collapse = !collapse;
        newMessageReceived = true;
    }
    DrawPause(cell(2, 1));
    if (button(3, 1, touchIsLocked ? "Enable Touch" : "Disable Touch"))
        SetTouchLock(!touchIsLocked);
    if (button(4, 1, listening != 0 ? "Stop Log" : "Start Log"))
        listening != 0 ? StopLog() : StartLog();
    if (button(5, 1, "Send Log"))
        return SendDebugToMail();
    scrollPos += scrollSpeed * gui.HeldButton(cell(6, 1), "Down", buttonStyle);
}

/// Shows both buttons if the game is slowed down.
void Console::DrawPause(Rect at)
{
    // At scale 1 only Pause is drawn, at 0 only Unpause. At 0.5 each gets half the width, and
    // Unpause sets full speed rather than the slowed one.
    const float scale = GameTime().Scale();
    if (scale > 0 && scale < 1)
        at.width /= 2;
    if (scale > 0 && Gui::Current().Button(at, "Pause", buttonStyle))
        return GameTime().SetScale(0);
    if (scale > 0)
        at.x += at.width;
    if (scale < 1 && Gui::Current().Button(at, "Unpause", buttonStyle))
        GameTime().SetScale(1);
}

void Console::SendDebugToMail()
{
    HideConsole();
    // Marks the next popup answer as meant for the console; SendDebugButtonClicked ignores answers
    // without this mark.
    sendLogProcess = true;
    HubrexBase::ShowPopup("Send debug to mail", "Choose method", std::vector<std::string>{mailText, rtfAttachment});
}

void Console::SendDebugButtonClicked(const std::string& button)
{
    // Clears the mark while reading it, so one request leads to one sending at most.
    if (!std::exchange(sendLogProcess, false))
        return;
    if (button == mailText)
        SendDebugInText();
    else if (button == rtfAttachment)
        SendDebugInAttachment();
    else if (!button.empty() && button != "Cancel")
        TXLogger::Info("Button " + button + " is UNKNOWN!", this);
    // Shows the console again after each answer to its popup, also after Cancel, and so locks
    // touches again.
    ShowConsole();
}

namespace
{
std::string FirstLine(const ConsoleStore& store)
{
    return "Debug has: " + std::to_string(store.Messages().size()) + " messages. Time created: " + engine::DateTime::Now().Text();
}
}

void Console::ShowSendingInfo() const
{
    TXLogger::Info("Sending: " + std::to_string(store.Messages().size()) + " messages to " + HubrexBase::GetLocalParameter("logMailbox") +
                       ". Console v. " + version + " & HX v. " + std::string(HubrexBase::Version),
                   HXLogLevel::HIGH, this);
}

void Console::SendDebugInText()
{
    ShowSendingInfo();
    std::string text = std::string(". Console v. ") + version + "\n" + FirstLine(store) + "\n\n\n";
    int position = 0;
    for (const ConsoleMessage& message : store.Messages())
        text += "[" + std::to_string(position++) + "] " + HX::Utils::StringUtils::ChangeLinkPrefixes(message.message) + "\n";
    if (!HubrexSocial::ShowMailComposer(HubrexBase::GetLocalParameter("logMailbox"), "", text, false))
        HubrexBase::ShowPopup("Send debug to mail", "There is no mail program here. Nothing was sent.", "OK");
}

void Console::SendDebugInAttachment()
{
    ShowSendingInfo();
    const std::string folder = engine::JoinPath(engine::Files().temporaryCache, "HXLogs");
    const std::string fileName = "log " + engine::ReplaceAll(engine::DateTime::Now().Text("yyyy-MM-dd HH-mm-ss"), ":", "-") + ".rtf";
    const std::string path = engine::JoinPath(folder, fileName), first = FirstLine(store);
    TXLogger::Info("SendDebugInAttachment: " + path, HXLogLevel::LOW, this);
    std::string error;
    // The folder must be there before the file is written. If either step fails, the log goes out
    // as text instead.
    if (!engine::CreateFolder(folder, &error) ||
        !Files::RTFTool::SaveLogToRTF(folder, fileName, store.Messages(), std::string(". Console v. ") + version, first, &error))
    {
        TXLogger::Warning("CAN'T SEND ATTACHMENT! Sending text. Exception: " + error);
        return SendDebugInText();
    }
    // The file stays in the cache folder, so without a mail program the popup can tell the tester
    // where to find it.
    if (!HubrexSocial::ShowMailComposerWithAttachment(path, "text/plain", fileName, HubrexBase::GetLocalParameter("logMailbox"), "",
                                                      first + "\nFile: '" + fileName + "' - is in attachment.", false))
        HubrexBase::ShowPopup("Send debug to mail", "There is no mail program here. The log is in " + path, "OK");
}
}
