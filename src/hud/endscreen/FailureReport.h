#pragma once

#include "mission/GameManager.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// Shows on the end screen why the mission failed, and how far away the goal still was.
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
