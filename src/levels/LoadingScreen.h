#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class Label;

/// Shows the progress of loading while its window is open.
class LoadingScreen : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> details; ///< shown while a mission loads
    engine::Handle<engine::SceneObject> title;   ///< shown while the menu loads
    engine::Handle<engine::SceneObject> bar;     ///< its x scale is the progress, 0 to 1
    engine::Handle<Label> percent;

    static void Describe(engine::Fields<LoadingScreen>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;
};
}
