#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Sprite;
}

namespace Trevalo
{
class Label;

/// What a window tells about the chosen mission: its task, and the rest where there is a place for it.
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
