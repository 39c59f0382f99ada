/*
 * Connects the buttons of a settings screen with the steering choice. With a
 * SteeringButtonsControll in the scene, the buttons follow its events and choose through it;
 * without one, they read and write the stored preferences directly. ShowChoice brings choice to
 * button, HandleButtonStateChange brings button to choice, and the subclasses supply the value in
 * question.
 */
#include "SteeringLayoutCommands.h"

#include "EnablingStateControll.h"
#include "SteeringButtonsControll.h"
#include "base/preferences/RemotePrefsAgent.h"
#include "ui/widgets/SwitchButton.h"
#include "vehicles/driver/InputManager.h"

using namespace engine;
using PluginAgents::RemotePrefsAgent;

namespace Trevalo
{
namespace
{
const Registered<SetSteeringLayoutHandCommand> hand;
const Registered<SetSteeringLayoutTypeCommand> type;
const Registered<ChangeSteeringLayoutButtonCommand> change;
}

void SteeringLayoutCommand::OnCreate()
{
    SwitchButtonCommand::OnCreate();
    choice = SteeringButtonsControll::Instance();
    // There are no events to wait for here, so the stored preference is shown once.
    if (!choice)
        return ShowChoice();
    On(choice->SteeringHandChanged, [this] { ShowChoice(); });
    On(choice->SteeringTypeChanged, [this] { ShowChoice(); });
    // Before there is a setup, the hand and type are only initial values. SteeringTypeSet is the
    // last event of SteeringButtonsControll::Init, so both are loaded by then.
    const bool isThere = SteeringOptionsManager::Instance()->CurrentSteeringSetup();
    NowOrOnce(isThere, choice->SteeringTypeSet, [this] { ShowChoice(); });
}

void SteeringLayoutCommand::ShowChoice()
{
    button->defaultState = IsChosen();
    // Without the event, or showing a choice would lead back into Choose.
    button->SetStateWithoutEvent(IsChosen());
    button->Init.Raise(*button); // tells the group, or else a tap could switch the chosen one off
}

void SteeringLayoutCommand::HandleButtonStateChange(bool state, SwitchButton&)
{
    // Switching off is ignored: the choice is made by the button that goes on.
    if (state)
        Choose(!IsChosen()); // a switch also reports its initial state
}

int SteeringLayoutCommand::Kept(PrefNamesInt pref)
{
    return RemotePrefsAgent::GetInt(SteeringButtonsControll::PrefKeyOfSetup(NameOf(pref)));
}

void SteeringLayoutCommand::Keep(PrefNamesInt pref, int value)
{
    // Writes every setup's key, whereas the setters of SteeringButtonsControll write only the
    // current one's.
    for (const std::string& key : SteeringButtonsControll::PrefKeysOfAllSetups(NameOf(pref)))
        RemotePrefsAgent::SetInt(key, value);
}

void SetSteeringLayoutHandCommand::Describe(Fields<SetSteeringLayoutHandCommand>& fields)
{
    fields.Base<SwitchButtonCommand>().Add<&SetSteeringLayoutHandCommand::handValue>();
}

bool SetSteeringLayoutHandCommand::IsChosen() const
{
    return (choice ? choice->Hand() : SteeringHand(Kept(PrefNamesInt::SteeringHand))) == handValue;
}

void SetSteeringLayoutHandCommand::Choose(bool isNew)
{
    // Also for a hand that is already chosen, but only a new one is copied to all setups.
    if (choice)
        choice->SetSteeringHand(handValue);
    if (isNew && SteeringButtonsControll::CountsForAllSetups())
        Keep(PrefNamesInt::SteeringHand, int(handValue));
}

void SetSteeringLayoutTypeCommand::Describe(Fields<SetSteeringLayoutTypeCommand>& fields)
{
    fields.Base<SwitchButtonCommand>().Add<&SetSteeringLayoutTypeCommand::typeValue, &SetSteeringLayoutTypeCommand::forAllVehicles>();
}

void SetSteeringLayoutTypeCommand::OnCreate()
{
    SteeringLayoutCommand::OnCreate();
    // IsChosen depends on the active device too, so connecting or disconnecting one must refresh
    // the button.
    On(InputManager::ActiveDeviceChanged, [this] { ShowChoice(); });
}

/// While keys or a gamepad are in use, their type is the chosen one, whatever the player prefers on the screen.
bool SetSteeringLayoutTypeCommand::IsChosen() const
{
    const int onScreen = choice ? choice->Type() : Kept(PrefNamesInt::SteeringType);
    return (InputManager::ActiveDevice() ? SteeringOptionsManager::keysType : onScreen) == typeValue;
}

void SetSteeringLayoutTypeCommand::Choose(bool isNew)
{
    // Otherwise the report of an initial state would store the type again and switch the device.
    // With keys active, tapping the stored screen type still counts as new, because IsChosen
    // compares with keysType then.
    if (!isNew)
        return;
    if (choice)
        choice->SetSteeringType(typeValue);
    if (forAllVehicles || SteeringButtonsControll::CountsForAllSetups())
        Keep(PrefNamesInt::SteeringType, typeValue);
    // Last, so that the type is already stored when the device changes.
    typeValue == SteeringOptionsManager::keysType ? InputManager::UseKeys() : InputManager::UseScreen();
}

void Describe(Names<ChangeDirection>& names) { names.Add<ChangeDirection::Increase, ChangeDirection::Decrease>(); }

void ChangeSteeringLayoutButtonCommand::Describe(Fields<ChangeSteeringLayoutButtonCommand>& fields)
{
    fields.Base<ButtonCommand>().Add<&ChangeSteeringLayoutButtonCommand::steeringControll, &ChangeSteeringLayoutButtonCommand::direction>();
}

void ChangeSteeringLayoutButtonCommand::HandlePressed(Button&)
{
    direction == ChangeDirection::Increase ? steeringControll->IncreaseState() : steeringControll->DecreaseState();
}
}
