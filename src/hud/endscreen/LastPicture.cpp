#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "engine/math/Approach.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "mission/GameManager.h"
#include "vehicles/Vehicle.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
constexpr float halfHeight = 60, halfResult = 67, margin = 3; ///< units of the GUI
constexpr float turning = 1.2f;                               ///< seconds

float HalfScreen() { return halfHeight * Screen::Current().Aspect(); }

/// Right of the middle of the screen, as far as there is room.
float PlaceOfResult() { return std::clamp(HalfScreen() - halfResult - margin, 0.0f, 40.0f); }

/// The result of a mission leaves the other side of the screen to the vehicle.
class ResultAside : public Component
{
protected:
    void OnLateUpdate() override
    {
        Vector3 place = Position();
        place.x = PlaceOfResult();
        Object().SetPosition(place);
    }
};

/// A part of the vehicle as it was last seen.
class StillPart : public Renderer
{
public:
    std::shared_ptr<Mesh> mesh;
    Matrix4 pose;

    std::shared_ptr<Mesh> DrawnMesh() const override { return mesh; }
    Matrix4 DrawnPose() const override { return pose; }
};

/// The last picture of a mission stays behind its result: the vehicle is gone by then, but one still sees it, beside the result.
class LastPicture : public Component
{
protected:
    void OnStart() override
    {
        const Handle<GameManager> game = GameManager::Instance();
        On(game->EndGameAnimationStarted, [this] { since = GameTime().RealNow(); });
        On(game->GameFinished, &LastPicture::KeepVehicle);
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

    /// The vehicle goes to the middle of what the result leaves free.
    void LookAside()
    {
        if (!since)
            return;
        const float share = Clamp01((GameTime().RealNow() - *since) / turning), half = HalfScreen();
        const float free = std::max((PlaceOfResult() - halfResult - half) / 2 / half, -0.66f);
        if (!camera->invertCulling)
            camera->ResetProjection(); // else it was made anew just before
        camera->SetProjection(Matrix4::Pose({free * share * share * (3 - 2 * share), 0, 0}, {}) * camera->Projection());
    }

    Handle<Camera> camera;
    Handle<SceneObject> still;
    std::optional<float> since; ///< the end began
};

const Registered<ResultAside, LastPicture> registered;
const Registered<StillPart> part;
}
}
