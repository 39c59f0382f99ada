#pragma once

#include "SteeringOptionsManager.h"

namespace Trevalo
{
/// Keeps the player's choice of hand and type of steering, separately for each setup, and has the matching controls shown.
class SteeringButtonsControll : public engine::Component
{
public:
    // Raised when a vehicle has brought another setup, with the choice stored for it.
    engine::Event<SteeringHand> SteeringHandSet;
    engine::Event<int> SteeringTypeSet;
    // Raised at every choice, even of the same value.
    engine::Event<SteeringHand> SteeringHandChanged;
    engine::Event<int> SteeringTypeChanged;

    /// Null outside the game scene.
    static engine::Handle<SteeringButtonsControll> Instance();

    SteeringHand Hand() const { return steeringHand; }
    int Type() const { return steeringType; }
    // These do nothing before there is a setup.
    void SetSteeringHand(SteeringHand val);
    void SetSteeringType(int val);

    // Such as "SteeringHandCar"; empty before there is a setup.
    static std::string SteeringHandPrefKey();
    static std::string SteeringTypePrefKey();
    /// Preference key of a value that each setup keeps separately.
    static std::string PrefKeyOfSetup(const std::string& name);
    /// The keys to write for a choice that applies to all vehicles.
    static std::vector<std::string> PrefKeysOfAllSetups(const std::string& name);
    /// True in the main menu and while the player searches with binoculars, where a choice applies to all vehicles.
    static bool CountsForAllSetups();

protected:
    void OnCreate() override;

private:
    void Init();

    SteeringHand steeringHand = SteeringHand::Right;
    int steeringType = 0;
};
}
