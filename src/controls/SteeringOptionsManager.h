#pragma once

#include "engine/object/Component.h"
#include "vehicles/VehicleSettings.h"

namespace Trevalo
{
enum class SteeringHand
{
    Right = 0,
    Left = 1,
};
void Describe(engine::Names<SteeringHand>& names);

/// Shows the controls that the vehicle and the player ask for, and hides all others. A vehicle names its setup; a setup has
/// several types of steering, and each of these an arrangement for either hand.
class SteeringOptionsManager : public engine::Component
{
public:
    /// The same controls for the left and the right hand.
    struct SteeringType
    {
        engine::Handle<engine::SceneObject> left;
        engine::Handle<engine::SceneObject> right;

        static void Describe(engine::Fields<SteeringType>& fields);

        engine::Handle<engine::SceneObject> Of(SteeringHand hand) const { return hand == SteeringHand::Left ? left : right; }
        void SetSteeringTypeState(SteeringHand hand, bool state) const { Of(hand)->SetActive(state); }
        void Disable() const;
    };
    struct SteeringSetup
    {
        SteeringSetupName setupName = SteeringSetupName::Car;
        SteeringHand defaultHand = SteeringHand::Right;
        int defaultType = 0;
        std::vector<SteeringType> steeringTypes;

        static void Describe(engine::Fields<SteeringSetup>& fields);
    };
    // Indices of steering types:
    static constexpr int keysType = 2;   ///< chosen by players who drive with keys
    static constexpr int deviceType = 3; ///< while keys or a pad are in use
    static constexpr int stickType = 4;  ///< for players who use only the mouse

    std::vector<SteeringSetup> steeringSetups; ///< the first one also for vehicles whose setup is missing

    engine::Event<> SteeringSetupSet;    ///< the setup has changed
    engine::Event<> SteeringSetupLoaded; ///< a vehicle's settings have been applied, whether or not the setup has changed
    engine::Event<> ArrangementShown;    ///< the controls on the screen may have changed

    static void Describe(engine::Fields<SteeringOptionsManager>& fields);
    /// Null outside the game scene.
    static engine::Handle<SteeringOptionsManager> Instance();

    /// Null until the first vehicle has loaded.
    const SteeringSetup* CurrentSteeringSetup() const { return currentSetup; }
    engine::Handle<engine::SceneObject> CurrentSteeringSetupObject() const;
    SteeringHand CurrentHand() const { return currentHand; }
    int CurrentType() const { return currentType; }
    /// Whether the layout for keys and gamepads is shown, which leaves the screen free.
    bool ShowsKeys() const;
    void ChangeGearBoxVisibility(bool visible);

    void SetSteeringHand(SteeringHand hand) { Show(hand, currentType); }
    /// If the setup lacks the type, its default is used.
    void SetSteeringType(int type) { Show(currentHand, type); }

protected:
    void OnCreate() override;

private:
    void HandleInputSettingsLoaded();
    void HandleDeviceConnected();
    void HandleDeviceDisconnected();
    const SteeringSetup& FindSetup(SteeringSetupName name) const;
    void DisableAllSetups() const;
    void Show(SteeringHand hand, int type);

    const SteeringSetup* currentSetup = nullptr;
    SteeringHand currentHand = SteeringHand::Right;
    int currentType = 0;
};
}
