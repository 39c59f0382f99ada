#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "mission/GameManager.h"
#include "ui/layout/PlacementManager.h"
#include "vehicles/Vehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float halfResult = 67, margin = 3; ///< units of the GUI
constexpr float usualRoom = 70;              ///< width needed beside the result to show the whole vehicle
constexpr float turning = 0.8f;              ///< seconds

/// Layout of the end screen in GUI units: the vehicle on the left, the result on the right. Both shrink on a narrow screen.
struct Shares
{
    float half = PlacementManager::Instance().ScreenWorldSize().x / 2; ///< of the screen's width
    float size = std::min(1.0f, half * 0.7f / halfResult);
    float result = std::clamp(half - halfResult * size - margin, 0.0f, 40.0f); ///< x of the result's centre, from the screen's centre
    float free = half + result - halfResult * size;                            ///< width left free at the left edge
};

/// Moves the result to one side of the screen and leaves the other one to the vehicle.
class ResultAside : public Component
{
protected:
    void OnLateUpdate() override
    {
        const Shares shares;
        Vector3 place = Position();
        place.x = shares.result;
        Object().SetPosition(place);
        Object().SetLocalScale({shares.size, shares.size, 1});
    }
};

/// Draws a part of the vehicle in its last pose.
class StillPart : public Renderer
{
public:
    std::shared_ptr<Mesh> mesh;
    Matrix4 pose;

    std::shared_ptr<Mesh> DrawnMesh() const override { return mesh; }
    Matrix4 DrawnPose() const override { return pose; }
};

/// Keeps the last view of the mission behind its result. The vehicle itself is gone by then, so frozen copies of its parts are drawn beside
/// the result.
class LastPicture : public Component
{
protected:
    void OnStart() override
    {
        const Handle<GameManager> game = GameManager::Instance();
        On(game->GameFinished, [this] {
            since = GameTime().RealNow(); // not at the end of play: someone may still climb out of the vehicle, or talk
            KeepVehicle();
        });
        On(game->VehicleLoaded, &LastPicture::Forget);
        camera = CameraSettingsManager::Instance().CarCamera()->camera;
        On(camera->BeforeDraw, &LastPicture::LookAside);
    }

private:
    void KeepVehicle()
    {
        const Handle<Vehicle> vehicle = GameManager::Instance()->Vehicle;
        if (!vehicle)
            return;
        still = World::Current().NewObject("last picture");
        for (const Handle<Renderer>& part : vehicle->Object().Root().FindAllBelow<Renderer>())
        {
            if (!part->IsEnabled() || !part->DrawnMesh())
                continue;
            const Handle<SceneObject> object = World::Current().NewObject("part", still);
            object->SetLayer(part->Object().Layer());
            const Handle<StillPart> copy = object->Add<StillPart>();
            copy->mesh = part->DrawnMesh();
            copy->pose = part->DrawnPose();
            copy->SetSharedMaterials(part->SharedMaterials());
            copy->perDraw = part->perDraw;
            copy->castsShadows = part->castsShadows;
        }
    }

    void Forget()
    {
        if (still)
            still->Destroy();
        if (since.has_value() && !camera->invertCulling)
            camera->ResetProjection();
        since.reset();
    }

    /// Shifts the view so that the vehicle moves to the centre of the space beside the result.
    void LookAside()
    {
        if (!since)
            return;
        const Shares shares;
        const float time = Clamp01((GameTime().RealNow() - *since) / turning), turned = time * time * (3 - 2 * time);
        const float aside = shares.free / 2 / shares.half - 1, size = Lerp(1.0f, std::min(1.0f, shares.free / usualRoom), turned);
        if (!camera->invertCulling)
            camera->ResetProjection(); // for a mirrored view InvertCamera has just reset it
        camera->SetProjection(Matrix4::Pose({aside * turned, 0, 0}, {}, {size, size, 1}) * camera->Projection());
    }

    Handle<Camera> camera;
    Handle<SceneObject> still;
    std::optional<float> since; ///< real time at which the result appeared
};

const Registered<ResultAside, LastPicture> registered;
const Registered<StillPart> part;
}
}
