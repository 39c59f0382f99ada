/*
 * Small components that a scene can hold to load other scenes, start the application or reset the
 * time scale, each acting by itself on an engine callback.
 */
#include "SceneCommands.h"

#include "ApplicationInitialization.h"
#include "engine/data/Log.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneManager.h"

namespace Trevalo
{
namespace
{
const engine::Registered<LoadMenuAdditive> loadGame;
const engine::Registered<LoadSceneAfterInit> afterInit;
const engine::Registered<LoadSceneOnStart> onStart;
const engine::Registered<LoadSceneGUI> buttons;
}

void LoadMenuAdditive::OnStart() { KeltoSceneManager::LoadKeltoSceneAdditive(KeltoSceneManager::GameSceneName); }

void LoadSceneAfterInit::OnCreate() { After(1, &ApplicationInitialization::InitInstance); }

void LoadSceneOnStart::Describe(engine::Fields<LoadSceneOnStart>& fields) { fields.Add<&LoadSceneOnStart::sceneName>(); }

void LoadSceneOnStart::OnStart()
{
    // The name is only tested: an empty one gives a warning and leaves the time scale as it was.
    if (sceneName.empty())
        engine::Log().Warning("Scene name is not set");
    else
        GameTime().SetScale(1);
}

void LoadSceneGUI::Describe(engine::Fields<LoadSceneGUI>& fields) { fields.Add<&LoadSceneGUI::sceneName>(); }

void LoadSceneGUI::OnGui()
{
    // Buttons are a tenth of the screen in each direction and run down the left edge. On a screen
    // 1000 high the third one starts at 200, and ten of them fill the height.
    const float width = float(engine::Screen::Current().width) / 10, height = float(engine::Screen::Current().height) / 10;
    for (std::size_t i = 0; i < sceneName.size(); ++i)
        if (engine::Gui::Current().Button({0, float(i) * height, width, height}, "LOAD " + sceneName[i]))
            engine::Scenes().Load(sceneName[i]);
}
}
