/*
 * Reads a setup text into the vehicle's components, group by group in a fixed order. LoadSetup
 * stores the text, looks up the components again and hands one SetupExchange through all groups,
 * which keeps track of the keys that nothing has read. An error in a group ends the loading, and
 * its text stays in message.
 */
#include "WheeledSetup.h"

#include "CarDynamics.h"
#include "Drivetrain.h"
#include "ForceFeedback.h"
#include "FuelTank.h"
#include "engine/data/Log.h"

#include <exception>

using namespace engine;

namespace Trevalo
{
void WheeledSetup::SetComponent()
{
    cardynamics = Get<CarDynamics>();
    drivetrain = Get<Drivetrain>();
    axles = Get<Axles>();
    forceFeedback = Get<ForceFeedback>();
    fuelTanks = FindAllBelow<FuelTank>();
}

void WheeledSetup::LoadSetup(std::string text)
{
    loadingSetup = true;
    message.clear();
    // Groups that ran before an error keep what they have read; nothing is rolled back. The catch
    // also lets loadingSetup end as false after an error.
    try
    {
        if (text.empty())
            throw std::runtime_error("(file data empty)");
        setupFile.text = std::move(text);
        SetComponent();
        SetupExchange exchange(setupFile, SetupExchange::Way::Read);
        LoadGroups(exchange);
        // Only complete after all groups have run, so a subclass has to read its own keys within
        // LoadGroups.
        for (const std::string& key : exchange.Unread())
            Log().Warning(cardynamics->logName + ": setup file \"" + filePath + "\" has \"" + key + "\", which nothing reads there");
    }
    catch (const std::exception& error)
    {
        message = error.what();
        Log().Error(cardynamics->logName + ": error during setup loading " + message);
    }
    loadingSetup = false;
}

void WheeledSetup::LoadGroups(SetupExchange& exchange)
{
    struct Part
    {
        void (WheeledSetup::*group)(SetupExchange&);
        const char* section = nullptr; ///< if the text lacks it, the group is skipped
    };
    // Groups without a section name always run, because they choose their sections themselves,
    // such as one for each axle.
    const Part parts[] = {
        {&WheeledSetup::Body, "body"},
        {&WheeledSetup::Engine, "engine"},
        {&WheeledSetup::Transmission, "transmission"},
        {&WheeledSetup::Suspensions},
        {&WheeledSetup::Brakes},
        {&WheeledSetup::Tyres},
        {&WheeledSetup::Wheels},
        {&WheeledSetup::ControllerType, "controllerType"},
        {&WheeledSetup::Controllers},
        {&WheeledSetup::PhysicMaterials},
        {&WheeledSetup::FuelTanks},
        {&WheeledSetup::Feedback, "forcefeedback"},
        {&WheeledSetup::Joint, "joint"},
    };
    for (const Part& part : parts)
        if (!part.section || setupFile.HasSection(part.section))
            (this->*part.group)(exchange);
}
}
