#include "engine/object/TheOne.h"
#include "levels/search/Binoculars.h"
#include "navigation/map/GPSMiniMap.h"
#include "navigation/map/MRRadar.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
/// Round map of the harbour with its water and quay. The radar replaces it while there is someone to track.
class SeaChart : public RoundMap
{
protected:
    bool IsOfUse() const override
    {
        if (!PlayersVehicle() || !TheOne<MRMap>() || UsesBinoculars())
            return false;
        const Handle<MRRadar> radar = TheOne<MRRadar>();
        return !radar || !radar->HasMarks();
    }
};

const Registered<SeaChart> registered;
}
}
