#pragma once

#include "engine/object/Component.h"
#include "vehicles/SetupExchange.h"

namespace Trevalo
{
struct Axle;
class AerodynamicResistance;
class Arcader;
class Axles;
class CarController;
class CarDynamics;
class Drivetrain;
class ForceFeedback;
class FuelTank;
class Wheel;
class Wing;

/// Brings a setup text into the car that it is added to, or writes one from it. Added for one text and removed again: while
/// it is there and loads, the drivetrain waits.
class Setup : public engine::Component
{
public:
    SetupText setupFile;
    std::string filePath; ///< for messages
    std::string message;  ///< what was wrong with the last text
    bool loadingSetup = true;

    /// Only what the text has changes. Stops at the first value that doesn't fit, with a line in the log.
    void LoadSetup(std::string text);

    // Each writes its part of the car into the text.
    void SaveBodyData() { Save(&Setup::Body); }
    void SaveEngineData() { Save(&Setup::Engine); }
    void SaveTransmissionData() { Save(&Setup::Transmission); }
    void SaveSuspensionsData() { Save(&Setup::Suspensions); }
    void SaveBrakesData() { Save(&Setup::Brakes); }
    void SaveTiresData() { Save(&Setup::Tyres); }
    void SaveWheelsData() { Save(&Setup::Wheels); }
    void SaveWingsData() { Save(&Setup::Wings); }
    void SaveControllerTypeData() { Save(&Setup::ControllerType); }
    void SaveControllersData() { Save(&Setup::Controllers); }
    void SavePhysicMaterialsData() { Save(&Setup::PhysicMaterials); }
    void SaveArcaderData() { Save(&Setup::Arcade); }
    void SaveFuelTanksData() { Save(&Setup::FuelTanks); }
    void SaveForceFeedBackData() { Save(&Setup::Feedback); }
    void SaveJointData() { Save(&Setup::Joint); }

protected:
    void OnCreate() override { SetComponent(); }

private:
    using Group = void (Setup::*)(SetupExchange&);

    void SetComponent();
    void LoadGroups();
    void Save(Group group);

    void Body(SetupExchange& exchange);
    void Engine(SetupExchange& exchange);
    void ReadTorqueCurve();
    void Transmission(SetupExchange& exchange);
    void Gears(SetupExchange& exchange);
    void Suspensions(SetupExchange& exchange);
    void Brakes(SetupExchange& exchange);
    void Tyres(SetupExchange& exchange);
    void TireType(SetupExchange& exchange, Axle& axle);
    void Wheels(SetupExchange& exchange);
    void Wings(SetupExchange& exchange);
    void ControllerType(SetupExchange& exchange);
    void Controllers(SetupExchange& exchange);
    void PhysicMaterials(SetupExchange& exchange);
    void Arcade(SetupExchange& exchange);
    void FuelTanks(SetupExchange& exchange);
    void Feedback(SetupExchange& exchange);
    void Joint(SetupExchange& exchange);

    /// `use(axle, name)` with the axle's name in the text: "frontAxle", "rearAxle", "otherAxle1" …
    template <class F>
    void ForEachAxle(F use);

    engine::Handle<CarDynamics> cardynamics;
    engine::Handle<Drivetrain> drivetrain;
    engine::Handle<Axles> axles;
    engine::Handle<AerodynamicResistance> aerodynamicResistance;
    engine::Handle<Arcader> arcader;
    engine::Handle<ForceFeedback> forceFeedback;
    std::vector<engine::Handle<FuelTank>> fuelTanks;
    std::vector<engine::Handle<Wing>> wings;
};
}
