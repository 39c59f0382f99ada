/*
 * Assembles a drivable car in code: two stacked boxes for the body, matching colliders, four
 * wheels and the driving components. The helpers create child objects, place them in the car's
 * space and give them meshes. The car stays inactive until axles, wheels and centre of mass are
 * connected.
 */
#include "KeltoCar.h"

#include "engine/object/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Shapes.h"
#include "engine/scene/Layers.h"
#include "vehicles/wheeled/AxisCarController.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/CarDynamics.h"
#include "vehicles/wheeled/Drivetrain.h"
#include "vehicles/wheeled/Wheel.h"

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr Vector3 lowerBox{1.5f, 0.5f, 4};
constexpr Vector3 upperBox{lowerBox.x, lowerBox.y * 0.666f, lowerBox.z * 0.5f};
// Half of both heights, so the upper box rests on the lower one: its centre is at about 0.417, its
// underside at 0.25, which is the lower box's top.
constexpr float upperHeight = (lowerBox.y + upperBox.y) / 2;

Handle<SceneObject> AddPart(const char* name, const Handle<SceneObject>& parent, const Vector3& position, const Vector3& scale)
{
    const Handle<SceneObject> part = World::Current().NewObject(name, parent);
    part->SetLocalPosition(position);
    part->SetLocalScale(scale);
    return part;
}

void Show(const Handle<SceneObject>& part, std::shared_ptr<Mesh> mesh)
{
    const Handle<MeshRenderer> renderer = part->Add<MeshRenderer>();
    renderer->SetSharedMesh(std::move(mesh));
    renderer->SetSharedMaterial(std::make_shared<Material>("Standard"));
}

// `side` is -1 for left and 1 for right; `end` is 1 for front and -1 for rear.
Handle<Wheel> AddWheel(const std::string& place, const Handle<SceneObject>& car, float side, float end)
{
    const Handle<Wheel> wheel = World::Current().New<Wheel>("wheel" + place, car);
    // Half a wheel's width inwards puts the outer face level with the body's side. Lengthwise, the
    // wheel sits at 2 - 0.5 = 1.5 from the middle.
    wheel->Object().SetLocalPosition(
        {side * (lowerBox.x * 0.5f - wheel->width * 0.5f), -0.1f, end * (lowerBox.z * 0.5f - lowerBox.z * 0.125f)});
    // A negative index means there is no such layer, and the wheel keeps the one it has.
    if (const int layer = Layers::Current().Index("Wheel"); layer >= 0)
        wheel->Object().SetLayer(layer);
    const float height = 2 * wheel->radius;
    // The scale goes on a child, which leaves the wheel object itself unscaled. It flattens the
    // sphere to the wheel's width.
    wheel->model = AddPart(("model" + place).c_str(), &wheel->Object(), {}, {wheel->width, height, height});
    Show(wheel->model, SphereMesh());
    return wheel;
}
}

Handle<SceneObject> KeltoCar::CreateNewCar()
{
    const Handle<SceneObject> car = World::Current().NewObject("KeltoCar");
    car->SetActive(false); // activated at the end, so that its components are created together
    car->SetLayer(1);
    const Handle<RigidBody> body = car->Add<RigidBody>();
    body->SetMass(1000);
    body->SetAngularDrag(0);

    Show(AddPart("Body", car, {}, lowerBox), BoxMesh());
    Show(AddPart("Body", car, {0, upperHeight, 0}, upperBox), BoxMesh());
    AddPart("ColliderDown", car, {}, lowerBox)->Add<BoxCollider>();
    AddPart("ColliderUp", car, {0, upperHeight, 0}, upperBox)->Add<BoxCollider>();

    const Handle<Axles> axles = car->Add<Axles>();
    axles->frontAxle.leftWheel = AddWheel("FL", car, -1, 1);
    axles->frontAxle.rightWheel = AddWheel("FR", car, 1, 1);
    axles->rearAxle.leftWheel = AddWheel("RL", car, -1, -1);
    axles->rearAxle.rightWheel = AddWheel("RR", car, 1, -1);
    axles->frontAxle.maxSteeringAngle = 33;
    axles->rearAxle.handbrakeFrictionTorque = 1000;
    axles->frontAxle.tires = Tires::competition_front;
    axles->rearAxle.tires = Tires::competition_rear;

    // An empty part at the car's origin, which is also the centre of the lower box.
    car->Add<CarDynamics>()->centerOfMass = AddPart("COG", car, {}, Vector3::One());
    car->Add<Drivetrain>();
    car->Add<AxisCarController>();
    // Must stay last: before this, the components would start without their wheels or centre of
    // mass.
    car->SetActive(true);
    return car;
}
}
