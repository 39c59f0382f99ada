#pragma once

#include "RouteLine.h"
#include "engine/math/Color.h"
#include "engine/object/Component.h"

namespace engine
{
class Renderer;
class Template;
}

namespace Trevalo::Traffic_v2
{
class TrafficGPS;

/// The arrows on the road that show the guidance's route, with a light that runs along them, faster when the vehicle is.
class GPSArrows : public engine::Component
{
public:
    std::shared_ptr<engine::Template> arrowPrefab;
    int gpsArrowPoosSize = 10;
    float distanceBetweenArrows = 1; ///< metres
    engine::Color baseArrowColor;
    engine::Color highlightArrowColor;

    static void Describe(engine::Fields<GPSArrows>& fields);

    /// Seconds that the light stays on an arrow.
    static float LightTime(float speed);
    /// Degrees that an arrow leans in a turn, most in its middle; to the left above 0.
    static float Lean(Direction turn, float inTurn);

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    void TakeRoute();
    RouteLine::Place PlaceAt(float along) const;
    void FindGoal();
    void PlaceArrows();
    void RunLight();

    engine::Handle<TrafficGPS> gps;
    std::vector<engine::Handle<engine::SceneObject>> arrows;
    std::vector<engine::Handle<engine::Renderer>> renderers;
    RouteLine route;
    engine::Vector3 goal; ///< that the route leads to
    float turnOff = 0;    ///< metres past the route's end, towards the goal, that have arrows, too; negative if the arrows end earlier
    float phase = 0;      ///< metres from the route's start to its first arrow
    int first = 0;        ///< index of the first arrow shown, counted along the route
    int shown = 0;        ///< number of arrows shown
    float light = 0;      ///< position in arrows from the first one shown
    int routeVersion = -1;
};
}
