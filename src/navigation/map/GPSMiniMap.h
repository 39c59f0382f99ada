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

/// Base of the round maps on the HUD: `picture` shows what the camera `eye` sees from above.
class RoundMap : public engine::Component
{
public:
    engine::Handle<engine::Camera> eye;
    engine::Handle<engine::Renderer> picture;

    static void Describe(engine::Fields<RoundMap>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;
    /// The map is only shown while this is true.
    virtual bool IsOfUse() const = 0;

    bool isShown = true;
};

/// The town's mini-map. Shown while the guidance has a target, or has led to where more points of interest are to be found.
class GPSMiniMap : public RoundMap
{
public:
    engine::Handle<GPSMarker> trafficCar; ///< model for the markers of traffic cars

    static void Describe(engine::Fields<GPSMiniMap>& fields);

    /// Gives the car a marker, which is shown while the car is on the road.
    void RegisterTrafficCar(engine::SceneObject& car);

protected:
    void OnCreate() override;
    void OnUpdate() override;
    bool IsOfUse() const override { return isLeading; }

private:
    std::vector<engine::Handle<GPSMarker>> trafficCars;
    bool isLeading = false;
};

/// Marks the next waypoint and the points of interest on a map or mini-map.
class MapStops : public engine::Component
{
public:
    engine::Handle<GPSMarker> nextStop;
    engine::Handle<GPSMarker> find; ///< model for the markers of points of interest
    engine::Handle<GPSMarker> goal; ///< also for a waypoint that is a stop; null where the guidance marks it

    static void Describe(engine::Fields<MapStops>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    std::vector<engine::Handle<GPSMarker>> finds;
};
}
