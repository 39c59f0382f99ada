/*
 * Builds a street of parked cars under two roots, so that the same view can be drawn from merged
 * cars or from separate parts. The constructor adds a sun and a main camera, copies all the cars
 * and runs one frame. Show then chooses which of the two is active. The world is the caller's and
 * has to outlive the street's use.
 */
#pragma once

#include "engine/TestWorld.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/scene/Template.h"

namespace Trevalo
{
/// A street with forty parked cars, twice in the same place: merged into one mesh each, as in missions, and in parts.
struct ParkedStreet
{
    explicit ParkedStreet(engine::TestWorld& world) : inParts(world.NewObject("in parts")), merged(world.NewObject("merged"))
    {
        world.New<engine::Light>("sun")->Object().SetEulerAngles({40, 30, 0});
        engine::SceneObject& eye = world.New<engine::Camera>("camera")->Object();
        eye.SetTag("MainCamera");
        eye.SetPose({0, 2.5f, -6}, engine::Quaternion::Euler(6, 0, 0));
        constexpr const char* cars[][2] = {{"SandSaloon", "saloon_sand"},
                                           {"PlumHatchback", "hatchback_plum"},
                                           {"OliveHatchback", "hatchback_olive"},
                                           {"DeliveryVan", "delivery_van"}};
        for (int i = 0; i < 40; ++i)
        {
            const auto& [prop, model] = cars[i % 4];
            // Even numbers stand on the left, odd ones on the right, and each pair is 6 further
            // on: car 5 is at x = 4, z = 12. With four models in turn, the first and third are
            // always on the left.
            const engine::Vector3 place{i % 2 ? 4.0f : -4.0f, 0, float(i / 2) * 6};
            for (const std::string& part : {std::string("models/") + model, std::string("templates/ground_shadow")})
                engine::Template::Copy(part, {.position = place, .parent = inParts.Get()});
            engine::Template::Copy(std::string("Prefabs/PerLevel/Props/") + prop, {.position = place, .parent = merged.Get()});
        }
        world.Frame();
    }
    // Until the first call neither root has been switched off, so both sets stand in the same
    // place.
    void Show(bool isMerged)
    {
        merged->SetActive(isMerged);
        inParts->SetActive(!isMerged);
    }

private:
    engine::Handle<engine::SceneObject> inParts, merged;
};
}
