#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Sprite;
}

namespace Trevalo
{
class Label;

/// Describes the chosen mission in a window: its task, and whatever else the window has a widget for.
class MissionSummary : public engine::Component
{
public:
    engine::Handle<Label> mission;
    engine::Handle<Label> task;
    engine::Handle<Label> target; ///< time for three stars
    engine::Handle<engine::Sprite> vehicle;

    static void Describe(engine::Fields<MissionSummary>& fields);

protected:
    void OnCreate() override;

private:
    void Show();
};
}
