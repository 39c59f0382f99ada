#pragma once

#include "engine/input/Key.h"
#include "engine/math/Bounds.h"
#include "engine/math/Vector2.h"
#include "engine/object/Event.h"
#include "engine/object/Handle.h"
#include "engine/object/System.h"

#include <optional>
#include <string>
#include <vector>

namespace Trevalo
{
class ButtonHighlightController;
class EnterKey;
class ObserverCollider;

namespace ControllerMenuSupport
{
/// Which button of a window comes first. The yellow one, when this says nothing.
struct MenuConfiguration
{
    std::string menuName;
    std::string defaultButtonName;           ///< or the name of a mark, for the button that shows it
    std::vector<std::string> ignoredButtons; ///< can't be chosen, nor those that hang below an object of that name
    bool turnsPages = false;                 ///< left and right do that instead of choosing a button

    static void Describe(engine::Fields<MenuConfiguration>& fields);
};

struct ControllerMenuSupportSettings
{
    std::vector<MenuConfiguration> menuConfigurations;

    static void Describe(engine::Fields<ControllerMenuSupportSettings>& fields);
    static std::shared_ptr<ControllerMenuSupportSettings> LoadSettings();
};

/// Lets the player choose the buttons of any window with the arrow keys, and so with a gamepad: the nearest one in the
/// direction that he presses. Enter presses it. Without a choice Enter presses the yellow button.
class ControllerMenuSupportAgent : public engine::System
{
public:
    static inline engine::Event<> ButtonActivate;       ///< another one is chosen
    static inline engine::Event<> AllButtonsDeactivate; ///< none is any more

    ControllerMenuSupportAgent();
    static ControllerMenuSupportAgent& Instance();
    static void Init() { Instance(); }

    engine::Handle<ObserverCollider> Selected() const { return selected; }
    /// All that could be chosen now: nothing where an arrow is a button's own key.
    std::vector<engine::Handle<ObserverCollider>> Reachable() const;

    void OnStepsBegin() override;

private:
    engine::Vector2 Pressed();
    engine::Handle<ObserverCollider> First() const;
    engine::Handle<ObserverCollider> Next(const ObserverCollider& from, engine::Vector2 direction) const;
    engine::Handle<ObserverCollider> InSameRow() const;
    const MenuConfiguration* Configuration() const;
    void Select(engine::Handle<ObserverCollider> button);
    void Deselect();
    bool CanBeChosen(const ObserverCollider& button) const;
    void Choose();
    void Forget();
    void ShowFrame(ButtonHighlightController& frame, bool isChoosing);

    std::shared_ptr<ControllerMenuSupportSettings> settings;
    engine::Handle<ObserverCollider> selected;
    engine::Handle<EnterKey> pressing; ///< lent to it, when it has none of its own
    engine::Bounds place;              ///< of the frame, none while it is hidden
    bool hasMoved = false;
    std::optional<engine::Key> stepping; ///< the arrow that went down last, in a window
    float nextStep = 0;                  ///< real time, while it is held
};
}
}
