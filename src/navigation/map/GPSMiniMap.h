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

/// Base of the round maps on the HUD. What its eye sees from above is shown on its picture.
class RoundMap : public engine::Component
{
public:
    engine::Handle<engine::Camera> eye;
    engine::Handle<engine::Renderer> picture;

    static void Describe(engine::Fields<RoundMap>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;
    /// Else it isn't there.
    virtual bool IsOfUse() const = 0;

    bool isShown = true;
};

/// That of the town, there only while the guidance has a target, or has led to where more is to be found.
class GPSMiniMap : public RoundMap
{
public:
    engine::Handle<GPSMarker> trafficCar; ///< the model of the marks for cars that drive by themselves

    static void Describe(engine::Fields<GPSMiniMap>& fields);

    /// Gives it a mark, which shows while the car is on the road.
    void RegisterTrafficCar(engine::SceneObject& car);

protected:
    void OnCreate() override;
    void OnUpdate() override;
    bool IsOfUse() const override { return isLeading; }

private:
    std::vector<engine::Handle<GPSMarker>> trafficCars;
    bool isLeading = false;
};

/// Marks the next place on the route, and what is to be found, on a map or mini-map.
class MapStops : public engine::Component
{
public:
    engine::Handle<GPSMarker> nextStop;
    engine::Handle<GPSMarker> find; ///< the model of those for points of interest
    engine::Handle<GPSMarker> goal; ///< also a place on the route where one stops; none where the streets' guidance marks it

    static void Describe(engine::Fields<MapStops>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    std::vector<engine::Handle<GPSMarker>> finds;
};
}
