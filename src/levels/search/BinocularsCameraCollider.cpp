/*
 * Turns touches, keys and gamepad presses into movements of the binoculars and taps on targets.
 * When a level has loaded, HandleLevelLoaded switches between the search view and the driving HUD,
 * and in some levels starts an animated hint. The Binoculars element announces itself through
 * InitBinoculars; until then, input has no effect. The enabled state of the hit box doubles as the
 * sign that a search is on: ShowGlasses sets it, and OnUpdate reads it before it accepts keys.
 */
#include "BinocularsCameraCollider.h"

#include "Binoculars.h"
#include "engine/data/Log.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Screen.h"
#include "engine/sprite/HitBox.h"
#include "levels/ClickableTarget.h"
#include "mission/GameManager.h"
#include "ui/input/DragObserver.h"
#include "ui/layout/PlacementManager.h"
#include "ui/tweens/StageObjectAnimation.h"
#include "vehicles/driver/InputManager.h"

#include <algorithm>
#include <array>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BinocularsCameraCollider> registered;
constexpr std::array levelsWithHint{"level02", "level04", "level05a"};
constexpr float farthest = 2000; // metres
constexpr float turnSpeed = 25;  // degrees a second, with keys

// Returns a number, so that opposite directions can be subtracted and cancel each other when held
// together.
float Held(Key first, Key second) { return Input().IsHeld(first) || Input().IsHeld(second) ? 1.0f : 0.0f; }
}

void BinocularsCameraCollider::Describe(Fields<BinocularsCameraCollider>& fields)
{
    using B = BinocularsCameraCollider;
    fields.Base<TouchSurface>()
        .Add<&B::binocularColliders, &B::hidden, &B::tapIndicator, &B::tutorial, &B::tapTutorialOff, &B::tapTutorialOn, &B::smooth>();
}

Handle<BinocularsCameraCollider> BinocularsCameraCollider::Instance() { return World::Current().Find<BinocularsCameraCollider>(); }

void BinocularsCameraCollider::OnStart()
{
    TouchSurface::OnStart();
    if (const Handle<GameManager> game = GameManager::Instance())
    {
        On(game->LevelLoaded, &BinocularsCameraCollider::HandleLevelLoaded);
        On(game->LevelPreload, [this] { Show(false); });
        On(game->EndGameAnimationStarted, [this] { ShowGlasses(false); }); // the time may be up; the HUD leaves by itself
    }
    // The normal state is driving, until a loaded level turns out to be a search.
    Show(false);
}

void BinocularsCameraCollider::InitBinoculars(Handle<Binoculars> element)
{
    Log().Info("Init Binoculars");
    binoculars = element;
}

void BinocularsCameraCollider::SwitchCamera()
{
    Show(false);
    if (binoculars)
        binoculars->ReturnToDefaultCabinCamera();
}

void BinocularsCameraCollider::Show(bool isSearching)
{
    ShowGlasses(isSearching);
    for (const Handle<SceneObject>& part : hidden)
        part->SetActive(!isSearching);
}

/// Outside a search, touches go to the surface behind this one.
void BinocularsCameraCollider::ShowGlasses(bool isSearching)
{
    Get<HitBox>()->SetEnabled(isSearching);
    if (binocularColliders)
        binocularColliders->SetActive(isSearching);
    // Only switches the hint off. Switching it on is left to HandleLevelLoaded, because most
    // searches may go without it.
    if (!isSearching)
        ShowTutorial(false);
}

void BinocularsCameraCollider::ShowTutorial(bool isShown)
{
    if (tutorial)
        tutorial->SetActive(isShown);
    if (isShown)
        StartRoutine(PlayTapAnim(), "PlayTapAnim");
    else
        StopRoutines("PlayTapAnim");
}

void BinocularsCameraCollider::HandleLevelLoaded()
{
    const bool isSearching = UsesBinoculars();
    Show(isSearching);
    if (!isSearching || !std::ranges::count(levelsWithHint, GameManager::Instance()->CurrentLevelSettings->LevelName))
        return;
    tapTarget = World::Current().Find<ClickableTarget>();
    if (!tapTarget)
        return Log().Error("No tap target for binoculars level!");
    // May be none; PlaceTutorial then doesn't make the hint depend on particles.
    flare = tapTarget->FindBelow<ParticleSystem>();
    ShowTutorial(true);
}

void BinocularsCameraCollider::HandleColliderTouchDown(ObserverTouch& touch)
{
    if (!binoculars)
        return;
    if (tapIndicator)
    {
        // The indicator follows the finger in x and y but keeps its own depth, and with it its
        // order among the other GUI parts.
        const float depth = tapIndicator->Position().z;
        tapIndicator->Object().SetPosition({touch.worldPosition.x, touch.worldPosition.y, depth});
        // Stopped first, so that a quick second tap starts the animation anew.
        tapIndicator->Stop();
        tapIndicator->Play();
    }
    CheckIfHitTarget(touch.position);
    // The view may still be easing after a drag, and a touch holds it where it is.
    binoculars->StopRotation();
}

void BinocularsCameraCollider::CheckIfHitTarget(const Vector3& pixel)
{
    const Ray ray = binoculars->BinocularsCamera()->ScreenRay({pixel.x, pixel.y});
    const Physics& physics = World::Current().Get<Physics>();
    // Solid colliders block the view, while triggers don't. With a wall at 300 metres, the targets
    // are tested only up to 300; with nothing in the way, up to 2000.
    const std::optional<Hit> wall = physics.Raycast(ray, farthest, allLayers, Triggers::Ignore);
    for (const Handle<ClickableTarget>& target : World::Current().FindAll<ClickableTarget>())
        if (target->Object().Tag() == "FinishTrigger" && target->IsHit(ray, wall ? wall->distance : farthest))
            return target->OnGotTapped();
}

void BinocularsCameraCollider::HandleColliderMoving(ObserverTouch& touch)
{
    // With the default `smooth` of 15, a drag of 120 units gives 120 * 15 / 60 = 30 degrees.
    const Vector2 degrees = touch.deltaWorldPosition * (smooth / 60); // independent of the frame rate
    if (binoculars)
        binoculars->Turn(degrees.y, degrees.x);
}

/// With keys or a gamepad, the player aims with the centre of the screen.
void BinocularsCameraCollider::OnUpdate()
{
    if (!binoculars || !Get<HitBox>()->IsEnabled() || InputManager::Profile() != ProfileState::Gameplay)
        return;
    // Scaled by the frame time, unlike a drag: a frame of 0.02 seconds turns by half a degree.
    const float step = turnSpeed * GameTime().Delta();
    const float right = Held(Key::Right, Key::D) - Held(Key::Left, Key::A), up = Held(Key::Up, Key::W) - Held(Key::Down, Key::S);
    if (right != 0 || up != 0)
        binoculars->Turn(up * step, right * step);
    const IInputDevice* pad = InputManager::ActiveDevice();
    // Reacts to the moment of pressing, so holding the key doesn't tap again in each frame.
    if (Input().WentDown(Key::Return) || Input().WentDown(Key::Space) || (pad && pad->Action1WasPressed()))
        CheckIfHitTarget({float(Screen::Current().width) / 2, float(Screen::Current().height) / 2, 0});
}

/// Moves the hint over the target. False while the target isn't visible.
bool BinocularsCameraCollider::PlaceTutorial()
{
    if (!tapTarget || !binoculars || (flare && flare->Particles().empty()))
        return false;
    // The target is seen by the binoculars' camera, but the hint is drawn by the GUI camera.
    // Viewport coordinates are common to both, so the hint lands on the same spot of the screen.
    const Vector3 seen = binoculars->BinocularsCamera()->WorldToViewport(tapTarget->Get<HitBox>()->WorldBounds().center);
    const Vector3 place = PlacementManager::Instance().Cam()->ViewportToWorld(seen);
    tutorial->SetPosition({place.x, place.y, tutorial->Position().z});
    // A point behind the camera also has viewport coordinates, and only its depth gives it away.
    return seen.z > 0;
}

Routine BinocularsCameraCollider::PlayTapAnim()
{
    constexpr int framesOfPicture = 16;
    // Has no end of its own; ShowTutorial stops it by name. Frames 0 to 15 show the first picture,
    // 16 to 31 the second, and 32 starts over.
    for (int frame = 0;; ++frame)
    {
        // Repeated in every frame, because the view moves while the hint is shown.
        const bool isVisible = PlaceTutorial();
        const bool isFirst = frame / framesOfPicture % 2 == 0;
        tapTutorialOff->SetActive(isVisible && isFirst);
        tapTutorialOn->SetActive(isVisible && !isFirst);
        co_await NextFrame();
    }
}
}
