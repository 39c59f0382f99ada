// Lets the cars cast their rays in turn, so many in each frame. Only files in content/ use it.
#include "TrafficManager.h"
#include "TrafficVehicle.h"
#include "mission/GameManager.h"

#include <cmath>

using namespace engine;

namespace Trevalo::Traffic
{
namespace
{
class TrafficRaycastManager : public Component
{
public:
    float rayUpdateFactor = 1; ///< rays per frame for each car

    static void Describe(Fields<TrafficRaycastManager>& fields) { fields.Add<&TrafficRaycastManager::rayUpdateFactor>(); }

protected:
    void OnCreate() override
    {
        const Handle<TrafficManager> traffic = TrafficManager::Instance();
        if (traffic->useNewTrafficCars)
            return Destroy();
        On(traffic->WaypointsLoaded, &TrafficRaycastManager::InitArray);
    }

    void OnUpdate() override
    {
        for (int i = 0; i < looksInFrame; ++i)
        {
            index = (index + 1) % carsOnSceneArray.size();
            if (const Handle<TrafficVehicle>& car = carsOnSceneArray[index]; car->Object().IsActive())
                car->UpdateRay();
        }
    }

private:
    void InitArray()
    {
        carsOnSceneArray.clear();
        for (const TrafficManager::Car& car : TrafficManager::Instance()->ActiveCars)
            carsOnSceneArray.push_back(car->Get<TrafficVehicle>());
        index = 0;
        looksInFrame = int(std::ceil(rayUpdateFactor * float(carsOnSceneArray.size())));
    }

    std::vector<Handle<TrafficVehicle>> carsOnSceneArray; ///< cars that were on the road when the traffic was placed
    std::size_t index = 0;                                ///< the car that cast its ray last
    int looksInFrame = 0;
};

const Registered<TrafficRaycastManager> registered;
}
}
