#include "CameraFreeMove.h"
#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "ClearView.h"
#include "WorthSeeing.h"
#include "base/util/Util.h"
#include "engine/math/Approach.h"
#include "engine/math/Degrees.h"
#include "engine/math/Vector2.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/LensFlare.h"
#include "mission/CrashHandling.h"
#include "mission/recording/GameStateRecorder.h"
#include "ui/tweens/Tween.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/boats/Boat.h"
#include "vehicles/driver/PlayerInput.h"

#include <cmath>

using namespace engine;
using AnimationContainers::TimeMode;
using AnimationContainers::Tween;

namespace Trevalo
{
namespace
{
constexpr float overIt = 0.5f; ///< metres above the point of a crash, which the two objects hide
constexpr float beside = 0.2f; ///< metres beside the vehicle
constexpr float clock = 0.54f; ///< where the HUD's plates begin, as a fraction of the way from the middle of the picture to its upper edge

/// Turns the outside camera to what matters at the moment: what the vehicle has hit, or whom it is helping. The player can still look
/// elsewhere.
class CameraAttention : public Component
{
public:
    float standing = 0; ///< m/s below which the vehicle counts as standing
    float settled = 0;  ///< seconds that it must stand first, since a player who is still rolling up wants to see the spot
    float leaving = 0;  ///< m/s above which the camera looks at the road again

    // Degrees between the direction to the subject and the look: to either side, and down. In order of preference.
    std::vector<Vector2> crashLooks, personLooks, fireLooks;

    static void Describe(Fields<CameraAttention>& fields)
    {
        using C = CameraAttention;
        fields.Add<&C::standing, &C::settled, &C::leaving, &C::crashLooks, &C::personLooks, &C::fireLooks>();
    }

protected:
    void OnStart() override
    {
        rig = Get<CarCameras>();
        aim = World::Current().NewObject("what the camera looks at");
        glow = World::Current().New<LensFlare>("glow of a crash");
        glow->color = Color::Hex(0xFFC21F);
        glow->brightness = 0;
        On(GameManager::Instance()->VehicleLoaded, [this] {
            shown = Shown::Nothing;
            helped = nullptr;
        });
        On(WorthSeeing::Begins, [this](SceneObject& who, bool person) {
            helped = &who;
            isPerson = person;
        });
        On(WorthSeeing::Ends, [this] { helped = nullptr; });
        if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        {
            On(recorder->StateChanged, &CameraAttention::HandleRecorder);
            On(recorder->TimeSet, [this](float time) {
                if (time < GameStateRecorder::Instance()->RecordingEndTime())
                    LookAhead(); // so that the player sees where to drive on
            });
        }
    }

    void OnUpdate() override
    {
        const Handle<Vehicle> vehicle = PlayersVehicle();
        if (vehicle && IsWatched() && !GameStateRecorder::IsTurningBack())
            WatchRescue(*vehicle);
    }

private:
    enum class Shown
    {
        Nothing,
        Crash,
        Rescue,
    };

    /// Whether the outside camera is in use, and not the cabin's or an aircraft's.
    bool IsWatched() const
    {
        const CameraSettingsManager& cameras = CameraSettingsManager::Instance();
        return cameras.CurrentCamType() == CameraType::Outside && cameras.CarCamera() == rig;
    }

    void HandleRecorder(RecorderState state)
    {
        const Handle<CrashHandling> crashes = CrashHandling::Instance();
        const std::optional<Vector3>& place = GameManager::Instance()->CrashPlace;
        if (state == RecorderState::Recording)
        {
            LookAhead();
            rig->CatchUp(); // the last step back may have been a long one
        }
        else if (state == RecorderState::Idle)
            shown = Shown::Nothing;
        else if (shown != Shown::Crash && crashes && crashes->IsHandlingCrash && place && IsWatched())
            ShowCrash(*place + Vector3::Up() * overIt);
    }

    /// Cuts back instead of gliding, as on the way there, since a house may be in between.
    void LookAhead()
    {
        if (std::exchange(shown, Shown::Nothing) == Shown::Nothing)
            return;
        CameraSettingsManager& cameras = CameraSettingsManager::Instance();
        const RelativeCameraPosition before = cameras.CurrentCameraPosition();
        if (before == RelativeCameraPosition::Free || before == RelativeCameraPosition::Front) // player looked around, or was backing up
            cameras.SetOutsideCameraPosition(RelativeCameraPosition::Back);
        else
            rig->Choose(rig->WishOf(CameraUrgency::Choice));
        rig->SetInPlaceImmediately();
    }

    void WatchRescue(const Vehicle& vehicle)
    {
        const float speed = vehicle.Velocity();
        stoodFor = speed < standing && !SetsOut(vehicle) ? stoodFor + GameTime().Delta() : 0;
        if (shown == Shown::Nothing && helped && stoodFor > settled && !CameraFreeMove::Instance()->IsDragged())
            Show(Shown::Rescue, Rescue(), isPerson ? personLooks : fireLooks);
        if (shown != Shown::Rescue)
            return;
        if (helped && speed < leaving)
            return Aim(Rescue().aim); // boats drift
        shown = Shown::Nothing;
        rig->Want(CameraUrgency::Attention, {});
    }

    /// Boats set out as soon as they are under power, though they hardly move yet.
    static bool SetsOut(const Vehicle& vehicle)
    {
        const PlayerInput& player = PlayerInput::Instance();
        return vehicle.Get<Boat>() && (player.Throttle() > 0 || player.Brakes() > 0);
    }

    static Vector3 MiddleOfVehicle()
    {
        return PlayersVehicle()->Position() + Vector3::Up() * GameManager::Instance()->VehicleSize.cabBounds.extents.y;
    }
    /// Distance at which the vehicle fills a good part of the picture.
    static float UsualDistance()
    {
        const Vector3 half = GameManager::Instance()->VehicleSize.cabBounds.extents;
        return 2.5f * half.z + 2.6f * half.y + 1;
    }

    /// Shows a person beside the vehicle, or a fire in front of it.
    Subject Rescue() const
    {
        const Layers& layers = Layers::Current();
        const Vector3 middle = MiddleOfVehicle();
        const Vector3 there = helped->Position() + Vector3::Up();
        const Vector3 way = there - middle;
        return {.way = way,
                .aim = middle + way * 0.4f,
                .distance =
                    isPerson ? std::clamp(Length(way) * 0.8f + 5, 0.85f * UsualDistance(), 18.0f) : UsualDistance() + 0.4f * Length(way),
                .points = {{there, layers.Mask({"Default", "Vehicle", "TrafficCar"})}, {middle, layers.Mask({"Default"})}}};
    }

    /// Shows the vehicle and the obstacle side by side.
    void ShowCrash(const Vector3& place)
    {
        const Layers& layers = Layers::Current();
        const Vector3 middle = MiddleOfVehicle(), way = place - middle;
        const float distance = UsualDistance() * 0.85f;
        const float between = GameManager::Instance()->VehicleSize.cabBounds.extents.x + beside; // two wide vehicles hide it by that much
        const LayerMask hiding = layers.Mask({"Default", "Vehicle", "TrafficCar"});
        Show(Shown::Crash,
             {.way = way,
              .aim = place - way * std::min(0.5f, 2.5f / std::max(Length(way), 0.1f)) -
                     Vector3::Up() * (0.08f * distance), // so that the crash appears above the message
              .distance = distance,
              .points = {{place, hiding, between}, {place, hiding}, {middle, layers.Mask({"Default", "TrafficCar"})}},
              .covering = layers.Mask({"Default", "TrafficCar", "Person"})},
             crashLooks);
        rig->SetInPlaceImmediately();
        StartRoutine(Glow(place), "glow");
    }

    void Show(Shown what, const Subject& wanted, const std::vector<Vector2>& aside)
    {
        const float way = Heading(wanted.way);
        const float near = DeltaAngle(way, Heading(rig->Object().Forward())) < 0 ? -1.0f : 1.0f; // the shorter turn first
        std::vector<Look> looks;
        for (const Vector2& each : aside)
            for (const float side : {near, -near})
                looks.push_back({way + side * each.x, each.y});
        look = ClearestLook(wanted, looks);
        shown = what;
        Aim(wanted.aim);
        rig->Want(CameraUrgency::Attention, {.target = aim,
                                             .yawAngle = look.heading,
                                             .pitchAngle = look.pitch,
                                             .distance = wanted.distance,
                                             .pitchAngleMax = 90, // even under a roof, where that may be the best view
                                             .distanceMax = rig->WishOf(CameraUrgency::Vehicle).distanceMax});
    }

    void Aim(const Vector3& place)
    {
        const float rise = shown == Shown::Rescue && !isPerson ? RiseToFire(place) : 0;
        aim->SetPosition(place + Vector3::Up() * rise);
    }

    /// Metres that the camera aims higher, so that the clock hides neither the fire nor a ladder raised to it.
    float RiseToFire(const Vector3& place) const
    {
        const Vector3 middle = MiddleOfVehicle();
        const Vector3 ladder{middle.x, Util::CalculateObjectBounds(PlayersVehicle()->Object()).Max().y, middle.z};
        const Quaternion view = Quaternion::Euler(look.pitch, look.heading, 0);
        const Vector3 up = view * Vector3::Up(), ahead = view * Vector3::Forward();
        const float free = clock * std::tan(rig->camera->fieldOfView / 2 / degreesPerRadian);
        float rise = 0;
        for (const Vector3& top : {ladder, helped->Position() + 2 * Vector3::Up()})
        {
            const Vector3 way = top - place;
            rise = std::max(rise, (Dot(way, up) - free * (rig->distance + Dot(way, ahead))) / (up.y - free * ahead.y));
        }
        return rise;
    }

    /// Flashes where the crash happened.
    Routine Glow(Vector3 place)
    {
        co_await Tween(TimeMode::RealTime, 1.2f, [this, place](float part) {
            glow->Object().SetPosition(place + Normalized(rig->Position() - place) * 0.5f);
            glow->size = 1 + 1.2f * part;
            glow->brightness = std::min(1.0f, 3 * (1 - part));
        });
    }

    Handle<CarCameras> rig;
    Handle<SceneObject> aim;
    Handle<LensFlare> glow;
    Handle<SceneObject> helped;
    bool isPerson = false; ///< whether `helped` is a person, not a fire
    Shown shown = Shown::Nothing;
    float stoodFor = 0; ///< seconds that the vehicle has been standing
    Look look;
};

const Registered<CameraAttention> registered;
}
}
