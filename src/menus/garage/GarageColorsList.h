#pragma once

#include "engine/math/Color.h"
#include "ui/input/ButtonCommand.h"

#include <optional>

namespace engine
{
class SpritePlane;
}

namespace Trevalo
{
class GarageVehicle;

/// A swatch of the garage.
class GarageColor : public ButtonCommand
{
public:
    engine::Handle<engine::SpritePlane> sprite;
    engine::Event<int> GarageColorButtonPressed; ///< with the index of the swatch

    static void Describe(engine::Fields<GarageColor>& fields);

    void Init(int index);
    engine::Color ColorValue() const { return colorValue; }
    void SetColorValue(const engine::Color& value);

protected:
    void HandlePressed(Button& pressed) override;

private:
    engine::Color colorValue;
    int id = 0;
};

/// The colour swatches below its object; the first one is the vehicle's own colour. Hidden in garages without a colour picker.
class GarageColorsList : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> currentColorIndicator; ///< moves to the chosen one
    engine::Event<int> GarageVehicleColorChanged;

    static void Describe(engine::Fields<GarageColorsList>& fields);
    static engine::Handle<GarageColorsList> Instance();

    /// None if the swatch doesn't exist any more.
    std::optional<engine::Color> GetColor(int id) const;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void HandleGarageColorButtonPressed(int id);
    void HandleGarageVehicleChange(const GarageVehicle& vehicle);
    void MoveIndicator(int id);

    std::vector<engine::Handle<GarageColor>> garageColors;
};
}
