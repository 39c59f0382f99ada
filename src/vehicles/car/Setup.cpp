#include "Setup.h"

#include "AerodynamicResistance.h"
#include "Arcader.h"
#include "ForceFeedback.h"
#include "FuelTank.h"
#include "Wing.h"
#include "engine/data/Log.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/CarDynamics.h"
#include "vehicles/wheeled/Drivetrain.h"

#include <exception>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Setup> registered;
}

void Setup::SetComponent()
{
    cardynamics = Get<CarDynamics>();
    drivetrain = Get<Drivetrain>();
    axles = Get<Axles>();
    aerodynamicResistance = Get<AerodynamicResistance>();
    arcader = Get<Arcader>();
    forceFeedback = Get<ForceFeedback>();
    fuelTanks = FindAllBelow<FuelTank>();
    wings = FindAllBelow<Wing>();
}

void Setup::LoadSetup(std::string text)
{
    loadingSetup = true;
    message.clear();
    try
    {
        if (text.empty())
            throw std::runtime_error("(file data empty)");
        setupFile.text = std::move(text);
        SetComponent();
        LoadGroups();
    }
    catch (const std::exception& error)
    {
        message = error.what();
        Log().Error("KeltoCar: error during setup loading " + message);
    }
    loadingSetup = false;
}

void Setup::LoadGroups()
{
    struct Part
    {
        Group group;
        const char* section = nullptr; ///< without it the group is left out
    };
    const Part parts[] = {
        {&Setup::Body, "body"},
        {&Setup::Engine, "engine"},
        {&Setup::Transmission, "transmission"},
        {&Setup::Suspensions},
        {&Setup::Brakes},
        {&Setup::Tyres},
        {&Setup::Wheels},
        {&Setup::Wings},
        {&Setup::ControllerType, "controllerType"},
        {&Setup::Controllers},
        {&Setup::PhysicMaterials},
        {&Setup::Arcade, "arcader"},
        {&Setup::FuelTanks},
        {&Setup::Feedback, "forcefeedback"},
        {&Setup::Joint, "joint"},
    };
    SetupExchange exchange(setupFile, SetupExchange::Way::Read);
    for (const Part& part : parts)
        if (!part.section || setupFile.HasSection(part.section))
            (this->*part.group)(exchange);
}

void Setup::Save(Group group)
{
    SetupExchange exchange(setupFile, SetupExchange::Way::Write);
    (this->*group)(exchange);
}
}
