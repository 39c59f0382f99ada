/*
 * Reads and writes a car's setup text. SetComponent finds the car's parts; LoadGroups and the
 * saving methods then pass an exchange through one method for each group, and the same calls serve
 * both directions. Optional parts that the car lacks are left out.
 */
#include "Setup.h"

#include "AerodynamicResistance.h"
#include "Arcader.h"
#include "Wing.h"
#include "vehicles/wheeled/Wheel.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Setup> registered;
}

void Setup::SetComponent()
{
    WheeledSetup::SetComponent();
    aerodynamicResistance = Get<AerodynamicResistance>();
    arcader = Get<Arcader>();
    wings = FindAllBelow<Wing>();
}

void Setup::LoadGroups(SetupExchange& exchange)
{
    WheeledSetup::LoadGroups(exchange);
    Wings(exchange);
    // A text without this section leaves the arcader's values as they are.
    if (setupFile.HasSection("arcader"))
        Arcade(exchange);
}

void Setup::Body(SetupExchange& exchange)
{
    WheeledSetup::Body(exchange);
    if (aerodynamicResistance)
        exchange("dragCoefficent", aerodynamicResistance->Cx)("dragArea", aerodynamicResistance->Area);
}

void Setup::Wheels(SetupExchange& exchange)
{
    ForEachAxle([&](Axle& axle, const std::string& name) {
        const auto side = [&](const Handle<Wheel>& wheel, const char* position) {
            if (!wheel)
                return;
            // For an axle named "front" the sections are wheels-front-left and wheels-front-right.
            exchange.In("wheels-" + name + "-" + position);
            exchange("mass", wheel->mass);
            if (!exchange.Reads()) // these two follow from the model
                exchange("radius", wheel->radius)("rimRadius", wheel->rimRadius);
            exchange("width", wheel->width);
        };
        side(axle.leftWheel, "left");
        side(axle.rightWheel, "right");
    });
}

void Setup::Wings(SetupExchange& exchange)
{
    for (std::size_t i = 0; i < wings.size(); ++i)
    {
        // Numbers start at 1 and follow the order in which FindAllBelow gave the wings, so another
        // order in the car would give a wing the section of its neighbour.
        exchange.In("wing" + std::to_string(i + 1));
        exchange("dragCoefficient", wings[i]->dragCoefficient)("angleOfAttack", wings[i]->angleOfAttack)("area", wings[i]->area);
    }
}

void Setup::Arcade(SetupExchange& exchange)
{
    // The text may have the section though the car has no arcader.
    if (!arcader)
        return;
    exchange.In("arcader");
    exchange("minVelocity", arcader->minVelocity)("overallStrength", arcader->overallStrength);
    exchange("COGHelperStrength", arcader->COGHelperStrength)("torqueHelperStrength", arcader->torqueHelperStrength);
    exchange("gripHelperStrength", arcader->gripHelperStrength);
}
}
