/*
 * Adds a car's wings, air resistance and arcade helper to the setup that wheeled vehicles share.
 */
#pragma once

#include "vehicles/wheeled/WheeledSetup.h"

namespace Trevalo
{
class AerodynamicResistance;
class Arcader;
class Wing;

/// The setup text of a car.
class Setup : public WheeledSetup
{
public:
    // Saves one group by handing Save the method that LoadGroups also uses, so both directions
    // share their keys.
    void SaveWingsData() { Save(&Setup::Wings); }
    void SaveArcaderData() { Save(&Setup::Arcade); }

protected:
    void SetComponent() override;
    void LoadGroups(SetupExchange& exchange) override;
    void Body(SetupExchange& exchange) override;
    void Wheels(SetupExchange& exchange) override;

private:
    void Wings(SetupExchange& exchange);
    void Arcade(SetupExchange& exchange);

    engine::Handle<AerodynamicResistance> aerodynamicResistance;
    engine::Handle<Arcader> arcader;
    std::vector<engine::Handle<Wing>> wings;
};
}
