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
/// How the buttons of a window are selected. Without a default the yellow one comes first.
struct MenuConfiguration
{
    std::string menuName;
    std::string defaultButtonName;           ///< or the name of a mark that the default button shows
    std::vector<std::string> ignoredButtons; ///< can't be selected, nor can the children of objects with these names
    bool turnsPages = false;                 ///< left and right turn pages instead of selecting buttons

    static void Describe(engine::Fields<MenuConfiguration>& fields);
};

struct ControllerMenuSupportSettings
{
    std::vector<MenuConfiguration> menuConfigurations;

    static void Describe(engine::Fields<ControllerMenuSupportSettings>& fields);
    static std::shared_ptr<ControllerMenuSupportSettings> LoadSettings();
};

/// Lets the player select the buttons of any window with the arrow keys or a gamepad: each step goes to the nearest button in that
/// direction, and Enter presses it. Without a selection Enter presses the yellow button.
class ControllerMenuSupportAgent : public engine::System
{
public:
    static inline engine::Event<> ButtonActivate;       ///< another button was selected
    static inline engine::Event<> AllButtonsDeactivate; ///< no button is selected any more

    ControllerMenuSupportAgent();
    static ControllerMenuSupportAgent& Instance();
    static void Init() { Instance(); }

    engine::Handle<ObserverCollider> Selected() const { return selected; }
    /// All buttons that can be selected now; none while an arrow key is a button's shortcut.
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
    engine::Handle<EnterKey> pressing; ///< added to the selected button if it has none of its own
    engine::Bounds place;              ///< of the frame; empty while it is hidden
    bool hasMoved = false;
    std::optional<engine::Key> stepping; ///< the arrow key that was pressed last
    float nextStep = 0;                  ///< real time of the next repeat
};
}
}
