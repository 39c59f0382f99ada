#include "CameraFreeMove.h"
#include "CameraSettingsManager.h"
#include "CarCameras.h"
#include "WorthSeeing.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Environment.h"
#include "mission/CrashHandling.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/Vehicle.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float aside = 65; ///< degrees between the view and the way to what was hit: both are seen
constexpr float personAside = 60;
constexpr float crashPitch = 24; ///< degrees
constexpr float turning = 2.5f;  ///< how fast it turns to somebody, per second

float Heading(const Vector3& way) { return std::atan2(way.x, way.z) * 57.29578f; }
float Wrapped(float angle) { return std::remainder(angle, 360.0f); }

/// Turns the outside camera to what matters just now: what the vehicle has run into, who is being helped, and the way ahead
/// when the player has looked around and drives on.
class CameraAttention : public Component
{
public:
    float patience = 1.2f;  ///< seconds of driving after which it looks ahead again
    float drivingSpeed = 3; ///< m/s

    static void Describe(Fields<CameraAttention>& fields) { fields.Add<&CameraAttention::patience, &CameraAttention::drivingSpeed>(); }

protected:
    void OnStart() override
    {
        rig = Get<CarCameras>();
        GameManager& game = *GameManager::Instance();
        On(game.VehicleLoaded, [this] {
            hit.reset();
            On(GameManager::Instance()->Vehicle->VehicleCollision, [this](const Contact& contact) {
                if (contact.pointCount > 0)
                    hit = contact.points[0].point;
            });
        });
        On(game.LevelLoaded, [this] { helped = nullptr; });
        On(WorthSeeing::Begins, &CameraAttention::Help);
        On(WorthSeeing::Ends, &CameraAttention::Leave);
        if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        {
            On(recorder->StateChanged, &CameraAttention::HandleRecorder);
            On(recorder->TimeSet, [this](float time) {
                if (time < GameStateRecorder::Instance()->RecordingEndTime())
                    LookAhead(); // to choose where to drive on
            });
        }
    }

    void OnUpdate() override
    {
        if (hit && std::exchange(crashed, false)) // the contact is told after the crash that it made
            ShowCrash();
        CameraSettingsManager& cameras = CameraSettingsManager::Instance();
        const Handle<Vehicle> vehicle = PlayersVehicle();
        if (!vehicle || !rig || cameras.CurrentCamType() != CameraType::Outside || GameStateRecorder::IsTurningBack() ||
            GameTime().Delta() == 0)
            return;
        const RelativeCameraPosition now = cameras.CurrentCameraPosition();
        if (helped && (now == RelativeCameraPosition::Back || now == RelativeCameraPosition::Free))
        {
            const Vector3 way = helped->Position() - vehicle->Position();
            const float ahead = Wrapped(Heading(way) - vehicle->Object().EulerAngles().y);
            isTurned = true;
            if (!isPerson)
                return void(Ease(ahead)); // a fire is large: the vehicle stands before it
            if (!between)
                between = World::Current().NewObject("between");
            between->SetPosition(vehicle->Position() + way * 0.6f + Vector3::Up());
            if (rig->target != between)
            {
                rig->target = between; // somebody small: near, and with the vehicle beside
                rig->distance = std::clamp(Length(way) * 0.8f + 4, 7.0f, 18.0f);
                rig->pitchAngle = 20;
                rig->yawAngle += vehicle->Object().EulerAngles().y;
                seenFrom = Heading(way) + (ahead > 0 ? -personAside : personAside);
            }
            Ease(seenFrom);
            return;
        }
        const Handle<CameraFreeMove> hand = CameraFreeMove::Instance();
        const bool drives =
            now == RelativeCameraPosition::Free && (!hand || !hand->IsDragged()) && std::abs(vehicle->DrivingDirection()) > drivingSpeed;
        driving = drives ? driving + GameTime().Delta() : 0;
        if (driving > patience || (isTurned && now == RelativeCameraPosition::Back))
            isTurned = !Ease(0) && isTurned;
    }

    void OnLateUpdate() override
    {
        Environment& sight = Environment::Current();
        const Handle<Vehicle> vehicle = PlayersVehicle();
        const bool isOutside = vehicle && CameraSettingsManager::Instance().CurrentCamType() == CameraType::Outside;
        sight.keptInSight = {};
        if (!isOutside)
            return;
        const Bounds& bounds = GameManager::Instance()->VehicleSize.totalBounds;
        const Vector3 half = bounds.extents;
        const Vector3 middle = vehicle->Position() + Vector3::Up() * half.y;
        sight.keptInSight = {middle.x, middle.y, middle.z, half.y + 0.5f};
        const Vector3 way = Normalized(rig->Position() - middle);
        sight.keptLength =
            std::abs(Dot(way, vehicle->Object().Forward())) * half.z + std::abs(Dot(way, vehicle->Object().Right())) * half.x + 0.4f;
        sight.watcher = rig->camera ? &*rig->camera : nullptr;
    }
    void OnDisable() override { Environment::Current().keptInSight = {}; }

private:
    /// Whether it looks there.
    bool Ease(float yaw)
    {
        const float left = Wrapped(yaw - rig->yawAngle);
        rig->yawAngle += left * -std::expm1(-turning * GameTime().Delta());
        return std::abs(left) < 1;
    }

    void Help(SceneObject& who, bool person)
    {
        isPerson = person;
        helped = &who;
    }
    void Leave()
    {
        helped = nullptr;
        if (std::exchange(isPerson, false) && CameraSettingsManager::Instance().CurrentCamType() == CameraType::Outside)
            CameraSettingsManager::Instance().SetOutsideCameraPosition(RelativeCameraPosition::Back);
    }

    void HandleRecorder(RecorderState state)
    {
        const bool isBack = state == RecorderState::Rewinding || state == RecorderState::ForcingRewind;
        const Handle<CrashHandling> crashes = CrashHandling::Instance();
        if (isBack && !shows && crashes && crashes->IsHandlingCrash)
            crashed = true;
        else if (!isBack)
            LookAhead();
    }
    void LookAhead()
    {
        if (std::exchange(shows, false))
            CameraSettingsManager::Instance().SetOutsideCameraPosition(RelativeCameraPosition::Back);
    }

    /// From the side where one sees more of both.
    void ShowCrash()
    {
        CameraSettingsManager& cameras = CameraSettingsManager::Instance();
        const Handle<Vehicle> vehicle = PlayersVehicle();
        if (!vehicle || !rig || cameras.CurrentCamType() != CameraType::Outside)
            return;
        shows = true;
        const Vector3 from = vehicle->Position() + Vector3::Up() * 1.5f;
        const float way = Heading(*hit - vehicle->Position()), heading = vehicle->Object().EulerAngles().y;
        float best = -1;
        for (const float side : {aside, -aside})
        {
            const float look = way + side;
            const Vector3 back = Quaternion::Euler(crashPitch, look, 0) * Vector3{0, 0, -1};
            const std::optional<Hit> wall = World::Current().Get<Physics>().Raycast({from, back}, rig->distance, 1, Triggers::Ignore);
            const float free = wall ? wall->distance : rig->distance;
            const float worth = free - std::abs(Wrapped(look - heading)) * 0.01f;
            if (worth > best)
            {
                best = worth;
                rig->yawAngle = Wrapped(look - heading);
            }
        }
        rig->pitchAngle = crashPitch;
        rig->target = &vehicle->Object(); // above the panels of the rewind
    }

    Handle<CarCameras> rig;
    std::optional<Vector3> hit;
    Handle<SceneObject> helped;
    float driving = 0;
    bool isTurned = false;
    bool isPerson = false;
    float seenFrom = 0;
    Handle<SceneObject> between; ///< the vehicle and whom it helps
    bool crashed = false;
    bool shows = false;
};

const Registered<CameraAttention> registered;
}
}
