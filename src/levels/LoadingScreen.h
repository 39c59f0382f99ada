#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class Label;

/// Tells how far the loading has come, from the moment its window opens.
class LoadingScreen : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> details; ///< only on the way to a mission
    engine::Handle<engine::SceneObject> title;   ///< on the way to the menu
    engine::Handle<engine::SceneObject> bar;     ///< its x scale is what has been done
    engine::Handle<Label> percent;

    static void Describe(engine::Fields<LoadingScreen>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;
};
}
