/*
 * Compares the processor time of a picture between two settings of the same scene and fails when
 * the difference isn't the expected one. Cost times a short run of frames, and both Ratio and the
 * street test keep the smallest of several such timings, so a passing disturbance must spoil every
 * round to count. The limits apply to one setting relative to the other, not to seconds. The
 * street test also compares pixels, so the cheaper street may hardly look different.
 */
#include "engine/TestDisplay.h"
#include "engine/data/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Quality.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "environment/rain/RainSystem.h"
#include "levels/MissionShow.h"

#include <gtest/gtest.h>

#include <ctime>

using namespace engine;
using namespace Trevalo;

namespace
{
/// Seconds of the processor for a picture, drawn without a GPU.
double Cost(TestWorld& world)
{
    const std::clock_t start = std::clock();
    for (int frame = 0; frame < 15; ++frame)
    {
        // A picture that stays the same isn't drawn anew.
        Transform& eye = Camera::Main()->Object();
        // Eight frames go down and seven up, so each call leaves the camera one centimetre lower
        // than it was.
        eye.SetPosition(eye.Position() + Vector3::Up() * (frame % 2 ? 0.01f : -0.01f));
        world.Frame(0.001f);
    }
    return double(std::clock() - start) / CLOCKS_PER_SEC / 15;
}

/// What a picture costs with it, to what it costs without. In turns, and the least of each, since others work here, too.
double Ratio(TestWorld& world, const std::function<void(bool)>& change, float settle)
{
    double least[2]{1e9, 1e9};
    for (int turn = 0; turn < 12; ++turn)
    {
        // Odd turns switch the change on and fill least[1], even ones switch it off and fill
        // least[0]. The last turn is odd, so the change stays on afterwards.
        change(turn % 2);
        // Lets the change take effect before the clock starts, so the transition isn't timed.
        world.Run(settle);
        least[turn % 2] = std::min(least[turn % 2], Cost(world));
    }
    return least[1] / least[0];
}

/// Of a thousand pixels.
double Different(const Texture::Pixels& a, const Texture::Pixels& b)
{
    int different = 0;
    // Goes by pixels of four bytes and leaves out the fourth. Differences of 5, 4 and 3 add up to
    // 12 and don't count yet; 5, 5 and 3 do. The second picture must be at least as large as the
    // first.
    for (std::size_t i = 0; i < a.size(); i += 4)
        different += std::abs(a[i] - b[i]) + std::abs(a[i + 1] - b[i + 1]) + std::abs(a[i + 2] - b[i + 2]) > 12;
    // There are size / 4 pixels, hence 4000 for a share of a thousand. Empty pictures give 0 / 0,
    // which isn't less than any limit, so the expectation fails.
    return 4000.0 * different / double(a.size());
}
}

TEST(PictureCost, AStreetOfParkedCarsIsCheaperWhenEachIsOne)
{
    const TestDisplay display;
    Window window("street", 640, 360);
    Texture::Pixels pictures[2];
    double costs[2];
    for (const bool merged : {false, true})
    {
        TestWorld world;
        View& view = world.Get<View>();
        view.Open(window);
        view.KeepPictures();
        world.New<Light>("sun")->Object().SetEulerAngles({40, 30, 0});
        const Handle<Camera> camera = world.New<Camera>("camera");
        camera->Object().SetTag("MainCamera");
        camera->Object().SetPose({0, 2.5f, -6}, Quaternion::Euler(6, 0, 0));
        constexpr const char* cars[][2] = {{"SandSaloon", "saloon_sand"},
                                           {"PlumHatchback", "hatchback_plum"},
                                           {"OliveHatchback", "hatchback_olive"},
                                           {"DeliveryVan", "delivery_van"}};
        for (int i = 0; i < 40; ++i)
        {
            const auto& [prop, model] = cars[i % 4];
            // Even cars stand on the left, odd ones on the right, in pairs six metres apart: car 5
            // is a PlumHatchback at x = 4, z = 12.
            const Vector3 place{i % 2 ? 4.0f : -4.0f, 0, float(i / 2) * 6};
            merged ? Template::Copy(std::string("Prefabs/PerLevel/Props/") + prop, {.position = place})
                   : Template::Copy(std::string("models/") + model, {.position = place});
            if (!merged)
                Template::Copy("templates/ground_shadow", {.position = place});
        }
        Quality::Current().Select(0);
        world.Run(0.2f);
        // Taken before Cost moves the camera, so that both pictures show the street from the same
        // pose.
        pictures[merged] = view.Picture()->Bytes();
        costs[merged] = 1e9;
        for (int round = 0; round < 6; ++round)
            costs[merged] = std::min(costs[merged], Cost(world));
    }
    EXPECT_LT(Different(pictures[0], pictures[1]), 1);
    EXPECT_LT(costs[1], costs[0]) << "seconds a picture";
    RecordProperty("merged", std::to_string(costs[1] / costs[0]));
}

TEST(PictureCost, ASlowMachineGainsByAShorterView)
{
    const TestDisplay display;
    MissionShow show("level04");
    show.Load();
    Quality::Current().Select(0);
    show.world.Run(0.5f);
    // The ratio is near to far, so the limit below asks for a saving of more than three percent.
    const double ratio = Ratio(show.world, [](bool isNear) { Camera::Main()->farClip = isNear ? 150 : 700; }, 0.05f);
    EXPECT_LT(ratio, 0.97);
    RecordProperty("near", std::to_string(ratio));
}

TEST(PictureCost, AStormTakesAFifthAtMost)
{
    const TestDisplay display;
    MissionShow show("level19");
    show.Load();
    Quality::Current().Select(0);
    Weather::RainSystem& rain = *Weather::RainSystem::Instance();
    rain.customStormSteering = true;
    const double ratio = Ratio(show.world, [&](bool storms) { rain.SetStormPower(storms ? 1 : 0); }, 0.3f);
    EXPECT_LT(ratio, 1.2);
    RecordProperty("storm", std::to_string(ratio));
}
