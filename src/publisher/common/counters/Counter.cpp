/*
 * Draws a text at one of nine places on the screen and lets a tap on it reset what it shows.
 * Subclasses fill displayString. The remote parameters decide place and visibility, at the start
 * if the SDK is ready and again at each change of the configuration. OnGui works from these stored
 * results and moves the touch area along with the text.
 */
#include "Counter.h"

#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/support/DeviceInfo.h"
#include "publisher/common/support/HXUtils.h"
#include "publisher/common/support/TouchArea.h"

namespace TXSDK
{
void Utils::Enums::Describe(engine::Names<DisplayPositionEnum>& names)
{
    using enum DisplayPositionEnum;
    using Code = Params::ParameterValues::HX_COUNTER_POS;
    names.Add(Code::TOP_LEFT, TopLeft).Add(Code::TOP_CENTER, TopCenter).Add(Code::TOP_RIGHT, TopRight);
    names.Add(Code::MIDDLE_LEFT, MiddleLeft).Add(Code::MIDDLE_CENTER, MiddleCenter).Add(Code::MIDDLE_RIGHT, MiddleRight);
    names.Add(Code::BOTTOM_LEFT, BottomLeft).Add(Code::BOTTOM_CENTER, BottomCenter).Add(Code::BOTTOM_RIGHT, BottomRight);
}

namespace Testing::Counters
{
using Utils::TXLogger;
using Utils::Enums::HXLogLevel;

void Counter::OnCreate()
{
    style = Utils::HXUtils::CreateStyle({0, 0.5f, 0.5f}, 0.8f, {1, 1, 1}, 0, engine::Anchor::UpperCenter);
    touchArea = Object().Add<Utils::ScreenInput::TouchArea>();
    // While the counter is hidden, the touch area still watches the place where it was last drawn,
    // so such taps are ignored.
    On(touchArea->AreaTouchUpEvent, [this] {
        if (show)
            Reset();
    });
    const engine::Screen& screen = engine::Screen::Current();
    TXLogger::Info("GetScreenSize: " + engine::ToText(screen.width) + ", " + engine::ToText(screen.height), HXLogLevel::LOW);
    On(PlatformBase::ConfigurationWasChangedEvent, &Counter::UpdateParameters);
    // If the SDK was ready before this counter existed, the parameters are read at once instead of
    // at the next change.
    if (HubrexBase::IsHubrexReady())
        UpdateParameters();
}

void Counter::UpdateParameters()
{
    position = ReadPosition();
    TXLogger::Info("Counter rect: " + engine::ToText(Place()), HXLogLevel::LOW);
    if (engine::Upper(HubrexBase::GetRemoteParameter(settings.showKey)) == "TRUE")
        Show();
    else
        Hide();
}

Utils::Enums::DisplayPositionEnum Counter::ReadPosition() const
{
    const std::string key = settings.positionKey;
    const std::string code = engine::Upper(HubrexBase::GetRemoteParameter(key));
    // An unknown code gives the default place just as an empty one does, though without the
    // warning.
    const auto found = engine::Parse<Utils::Enums::DisplayPositionEnum>(code).value_or(settings.defaultPosition);
    if (code.empty())
        TXLogger::Warning(key + " IS NULL! Setting default position: " + engine::NameOf(found));
    TXLogger::Info(key + " - display position: " + code + " -> " + engine::NameOf(found));
    return found;
}

void Counter::Show()
{
    // Reset comes first because a subclass may make its text there.
    Reset();
    show = true;
}

void Counter::Hide() { show = false; }

engine::Rect Counter::Place() const
{
    const engine::Screen& screen = engine::Screen::Current();
    const int place = int(position);
    const float width = settings.width * float(screen.width);
    const float height = float(Utils::Device::DeviceInfo::GetFontSizeForGUI() * (settings.lines + 1));
    // The remainder is the column and the whole quotient the row, each 0, 1 or 2. Half of it is
    // the share of the free space that lies before the box. BottomCenter is 7, hence column 1 and
    // row 2: on a screen 1000 wide a box of 200 starts at 0.5 * 800 = 400, and it touches the
    // lower edge.
    return {float(place % 3) / 2 * (float(screen.width) - width), float(place / 3) / 2 * (float(screen.height) - height), width, height};
}

void Counter::OnGui()
{
    if (!show || displayString.empty())
        return;
    style.fontSize = Utils::Device::DeviceInfo::GetFontSizeForGUI();
    const engine::Rect place = Place();
    touchArea->SetAreaToMonitor(place);
    engine::Gui::Current().Label(place, displayString, style);
}
}
}
