#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

#include <memory>
#include <span>

namespace engine
{
class Mesh;
class MeshRenderer;
}

namespace Trevalo
{
/// The ribbon of foam that a moving thing leaves behind: narrow and white at the thing, wide and faint where it ends.
class WaveTrail : public engine::Component
{
public:
    struct TrailSection
    {
        engine::Vector3 point; ///< in the world
        engine::Vector3 upDir; ///< across the ribbon
        float time = 0;        ///< when it was made
        float strength = 1;    ///< of its colour
    };

    float startWidth = 1;
    float endWidth = 2;
    float time = 2;           ///< seconds that a point of it lives
    float minDistance = 0.1f; ///< metres from point to point
    float fullSpeed = 0;      ///< m/s from which the trail has its full colour; slower, it is fainter
    engine::Color startColor;
    engine::Color endColor{0, 0, 0, 0};

    static void Describe(engine::Fields<WaveTrail>& fields);

    std::span<const TrailSection> Sections() const; ///< the visible ones, oldest first

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    void Grow();
    void Build();

    std::vector<TrailSection> sections; ///< includes expired ones, which a rewind may show again
    float now = 0;                      ///< seconds; goes back with the mission's clock
    float lastClock = 0;
    engine::Handle<engine::MeshRenderer> meshFilter;
    std::shared_ptr<engine::Mesh> mesh;
};
}
