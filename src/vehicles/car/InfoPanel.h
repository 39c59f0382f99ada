/*
 * Declares a panel whose vehicle data, units and text fields are all described as component
 * fields, so that InfoPanel.cpp only has to select an entry and show it.
 */
#pragma once

#include "engine/object/Component.h"
#include "mission/GameTypes.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
/// A panel with a vehicle's data.
class InfoPanel : public engine::Component
{
public:
    struct InputFields
    {
        engine::Handle<engine::TextSprite> speed, steering, axles, weight, lenght;
        static void Describe(engine::Fields<InputFields>& fields);
    };
    // Only appended to the numbers; changing a unit converts nothing.
    struct Units
    {
        std::string speed = "mph";
        std::string weight = "tn";
        std::string length = "m";
        static void Describe(engine::Fields<Units>& fields);
    };
    // One entry for each pair of vehicle type and difficulty, so a vehicle can show other data in
    // another game mode.
    struct VehicleInfo
    {
        GameDifficulty gameMode{};
        VehicleType carType{};
        float speed = 0;
        std::string steering;
        float length = 0;
        float weight = 0;
        // At 0 or below, the axle text is hidden.
        float axles = 0;
        static void Describe(engine::Fields<VehicleInfo>& fields);
    };

    InputFields inputFields;
    Units units;
    VehicleType previewCarType{};
    std::vector<VehicleInfo> vehicleInfos;

    static void Describe(engine::Fields<InfoPanel>& fields);

    void LoadCarInfo(VehicleType type, GameDifficulty difficulty);
    void ApplyInfo(const VehicleInfo& info);
};
}
