/*
 * Connects a command to the release of its button and drops releases that follow the last accepted
 * one too closely.
 */
#include "ButtonCommand.h"

#include "Button.h"
#include "ui/tweens/StageObjectAnimation.h"

namespace Trevalo
{
void ButtonCommand::Describe(engine::Fields<ButtonCommand>& fields) { fields.Add<&ButtonCommand::button>(); }

void ButtonCommand::OnCreate()
{
    if (!button)
        button = FindBelow<Button>(engine::Including::Inactive);
    if (button)
        On(button->ButtonUp, &ButtonCommand::HandleButtonUp);
}

void ButtonCommand::HandleButtonUp(Button& pressed)
{
    if (pressed.buttonAnimationType == ButtonAnimationType::StageObjectAnimation && pressed.stageObjectAnimation)
    {
        const float now = GameTime().RealNow();
        // With an animation time of 0.3, a release 0.2 after the last accepted one is dropped. It
        // doesn't renew the wait.
        if (now - actionTime <= pressed.stageObjectAnimation->animationTime)
            return;
        actionTime = now;
    }
    HandlePressed(pressed);
}
}
