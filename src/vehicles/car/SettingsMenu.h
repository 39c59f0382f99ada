#pragma once

#include "engine/math/Rect.h"
#include "engine/object/Component.h"

namespace Trevalo
{
class Arcader;
class CarController;
class CarDynamics;
class Drivetrain;

/// For developers: tunes a car while it drives. B opens the window, G shows the wheels' forces, F1 slows down time, R turns the car upright
/// and, with shift, restores its shape. While shift is held the car launches with full power, and the handbrake switches the driving aids
/// off. The car's arcade helper starts switched off, to show how the car drives without it.
class SettingsMenu : public engine::Component
{
public:
    engine::Handle<engine::SceneObject> selectedCar;
    bool isEnabled = false; ///< the window is open

    static void Describe(engine::Fields<SettingsMenu>& fields);

protected:
    void OnUpdate() override;
    void OnGui() override;

private:
    void Bind();
    void HandleKeys();
    void Launch();
    void WatchHandbrake();
    void WatchRollOver();
    void SetUpright();

    // One tab of the window each.
    void EngineTab();
    void TransmissionTab();
    void SuspensionsTab();
    void BrakesTab();
    void TiresTab();
    void BodyTab();
    void AssistanceTab();

    /// A value with buttons for less and more, by a tenth of itself or by `step`.
    void Slider(const std::string& name, float& value, const char* unit = "", float step = 0);
    void Switch(const std::string& name, bool& value);
    /// A button that steps through the first `count` values.
    template <class E>
    void Choice(const std::string& name, E& value, int count);
    engine::Rect NextRow();

    engine::Handle<engine::SceneObject> bound; ///< the car that the next four belong to
    engine::Handle<CarDynamics> carDynamics;
    engine::Handle<Drivetrain> drivetrain;
    engine::Handle<CarController> carController;
    engine::Handle<Arcader> arcader; ///< may be missing

    int GridInt = 0; ///< the chosen tab
    int row = 0;
    bool changed = false; ///< in this frame
    float engageRPM = 0;
    bool launches = false;
    float handbrakeTime = 0; ///< seconds since it was pulled; 0: the aids are as they were
    bool ESPStateChanged = false, ABSStateChanged = false, steerAssistanceStateChanged = false, TCSChanged = false, ESPChanged = false;
    float rollOverTime = 0;
};
}
