/*
 * Keeps the swatches in step with the vehicle on the stage, and gives that vehicle the colour that
 * is picked. A press or a key ends in HandleGarageColorButtonPressed, which moves the indicator,
 * hands the index to the vehicle and then raises GarageVehicleColorChanged. A change of vehicle
 * only repaints the first swatch and moves the indicator. A colour's index is its position in
 * garageColors, so reordering the swatches in the scene changes what a stored index means.
 */
#include "GarageColorsList.h"

#include "GarageManager.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "engine/sprite/SpritePlane.h"
#include "menus/EnterKey.h"
#include "ui/input/ObserverCollider.h"
#include "ui/tweens/Animator.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<GarageColor, GarageColorsList> registered;
constexpr float indicatorTime = 0.25f; // seconds
}

void GarageColor::Describe(Fields<GarageColor>& fields) { fields.Base<ButtonCommand>().Add<&GarageColor::sprite>(); }

void GarageColor::Init(int index)
{
    id = index;
    SetColorValue(sprite->Color());
}

void GarageColor::SetColorValue(const Color& value)
{
    // The alpha is dropped, so a half-transparent sprite still gives an opaque paint.
    colorValue = value.WithAlpha(1);
    sprite->SetColor(colorValue);
}

void GarageColor::HandlePressed(Button&) { GarageColorButtonPressed.Raise(id); }

void GarageColorsList::Describe(Fields<GarageColorsList>& fields) { fields.Add<&GarageColorsList::currentColorIndicator>(); }

Handle<GarageColorsList> GarageColorsList::Instance() { return World::Current().Find<GarageColorsList>(Including::Inactive); }

void GarageColorsList::OnCreate()
{
    // Children without a GarageColor take no number: swatch, label, swatch become 0, none, 1.
    for (const Handle<SceneObject>& child : Object().Children())
        if (const Handle<GarageColor> color = child->Get<GarageColor>())
        {
            color->Init(int(garageColors.size()));
            On(color->GarageColorButtonPressed, &GarageColorsList::HandleGarageColorButtonPressed);
            garageColors.push_back(color);
        }
}

void GarageColorsList::OnStart()
{
    // Without a picker no handler is attached. Instance() still finds the switched-off object,
    // because it includes inactive ones.
    const Handle<GarageManager> garage = GarageManager::Instance();
    if (!garage || !garage->colorPicker)
        return Object().SetActive(false);
    On(garage->GarageVehicleChanged, [this](GarageVehicle& vehicle) { HandleGarageVehicleChange(vehicle); });
    if (const Handle<GarageVehicle> vehicle = GarageVehiclesList::Instance()->CurrentGarageVehicle())
    {
        HandleGarageVehicleChange(*vehicle);
        HandleGarageColorButtonPressed(vehicle->CurrentColorID()); // when the colour was first set, the swatches didn't exist yet
    }
}

/// The keys up and down go through the colours, as left and right do through the vehicles.
void GarageColorsList::OnUpdate()
{
    const Handle<GarageVehicle> vehicle = GarageVehiclesList::Instance()->CurrentGarageVehicle();
    // At colour 2, Down gives 3 and Up gives 1; both in the same frame cancel out. Up at 0 gives
    // -1, which GetColor rejects, so the keys don't wrap around.
    const int next = vehicle ? vehicle->CurrentColorID() + int(Input().WentDown(Key::Down)) - int(Input().WentDown(Key::Up)) : 0;
    if (vehicle && next != vehicle->CurrentColorID() && GetColor(next) &&
        PlaceToPress(*garageColors[std::size_t(next)]->Get<ObserverCollider>()))
        HandleGarageColorButtonPressed(next);
}

std::optional<Color> GarageColorsList::GetColor(int id) const
{
    return id >= 0 && id < int(garageColors.size()) ? std::optional(garageColors[std::size_t(id)]->ColorValue()) : std::nullopt;
}

void GarageColorsList::HandleGarageColorButtonPressed(int id)
{
    MoveIndicator(id);
    if (const Handle<GarageVehicle> vehicle = GarageVehiclesList::Instance()->CurrentGarageVehicle())
        vehicle->SetCurrentColorID(id);
    GarageVehicleColorChanged.Raise(id);
}

void GarageColorsList::HandleGarageVehicleChange(const GarageVehicle& vehicle)
{
    // Index 0 stands for the vehicle's own colour in GarageVehicle::SetCurrentColorID too, so the
    // first swatch has to follow each vehicle.
    if (!garageColors.empty())
        garageColors.front()->SetColorValue(vehicle.defaultColor);
    MoveIndicator(vehicle.CurrentColorID());
}

void GarageColorsList::MoveIndicator(int id)
{
    if (!currentColorIndicator || !GetColor(id))
        return;
    Vector3 to = garageColors[std::size_t(id)]->Object().LocalPosition();
    // The indicator keeps its own depth and moves only in the plane of the swatches.
    to.z = currentColorIndicator->LocalPosition().z;
    if (IsActiveAndEnabled())
        StartRoutine(AnimationContainers::Animator::MoveToRealTime(currentColorIndicator, to, indicatorTime, Ease::EaseOutExpo),
                     "indicator");
    else
        currentColorIndicator->SetLocalPosition(to);
}
}
