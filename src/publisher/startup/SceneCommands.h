#pragma once

#include "base/startup/KeltoSceneManager.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// Loads the game scene in addition to the current one.
class LoadMenuAdditive : public engine::Component
{
protected:
    void OnStart() override;
};

/// For scenes that are started on their own: sets up the application after a second.
class LoadSceneAfterInit : public engine::Component
{
protected:
    void OnCreate() override;
};

/// Resets the time scale when a scene starts. It doesn't load a scene.
class LoadSceneOnStart : public engine::Component
{
public:
    std::string sceneName = KeltoSceneManager::MenuSceneName;

    static void Describe(engine::Fields<LoadSceneOnStart>& fields);

protected:
    void OnStart() override;
};

/// Buttons for developers, one for each scene.
class LoadSceneGUI : public engine::Component
{
public:
    std::vector<std::string> sceneName;

    static void Describe(engine::Fields<LoadSceneGUI>& fields);

protected:
    void OnGui() override;
};
}
