#include "controls/SteeringOptionsManager.h"
#include "mission/GameManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "vehicles/driver/InputManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// Explains the controls in use: keys, gamepad or mouse stick. The game is paused until the window closes.
class TutorialWindow : public Component
{
public:
    Handle<SceneObject> keys;
    Handle<SceneObject> pad;
    Handle<SceneObject> stick;

    static void Describe(Fields<TutorialWindow>& fields)
    {
        fields.Add<&TutorialWindow::keys, &TutorialWindow::pad, &TutorialWindow::stick>();
    }

protected:
    void OnCreate() override
    {
        On(MenuManager::Instance().MenuOpen, [this](MenuWindow& window) {
            if (&window.Object() != &Object())
                return;
            const bool byStick = SteeringOptionsManager::Instance()->CurrentType() == SteeringOptionsManager::stickType;
            stick->SetActive(byStick);
            pad->SetActive(!byStick && InputManager::ShowsPad());
            keys->SetActive(!byStick && !InputManager::ShowsPad());
        });
        On(MenuManager::Instance().MenuClose, [this](MenuWindow& window) {
            if (&window.Object() == &Object()) // the pause menu is open behind it if the game lost focus while the mission loaded
                GameManager::Instance()->PauseLevel(MenuManager::Instance().WindowsInCycle() > 0);
        });
    }
};

const Registered<TutorialWindow> registered;
}
}
