#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Sprite;
class TextSprite;
}

namespace Trevalo
{
class Label;

/// Tells about the mission that is loading, from the moment its window opens.
class LoadingScreen : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> details; ///< only on the way to a mission
    engine::Handle<engine::SceneObject> title;   ///< on the way to the menu
    engine::Handle<Label> mission;
    engine::Handle<Label> task;
    engine::Handle<Label> target; ///< time for three stars
    engine::Handle<engine::Sprite> vehicle;
    engine::Handle<engine::SceneObject> bar; ///< its x scale is what has been done
    engine::Handle<Label> percent;
    engine::Handle<Label> hint;
    std::vector<std::string> hints; ///< in turn

    static void Describe(engine::Fields<LoadingScreen>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void ShowMission();
};
}
