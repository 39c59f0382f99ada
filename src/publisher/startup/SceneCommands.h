#pragma once

#include "base/startup/KeltoSceneManager.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// Brings the game scene in beside the one that stands.
class LoadMenuAdditive : public engine::Component
{
protected:
    void OnStart() override;
};

/// For scenes that are started by themselves: sets the application up after a second.
class LoadSceneAfterInit : public engine::Component
{
protected:
    void OnCreate() override;
};

/// Has the time pass as usual where a scene begins. It loads none.
class LoadSceneOnStart : public engine::Component
{
public:
    std::string sceneName = KeltoSceneManager::MenuSceneName;

    static void Describe(engine::Fields<LoadSceneOnStart>& fields);

protected:
    void OnStart() override;
};

/// A developer's buttons, one for each scene.
class LoadSceneGUI : public engine::Component
{
public:
    std::vector<std::string> sceneName;

    static void Describe(engine::Fields<LoadSceneGUI>& fields);

protected:
    void OnGui() override;
};
}
