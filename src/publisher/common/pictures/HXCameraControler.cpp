/*
 * Draws tappable pictures over the scene through a second camera and a layer of their own. The
 * controller sets up the camera and a touch observer for the same layer, and follows the size of
 * the screen in OnUpdate. Users count themselves in and out, and the camera is on while the count
 * is above 0. A picture is a scaled square with its own material, whose collider passes on taps.
 */
#include "HXCameraControler.h"

#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/ResourceStore.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/sprite/HitBox.h"
#include "publisher/common/PartOfSdk.h"
#include "ui/input/DragObserver.h"
#include "ui/input/ObserverCollider.h"

using TXSDK::Utils::TXLogger;
using TXSDK::Utils::Enums::HXLogLevel;

namespace
{
const engine::Registered<HXCameraControler, HXOverlayPicture> registered;

// Shared by camera, observer and pictures; a picture on another layer would be neither drawn nor
// touched. Bit 31 is the top bit of a 32-bit mask, hence 1u in the shifts.
constexpr int overlayLayer = 31;
constexpr float depth = 400;
}

engine::Handle<HXCameraControler> HXCameraControler::Instance() { return PartOfSdk<HXCameraControler>("NorvelCamera"); }

void HXCameraControler::OnCreate()
{
    norvelCamera = Object().Add<engine::Camera>();
    norvelCamera->orthographic = true;
    norvelCamera->nearClip = 1;
    norvelCamera->farClip = depth;
    norvelCamera->order = 20;
    // Clearing the depth alone keeps what is already drawn, yet none of it can hide the overlay.
    norvelCamera->clear = engine::Camera::Clear::Depth;
    norvelCamera->layers = 1u << overlayLayer;
    norvelCamera->SetEnabled(false);
    FitToScreen();
    const engine::Handle<engine::SceneObject> touches = engine::World::Current().NewObject("DragObserverHXGUI", &Object());
    // Kept inactive until camera, mask and depth are set, so that the observer doesn't run without
    // them.
    touches->SetActive(false);
    const engine::Handle<Trevalo::DragObserverHXGUI> observer = touches->Add<Trevalo::DragObserverHXGUI>();
    observer->Cam = norvelCamera;
    observer->LayerMask = 1u << overlayLayer;
    observer->RayDepth = depth;
    touches->SetActive(true);
}

void HXCameraControler::FitToScreen()
{
    size = {float(engine::Screen::Current().width), float(engine::Screen::Current().height)};
    // The orthographic size is half the visible height: 540 for a screen 1080 pixels high makes
    // one unit one pixel.
    norvelCamera->orthographicSize = size.y / 2;
}

void HXCameraControler::OnUpdate()
{
    const engine::Vector2 before = size;
    FitToScreen();
    if (before != size)
    {
        TXLogger::Info("Screen size changed. New camera size: " + engine::ToText(size.y / 2) + " (was: " + engine::ToText(before.y / 2) +
                       "). Time: " + engine::ToText(GameTime().Now()));
        ScreenChanged.Raise(size);
    }
}

void HXCameraControler::EnableNorvelCamera()
{
    norvelCamera->SetEnabled(++cameraSemafor > 0);
    TXLogger::Info("HXCameraControler EnableNorvelCamera " + engine::ToText(cameraSemafor), HXLogLevel::LOW);
}

void HXCameraControler::DisableNorvelCamera()
{
    // Of two users, the first to leave lowers the count to 1 and the camera stays on; the second
    // switches it off. Each call must match an earlier EnableNorvelCamera.
    norvelCamera->SetEnabled(--cameraSemafor > 0);
    TXLogger::Info("HXCameraControler DisableNorvelCamera " + engine::ToText(cameraSemafor), HXLogLevel::LOW);
}

void HXOverlayPicture::Describe(engine::Fields<HXOverlayPicture>& fields)
{
    fields.Add<&HXOverlayPicture::picture, &HXOverlayPicture::color>();
}

engine::Handle<HXOverlayPicture> HXOverlayPicture::New(const std::string& name, engine::SceneObject& parent)
{
    const engine::Handle<engine::SceneObject> object = engine::World::Current().NewObject(name, &parent);
    object->SetLayer(overlayLayer);
    const engine::Handle<HXOverlayPicture> made = object->Add<HXOverlayPicture>();
    object->SetActive(false);
    return made;
}

void HXOverlayPicture::OnCreate()
{
    const engine::Handle<engine::MeshRenderer> renderer = Object().Add<engine::MeshRenderer>();
    renderer->SetSharedMesh(engine::Resources().Load<engine::Mesh>("shapes/square"));
    // A new material for each picture, so that its colour and texture can change without affecting
    // the others.
    renderer->SetSharedMaterial(std::make_shared<engine::Material>("2D/UnlitAlpha Opacity"));
    SetColor(color);
    // Without a path the square shows just its colour.
    if (!picture.empty())
        SetPicture(engine::Resources().Load<engine::Texture>(picture));
    Object().Add<engine::HitBox>();
    On(Object().Add<Trevalo::ObserverCollider>()->TouchUp, [this] { Tapped.Raise(); });
}

void HXOverlayPicture::SetPicture(std::shared_ptr<engine::Texture> picture)
{
    Get<engine::MeshRenderer>()->SharedMaterial()->SetTexture(std::move(picture));
}

void HXOverlayPicture::SetColor(const engine::Color& color) { Get<engine::MeshRenderer>()->SharedMaterial()->SetColor(color); }

void HXOverlayPicture::Place(engine::Vector2 middle, engine::Vector2 size, float z)
{
    Object().SetLocalPosition({middle.x, middle.y, z});
    Object().SetLocalScale({size.x, size.y, 1});
}
