#pragma once

#include "SteeringOptionsManager.h"
#include "base/preferences/PrefNames.h"
#include "ui/input/ButtonCommand.h"
#include "ui/widgets/SwitchCommands.h"

namespace Trevalo
{
class EnablingStateControll;
class SteeringButtonsControll;

/// Base of the switches for hand and type of steering. Those for the same setting act as a group: the one that matches the player's choice
/// is on.
class SteeringLayoutCommand : public SwitchButtonCommand
{
protected:
    virtual bool IsChosen() const = 0;
    virtual void Choose(bool isNew) = 0;
    static int Kept(PrefNamesInt pref);
    static void Keep(PrefNamesInt pref, int value);

    void OnCreate() override;
    void HandleButtonStateChange(bool state, SwitchButton& changed) override;
    void ShowChoice();

    engine::Handle<SteeringButtonsControll> choice; ///< null outside the game scene
};

/// Makes its switch choose the hand that the controls are laid out for.
class SetSteeringLayoutHandCommand : public SteeringLayoutCommand
{
public:
    SteeringHand handValue = SteeringHand::Right;

    static void Describe(engine::Fields<SetSteeringLayoutHandCommand>& fields);

protected:
    bool IsChosen() const override;
    void Choose(bool isNew) override;
};

/// Makes its switch choose the type of steering.
class SetSteeringLayoutTypeCommand : public SteeringLayoutCommand
{
public:
    int typeValue = 0;
    bool forAllVehicles = false; ///< not only for the current kind of vehicle

    static void Describe(engine::Fields<SetSteeringLayoutTypeCommand>& fields);

protected:
    void OnCreate() override;
    bool IsChosen() const override;
    void Choose(bool isNew) override;
};

enum class ChangeDirection
{
    Increase = 0,
    Decrease = 1,
};
void Describe(engine::Names<ChangeDirection>& names);

/// Makes its button step through layouts.
class ChangeSteeringLayoutButtonCommand : public ButtonCommand
{
public:
    engine::Handle<EnablingStateControll> steeringControll;
    ChangeDirection direction = ChangeDirection::Increase;

    static void Describe(engine::Fields<ChangeSteeringLayoutButtonCommand>& fields);

protected:
    void HandlePressed(Button& pressed) override;
};
}
