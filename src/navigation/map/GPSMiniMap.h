#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Camera;
class Renderer;
}

namespace Trevalo::Traffic_v2
{
class GPSMarker;

/// The round map on the HUD, there only while the guidance has a target. What its eye sees from above is shown on its picture.
class GPSMiniMap : public engine::Component
{
public:
    engine::Handle<engine::Camera> eye;
    engine::Handle<engine::Renderer> picture;
    engine::Handle<GPSMarker> trafficCar; ///< the model of the marks for cars that drive by themselves

    static void Describe(engine::Fields<GPSMiniMap>& fields);

    /// Gives it a mark, which shows while the car is on the road.
    void RegisterTrafficCar(engine::SceneObject& car);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    std::vector<engine::Handle<GPSMarker>> trafficCars;
    bool isShown = true;
};

/// Marks the next place on the route, and what is to be found, on a map or mini-map.
class MapStops : public engine::Component
{
public:
    engine::Handle<GPSMarker> nextStop;
    engine::Handle<GPSMarker> find; ///< the model of those for points of interest

    static void Describe(engine::Fields<MapStops>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    std::vector<engine::Handle<GPSMarker>> finds;
};
}
