/*
 * Lists what a rewind has to bring back for a wheeled vehicle, and clears what must not survive
 * the jump back in time. Most values are given as a reader, which samples the present, and a
 * writer, which puts a recorded sample back. Components are looked up one by one and skipped if
 * absent, so the same code serves a trailer.
 */
#include "KeltoCarStateRecorder.h"

#include "GearStick.h"
#include "engine/render/ParticleSystem.h"
#include "vehicles/VehicleEffectsManager.h"
#include "vehicles/wheeled/Axles.h"
#include "vehicles/wheeled/Drivetrain.h"
#include "vehicles/wheeled/SoundController.h"
#include "vehicles/wheeled/TouchScreenCarController.h"
#include "vehicles/wheeled/Wheel.h"
#include "vehicles/wheeled/WheeledVehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
// Adds nothing to its base; it is a type of its own so that it can be registered beside it.
class KeltoBikeStateRecorder : public KeltoCarStateRecorder
{
};

const Registered<KeltoCarStateRecorder, KeltoBikeStateRecorder> registered;
}

void KeltoCarStateRecorder::ListValues()
{
    Frames(LiveState(Object()));
    if (const Handle<Drivetrain> drivetrain = Get<Drivetrain>())
        ListGears(drivetrain);
    if (const Handle<TouchScreenCarController> controller = Get<TouchScreenCarController>())
        ListTargetGear(controller);
    if (const Handle<WheeledVehicle> car = Get<WheeledVehicle>())
        Changes<&WheeledVehicle::LeftBlinkers, &WheeledVehicle::RightBlinkers, &WheeledVehicle::Seatbelts>(*car);
}

/// The engaged gear. During a shift that is still the old gear, and restoring it cancels the shift.
void KeltoCarStateRecorder::ListGears(Handle<Drivetrain> drivetrain)
{
    // The reader remembers the last gear other than neutral, which is why the lambda is mutable. A
    // shift from 2 to 3 through neutral thus reads 2, 2, 3. A drivetrain that starts in neutral
    // reads neutral until a gear engages.
    Changes(
        [drivetrain, gear = drivetrain->gear]() mutable {
            if (drivetrain->gear != drivetrain->neutral)
                gear = drivetrain->gear;
            return gear;
        },
        [this, drivetrain](int gear) {
            drivetrain->changingGear = false;
            drivetrain->gear = gear;
            // The controller's reverse flag isn't recorded but worked out again from the gear, and
            // only holds with an automatic gearbox that also reverses by itself.
            if (const Handle<TouchScreenCarController> controller = Get<TouchScreenCarController>())
                controller->reverse = gear <= drivetrain->firstReverse && drivetrain->automatic && drivetrain->autoReverse;
        });
}

/// The gear that the driver has selected, and the stick's position for it.
void KeltoCarStateRecorder::ListTargetGear(Handle<TouchScreenCarController> controller)
{
    Changes([controller] { return controller->TargetGear(); },
            [controller](int gear) {
                controller->SetTargetGear(gear);
                const Handle<GearStick> stick = World::Current().Find<GearStick>();
                // For neutral the stick stays where it is, as only its two end states stand for a
                // gear here.
                if (!stick || gear == TouchScreenCarController::neutralValue)
                    return;
                const int state = gear == TouchScreenCarController::targetReverseValue ? stick->minState : stick->maxState;
                // Without the event, as the target gear has just been set above.
                if (stick->State() != state)
                    stick->SetStateWithoutEvent(state);
            });
}

void KeltoCarStateRecorder::StopRewind(float time)
{
    IntervalFrameRecorder::StopRewind(time);
    if (const Handle<SoundController> sound = Get<SoundController>())
        sound->ClearAudio();
    if (const Handle<VehicleEffectsManager> effects = FindBelow<VehicleEffectsManager>())
        effects->StopAllEffects();
    // Particles and skidmarks on the wheels belong to the time that was undone.
    for (const Handle<ParticleSystem>& effect : FindAllBelow<ParticleSystem>())
        effect->Clear();
    if (const Handle<Axles> axles = Get<Axles>())
        for (const Handle<Wheel>& wheel : axles->allWheels)
            wheel->ResetSkidmarks();
}
}
