/*
 * Experiments with single parts of the engine and the game: free camera movement, wheel physics,
 * comparison of TransformValues and the parking frame. The first two work continuously in their
 * updates, while the last two do all their work once in OnStart. CarTest is also a panel: its
 * update drives the wheels and measures, and its Draw shows the result and flips the switch that
 * the next update obeys.
 */
#include "ToolPanel.h"
#include "base/records/TransformValue.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/gui/Gui.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/WheelCollider.h"
#include "engine/scene/Template.h"
#include "navigation/FrameVisual.h"

#include <algorithm>

using namespace engine;

// Small tools for trying parts of the engine and the game. Only scenes name them.
namespace Testing::Small
{
namespace
{
/// Flies through the scene: the mouse looks, the driving keys move.
class FlyThrough : public Component
{
public:
    float lookSpeed = 15;
    float moveSpeed = 15;

    static void Describe(Fields<FlyThrough>& fields) { fields.Add<&FlyThrough::lookSpeed, &FlyThrough::moveSpeed>(); }

protected:
    void OnUpdate() override
    {
        // With the default look speed, one unit of mouse movement turns by 0.05 * 15 = 0.75
        // degrees.
        const Vector2 mouse = Input().MouseMove() * 0.05f;
        yaw += mouse.x * lookSpeed;
        // The limit stops the view at straight up and straight down, so it can't tip over.
        pitch = std::clamp(pitch + mouse.y * lookSpeed, -90.0f, 90.0f);
        // Pitch is applied first and yaw then turns the result around the upright axis, which
        // keeps the horizon level. In the reverse order the view would roll. Both angles start at
        // 0, so the first update replaces the rotation set in the scene.
        Object().SetLocalRotation(Quaternion::AngleAxis(yaw, Vector3::Up()) * Quaternion::AngleAxis(pitch, {-1, 0, 0}));
        const Vector3 way = Object().Forward() * Input().Axis("Vertical") + Object().Right() * Input().Axis("Horizontal");
        Object().SetPosition(Position() + way * moveSpeed);
    }

private:
    float yaw = 0, pitch = 0;
};

/// Accelerates a car with simple wheels to a speed, and measures its braking distance.
class CarTest : public ToolPanel
{
public:
    Handle<RigidBody> body;
    std::vector<Handle<WheelCollider>> wheels; ///< four; the first two drive
    float velo = 15;                           ///< metres a second
    float motor = 400;
    float brake = 4000;
    bool startbreak = false;
    float currentVelo = 0;
    float distance = 0; ///< metres since the brakes were applied

    static void Describe(Fields<CarTest>& fields)
    {
        using C = CarTest;
        fields.Base<ToolPanel>().Add<&C::body, &C::wheels, &C::velo, &C::motor, &C::brake, &C::startbreak, &C::currentVelo, &C::distance>();
    }

protected:
    // Gives the first update a place to measure from; if braking is on from the start, the
    // distance would otherwise include the way from the origin.
    void OnStart() override { lastPos = body->Position(); }
    void OnUpdate() override
    {
        currentVelo = Length(body->Velocity());
        for (std::size_t i = 0; i < wheels.size(); ++i)
        {
            // The motor cuts out at the wanted speed and comes back below it, so the car hovers
            // around that speed until the brakes are applied.
            wheels[i]->motorTorque = i < 2 && !startbreak && currentVelo < velo ? motor : 0;
            wheels[i]->brakeTorque = startbreak ? brake : 0;
        }
        // Adds up the steps between updates, so a curved path counts with its full length. Driving
        // again resets it to 0.
        distance = startbreak ? distance + Distance(body->Position(), lastPos) : 0;
        // Also kept up to date while driving, so that the first braking step covers one update and
        // not the whole drive.
        lastPos = body->Position();
    }
    void Draw() override
    {
        Gui& gui = Gui::Current();
        gui.Box(Row(0.2f, 0.05f), ToText(currentVelo, 1) + " m/s, stopped in " + ToText(distance, 1) + " m");
        startbreak ^= gui.Button(Row(0.2f, 0.05f), startbreak ? "drive" : "brake");
    }

private:
    Vector3 lastPos;
};

/// Logs whether TransformValues compare as equal.
class TransformValueTest : public Component
{
protected:
    void OnStart() override
    {
        const TransformValue v1({0, 10.345f, 0}, {}, {1, 1, 1}), v2 = v1, v3(Object());
        const auto tell = [](const char* what, bool isTrue) { Log().Info(what + ToText(isTrue)); };
        tell("v1 == v2 ", v1 == v2);
        tell(" v2 == v3 ", v1 == v3);
        // The search compares by value, so the separate copy v2 can be found although only v1 was
        // put in.
        const std::vector dictionary{v1};
        for (const auto& [what, value] :
             {std::pair{"dic has v1 ", v1}, {" dic contains v2 ", v2}, {" dic contains random ", TransformValue()}})
            tell(what, std::ranges::count(dictionary, value) > 0);
    }
};

/// Shows a parking frame of two metres.
class FrameTest : public Component
{
public:
    std::shared_ptr<Template> frame;

    static void Describe(Fields<FrameTest>& fields) { fields.Add<&FrameTest::frame>(); }

protected:
    void OnStart() override
    {
        const Handle<SceneObject> copy = frame->Copy({.parent = &Object()});
        // The size is set on the copy, not on the template.
        copy->FindBelow<Trevalo::FrameVisual>()->SetSize({2, 2, 2});
    }
};

const Registered<FlyThrough, CarTest, TransformValueTest, FrameTest> registered;
}
}
