/*
 * Puts a boat on a wide box of water and prints how it lies at rest, gathers speed, turns and
 * stops. Sea builds the world and drives the boat through the remote values of PlayerInput. The
 * test has no expectations, and GoogleTest skips it because of the DISABLED_ prefix unless
 * disabled tests are asked for. Its result is the printed table.
 */
#include "controls/PlayerInput.h"
#include "engine/TestWorld.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Template.h"
#include "environment/WaterSurface.h"
#include "vehicles/other/boat/BoatController.h"

#include <gtest/gtest.h>

#include <numbers>

using namespace engine;
using namespace Trevalo;

namespace
{
/// A boat alone at sea, driven without a screen.
struct Sea
{
    explicit Sea(const std::string& model)
    {
        const Handle<SceneObject> sea = world.NewObject("sea");
        sea->SetLayer(Layers::Current().Index("WaterSurface"));
        // The box is 100 high, so with its centre at -50 the surface lies at height 0.
        sea->SetPosition({0, -50, 0});
        const Handle<BoxCollider> water = sea->Add<BoxCollider>();
        water->SetSize({4000, 100, 4000});
        // A solid box would carry the hull like a floor. A trigger lets it sink in.
        water->SetTrigger(true);
        sea->Add<WaterSurface>();
        boat = Template::Copy("vehicles/" + model)->Get<BoatController>();
        PlayerInput::Instance().SetUseRemote(true);
        world.Run(3);
    }
    void Drive(float throttle, float brakes, float steer, float seconds)
    {
        PlayerInput& input = PlayerInput::Instance();
        input.SetThrottle(throttle);
        input.SetBrakes(brakes);
        input.SetSteer(steer);
        world.Run(seconds);
    }
    float Speed() const { return Length(boat->Rigid()->Velocity()); }
    Vector3 Angles() const
    {
        const Vector3 a = boat->Rigid()->Rotation().EulerAngles();
        // Turns 350 into -10, so that a small tilt to either side reads as a small number.
        const auto fold = [](float v) { return v > 180 ? v - 360 : v; };
        return {fold(a.x), fold(a.y), fold(a.z)};
    }

    // The world is declared first and therefore destroyed last, after the handle to the boat in
    // it.
    TestWorld world;
    Handle<BoatController> boat;
};

TEST(Boat, DISABLED_Measure)
{
    for (const char* model : {"inflatable", "dinghy", "patrol_boat", "hovercraft", "fire_boat", "rescue_boat"})
    {
        Sea sea(model);
        std::printf("== %s inertia %.0f %.0f %.0f\n", model, sea.boat->Rigid()->InertiaTensor().x, sea.boat->Rigid()->InertiaTensor().y,
                    sea.boat->Rigid()->InertiaTensor().z);
        const auto tell = [&](const char* what) {
            const Vector3 a = sea.Angles(), p = sea.boat->Position();
            std::printf("%-8s y %.2f pitch %.1f roll %.1f yaw %.1f speed %.1f km/h turn %.2f\n", what, p.y, a.x, a.z, a.y,
                        sea.Speed() * 3.6f, sea.boat->Rigid()->AngularVelocity().y);
        };
        tell("rest");
        for (int i = 0; i < 6; ++i)
        {
            // Short steps come first, while the figures change fastest: three of 1 s, then three
            // of 3 s.
            sea.Drive(1, 0, 0, i < 3 ? 1 : 3);
            tell("ahead");
        }
        for (int i = 0; i < 6; ++i)
        {
            sea.Drive(1, 0, 1, i < 3 ? .7f : 3);
            tell("right");
        }
        // In a steady circle the radius is speed over turning rate: 10 m/s at 0.5 rad/s gives 20
        // m.
        std::printf("radius %.1f\n", sea.Speed() / std::abs(sea.boat->Rigid()->AngularVelocity().y));
        // Brings the boat out of the circle, since the stopping distance is measured as a straight
        // line.
        sea.Drive(1, 0, 0, 8);
        const Vector3 from = sea.boat->Position();
        float t = 0;
        // Brakes in steps of 0.02 s, which is also how finely the time is measured. A printed time
        // of about 20 s means that the limit ended the loop.
        while (sea.boat->ForwardVelo() > 0.2f && t < 20)
        {
            sea.Drive(0, 1, 0, .02f);
            t += .02f;
        }
        std::printf("stops in %.1f m %.1f s\n", Distance(from, sea.boat->Position()), t);
    }
}
}
