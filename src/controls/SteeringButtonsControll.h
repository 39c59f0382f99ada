#pragma once

#include "SteeringOptionsManager.h"

namespace Trevalo
{
/// Keeps the player's choice of hand and type of steering, for each setup its own, and has it shown.
class SteeringButtonsControll : public engine::Component
{
public:
    // A vehicle has brought another setup: this is the choice for it.
    engine::Event<SteeringHand> SteeringHandSet;
    engine::Event<int> SteeringTypeSet;
    // At every choice, also of the same.
    engine::Event<SteeringHand> SteeringHandChanged;
    engine::Event<int> SteeringTypeChanged;

    /// None outside the game scene.
    static engine::Handle<SteeringButtonsControll> Instance();

    SteeringHand Hand() const { return steeringHand; }
    int Type() const { return steeringType; }
    // Nothing happens before there is a setup.
    void SetSteeringHand(SteeringHand val);
    void SetSteeringType(int val);

    // "SteeringHandCar"; empty before there is a setup.
    static std::string SteeringHandPrefKey();
    static std::string SteeringTypePrefKey();
    /// The name of something that each setup keeps for itself.
    static std::string PrefKeyOfSetup(const std::string& name);
    /// Where a choice is kept that counts for whatever one drives next.
    static std::vector<std::string> PrefKeysOfAllSetups(const std::string& name);
    /// In the main menu, and while one searches through binoculars, a choice is meant so.
    static bool CountsForAllSetups();

protected:
    void OnCreate() override;

private:
    void Init();

    SteeringHand steeringHand = SteeringHand::Right;
    int steeringType = 0;
};
}
