#pragma once

#include "mission/GameManager.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// Says on the end screen why a mission has failed, and how far it still was to the goal.
class FailureReport : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> cause;
    engine::Handle<engine::TextSprite> distance;

    static void Describe(engine::Fields<FailureReport>& fields);

protected:
    void OnCreate() override;
};

const char* TextOf(Gameplay::FailureCause cause);
}
