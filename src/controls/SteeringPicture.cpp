#include "engine/object/Component.h"
#include "engine/sprite/Sprite.h"
#include "mission/GameManager.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/motorbike/BikeDriver.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// Picture of a steering wheel, or of a handlebar if the vehicle is ridden.
class SteeringPicture : public Component
{
protected:
    void OnCreate() override
    {
        if (const Handle<GameManager> game = GameManager::Instance())
            On(game->VehicleLoaded, &SteeringPicture::Choose);
    }
    void OnEnable() override { Choose(); }

private:
    void Choose()
    {
        const Handle<Vehicle> vehicle = PlayersVehicle();
        const Handle<BikeDriver> driver = vehicle ? vehicle->FindBelow<BikeDriver>(Including::Inactive) : Handle<BikeDriver>();
        const bool rides = driver && driver->leftFootTarget; // in a cabin only the driver's arms are visible
        Get<Sprite>()->SetPictureName(rides ? "handlebar" : "wheel");
    }
};

const Registered<SteeringPicture> registered;
}
}
