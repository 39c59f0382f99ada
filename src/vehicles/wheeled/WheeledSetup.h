#pragma once

#include "Axles.h"
#include "vehicles/SetupExchange.h"

namespace Trevalo
{
class CarDynamics;
class Drivetrain;
class ForceFeedback;
class FuelTank;

/// Loads a setup text into the vehicle that it is added to, or writes one from it. Added for one text and then removed; while it is
/// loading, the drivetrain waits. Has the keys that all wheeled vehicles share; subclasses add their own.
class WheeledSetup : public engine::Component
{
public:
    SetupText setupFile;
    std::string filePath; ///< for messages
    std::string message;  ///< error in the last text
    bool loadingSetup = true;

    /// Changes only what the text contains. Stops at the first value that doesn't fit, and logs it.
    void LoadSetup(std::string text);

    // Each writes its part of the vehicle into the text.
    void SaveBodyData() { Save(&WheeledSetup::Body); }
    void SaveEngineData() { Save(&WheeledSetup::Engine); }
    void SaveTransmissionData() { Save(&WheeledSetup::Transmission); }
    void SaveSuspensionsData() { Save(&WheeledSetup::Suspensions); }
    void SaveBrakesData() { Save(&WheeledSetup::Brakes); }
    void SaveTiresData() { Save(&WheeledSetup::Tyres); }
    void SaveWheelsData() { Save(&WheeledSetup::Wheels); }
    void SaveControllerTypeData() { Save(&WheeledSetup::ControllerType); }
    void SaveControllersData() { Save(&WheeledSetup::Controllers); }
    void SavePhysicMaterialsData() { Save(&WheeledSetup::PhysicMaterials); }
    void SaveFuelTanksData() { Save(&WheeledSetup::FuelTanks); }
    void SaveForceFeedBackData() { Save(&WheeledSetup::Feedback); }
    void SaveJointData() { Save(&WheeledSetup::Joint); }

protected:
    void OnCreate() override { SetComponent(); }

    virtual void SetComponent();
    virtual void LoadGroups(SetupExchange& exchange);
    virtual void Body(SetupExchange& exchange);
    virtual void Wheels(SetupExchange& exchange) = 0;

    template <class S>
    void Save(void (S::*group)(SetupExchange&))
    {
        SetupExchange exchange(setupFile, SetupExchange::Way::Write);
        (static_cast<S*>(this)->*group)(exchange);
    }

    /// `use(axle, name)` with the axle's name in the text: "frontAxle", "rearAxle", "otherAxle1" …
    template <class F>
    void ForEachAxle(F use)
    {
        use(axles->frontAxle, std::string("frontAxle"));
        use(axles->rearAxle, std::string("rearAxle"));
        for (std::size_t i = 0; i < axles->otherAxles.size(); ++i)
            use(axles->otherAxles[i], "otherAxle" + std::to_string(i + 1));
    }

    engine::Handle<CarDynamics> cardynamics;
    engine::Handle<Drivetrain> drivetrain;
    engine::Handle<Axles> axles;
    bool hasWheelPairs = true;        ///< with a differential lock, camber and an anti-roll bar
    bool leavesAnchorToJoint = false; ///< the text has no anchor if the joint finds it by itself

private:
    void Engine(SetupExchange& exchange);
    void ReadTorqueCurve();
    void Transmission(SetupExchange& exchange);
    void Gears(SetupExchange& exchange);
    void Suspensions(SetupExchange& exchange);
    void Brakes(SetupExchange& exchange);
    void Tyres(SetupExchange& exchange);
    void TireType(SetupExchange& exchange, Axle& axle);
    void ControllerType(SetupExchange& exchange);
    void Controllers(SetupExchange& exchange);
    void PhysicMaterials(SetupExchange& exchange);
    void FuelTanks(SetupExchange& exchange);
    void Feedback(SetupExchange& exchange);
    void Joint(SetupExchange& exchange);

    engine::Handle<ForceFeedback> forceFeedback;
    std::vector<engine::Handle<FuelTank>> fuelTanks;
};
}
