#pragma once

#include "mission/level/LevelElement.h"

namespace Trevalo::Levels
{
/// Where a mission places the player's vehicle, alone or with its trailer.
class VehicleElement : public LevelElement
{
public:
    engine::Handle<engine::SceneObject> trailer; ///< switched off until a mission wants it

    static void Describe(engine::Fields<VehicleElement>& fields);

protected:
    void ExchangeParameters(ParameterExchange& exchange) override;
    void ElementParametersLoaded() override;

private:
    bool withTrailer = false;
};
}
