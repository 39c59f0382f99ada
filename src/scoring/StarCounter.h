#pragma once

#include "engine/object/Component.h"
#include "mission/GameTypes.h"

namespace Trevalo
{
/// Shows the stars won in the chosen mode, with one vehicle or with all, such as "5 / 15", in the TextSprite on its object. Hides
/// the object while there is nothing to win.
class StarCounter : public engine::Component
{
public:
    VehicleType vehicleType = VehicleType::None; ///< none: all

    static void Describe(engine::Fields<StarCounter>& fields);

protected:
    void OnStart() override;

private:
    void Refresh();
};
}
