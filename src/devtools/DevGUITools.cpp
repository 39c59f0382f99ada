#include "DevGUITools.h"

#include "ClearedStart.h"
#include "base/startup/KeltoSceneManager.h"
#include "base/startup/StartupService.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/gui/Gui.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "engine/render/Screen.h"
#include "publisher/common/support/HXUtils.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

namespace Trevalo
{
namespace
{
const engine::Registered<DevGUITools> registered;
const StartupService service(StartupStep::DevGUITools, [] { DevGUITools::Instance()->Init(); });
}

engine::Handle<DevGUITools> DevGUITools::Instance() { return engine::World::Current().Only<DevGUITools>(); }

void DevGUITools::Init()
{
    const bool isDisabled = HubrexUtil::GetRemoteParamBool("DISABLE_CONFIG_GESTURE");
    order = isDisabled ? std::string() : Hubrex::GetRemoteParameter("DEV_GESTURE");
}

std::vector<engine::Rect> DevGUITools::Squares(std::string_view order, float screenWidth, float screenHeight)
{
    const float side = 0.25f * screenWidth;
    std::vector<engine::Rect> squares;
    for (const std::string_view tag : engine::Split(order, ';'))
        if (tag == "BL" || tag == "BR" || tag == "TL" || tag == "TR")
            squares.push_back({tag[1] == 'R' ? screenWidth - side : 0, tag[0] == 'T' ? screenHeight - side : 0, side, side});
        else if (!tag.empty())
            return {};
    return squares;
}

void DevGUITools::OnUpdate()
{
    if (order.empty() || engine::Input().Touches().empty() || !KeltoSceneManager::CurrentSceneEquals(KeltoSceneManager::MenuSceneName))
        return;
    const auto shop = MenuManager::Instance().GetMenu("Shop");
    const engine::Touch& touch = engine::Input().Touches().front();
    if (shop && shop->CurrentMenuState() == MenuState::Open && touch.phase == engine::TouchPhase::Ended)
        ProcessTouch(touch.position);
}

void DevGUITools::ProcessTouch(engine::Vector2 position)
{
    const engine::Screen& screen = engine::Screen::Current();
    const std::vector<engine::Rect> squares = Squares(order, float(screen.width), float(screen.height));
    const bool isRight = nextSquare < squares.size() && squares[nextSquare].Contains(position);
    nextSquare = isRight ? nextSquare + 1 : 0;
    if (!isRight || nextSquare < squares.size())
        return;
    nextSquare = 0;
    engine::Log().Info("OPEN CONSOLE");
    isConsoleOpen = true;
}

void DevGUITools::OnGui()
{
    if (!isConsoleOpen)
        return;
    float y = 0;
    const engine::GuiStyle style = TXSDK::Utils::HXUtils::CreateStyle(engine::Gui::Current().Skin()->button);
    const auto button = [&](const char* text) {
        const engine::Rect at = TXSDK::Utils::HXUtils::MakeRect(0, std::exchange(y, y + 0.13f), 0.125f, 0.125f);
        const bool isPressed = engine::Gui::Current().Button(at, text, style);
        isConsoleOpen = isConsoleOpen && !isPressed;
        return isPressed;
    };
    if (button("Clear"))
        Clear();
    if (button("HX 1"))
    {
        engine::Log().Info("DEV CMD REFRESHING CONFIG");
        Hubrex::RefreshConfig();
    }
    if (button("HX 2"))
    {
        engine::Log().Info("DEV CMD REFRESHING TEST CONFIG: _Test");
        Hubrex::RefreshConfig(Hubrex::GetLocalParameter(TXSDK::Params::ParameterKeys::XmlUrl) + "_Test");
    }
}

void DevGUITools::Clear()
{
    engine::Log().Info("DEV CMD CLEARING");
    AskForClearedStart();
    engine::World::Current().Quit();
}
}
