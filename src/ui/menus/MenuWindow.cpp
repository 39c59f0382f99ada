/*
 * Sets a window up once its camera exists, and places it: centred on the camera when open, outside
 * the screen or at the start of its move animation when closed. Initialize collects the animations
 * of the elements below, which the opening and closing code plays together with the window's own,
 * and registers the window with MenuManager. After that, FitToScreen runs whenever the screen size
 * changes, and it also puts a closed window back in its place.
 */
#include "MenuWindow.h"

#include "MenuManager.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneManager.h"
#include "engine/sprite/HitBox.h"
#include "ui/layout/PlacementManager.h"
#include "ui/layout/ScreenChangeHandler.h"
#include "ui/tweens/StageObjectAnimation.h"

namespace Trevalo
{
namespace
{
const engine::Registered<MenuWindow> registered;
}

void Describe(engine::Names<MenuWindowType>& names)
{
    names.Add<MenuWindowType::NormalWindow, MenuWindowType::PopupWindow, MenuWindowType::IndependentWindow>();
}

void Describe(engine::Names<MenuAnimationMode>& names)
{
    names.Add<MenuAnimationMode::ChildrenSequential, MenuAnimationMode::ChildrenSimultaneous,
              MenuAnimationMode::ChildrenSequentialOnlyEnable, MenuAnimationMode::ChildrenSimultaneousOnlyEnable>();
}

void WindowPlacementData::Describe(engine::Fields<WindowPlacementData>& fields)
{
    fields.Add<&WindowPlacementData::defaultOffscreenPosition, &WindowPlacementData::defaultOffscreenMargin,
               &WindowPlacementData::useLocalPosition>();
}

void MenuWindow::Describe(engine::Fields<MenuWindow>& fields)
{
    fields.Base<MenuElement>()
        .Add<&MenuWindow::defaultPlacementData, &MenuWindow::animationMode, &MenuWindow::isDefault, &MenuWindow::windowType,
             &MenuWindow::isLockingMenu, &MenuWindow::guiZPosition, &MenuWindow::width>();
}

// A window can have an animation that doesn't move it; the code here then has to place it.
bool MenuWindow::IsAnimationMovementDefined() const
{
    return IsAnimationPlayable() && stageObjectAnimation->IsTypeDefined(AnimationType::Move);
}

void MenuWindow::OnStart()
{
    PlacementManager& placement = PlacementManager::Of(Object());
    // Placement reads the camera's position, so the setup waits for the camera if there is none
    // yet.
    NowOrOnce(bool(placement.Cam()), placement.CameraLoaded, [this] { Initialize(); });
    On(engine::Scenes().SceneLoaded, [this] {
        // The camera may stand elsewhere after a scene has loaded, so an open window is centred on
        // it again.
        if (currentMenuState == MenuState::Open && PlacementManager::Of(Object()).Cam())
            ResetPlacementEnabled();
    });
}

void MenuWindow::Initialize()
{
    // Fills in the animation reference, which the steps below rely on.
    MenuElement::OnCreate();
    engine::Vector3 position = Position();
    position.z = guiZPosition;
    Object().SetPosition(position);
    // Centred before InitStartValues, which thus finds the window where it stands when open.
    ResetPlacementEnabled();
    if (IsAnimationPlayable())
    {
        stageObjectAnimation->InitStartValues();
        AnimationData* move = stageObjectAnimation->GetDataOfType(AnimationType::Move);
        // Makes the move end at the depth the window has now, which guiZPosition has just set.
        // With a local z of 5 and a camera at local z -10, the target is 5, or 5 - (-10) = 15 with
        // compensation.
        if (move && move->positionToType == PositionType::LocalPosition)
            move->positionTo.z = Object().LocalPosition().z -
                                 (move->compensateLocalPosition ? PlacementManager::Of(Object()).Cam()->Object().LocalPosition().z : 0);
    }
    for (const engine::Handle<MenuElement>& element : FindAllBelow<MenuElement>())
        if (element != this && element->IsAnimationPlayable())
            childAnimations.push_back(element->stageObjectAnimation);
    FitToScreen();
    On(ScreenChangeHandler::ScreenSizeChangedForAnimation, &MenuWindow::FitToScreen);
    // Comes last, because registering a default window opens it at once, and by then its children
    // and scale must be ready.
    MenuManager::Instance().RegisterElement(this);
}

void MenuWindow::FitToScreen()
{
    const engine::Vector2 screen = PlacementManager::Of(Object()).ScreenWorldSize();
    // Shrinks a window that is wider than the screen but never enlarges one. With a screen of 8
    // and a width of 10 the scale is 0.8, and the hit box below gets 8 / 0.8 = 10, which covers 8
    // world units once scaled. A width of 0 gives 1 and leaves the object's scale alone.
    const float scale = screen.x < width ? screen.x / width : 1;
    if (width > 0)
        Object().SetLocalScale({scale, scale, 1});
    if (const engine::Handle<engine::HitBox> box = Get<engine::HitBox>())
        box->size = {screen.x / scale, screen.y / scale, 0};
    // On a larger screen the old place of a closed window might be in view.
    if (currentMenuState == MenuState::Closed)
        SetDisabledPlacement();
}

void MenuWindow::OnDestroy()
{
    MenuManager::Instance().RemoveElement(this);
    // A window destroyed in the middle of its animation would otherwise leave touches blocked.
    if (isBlockingTouches)
        Lock(false);
}

void MenuWindow::ResetPlacementEnabled()
{
    // Needs a camera. The window keeps its own z, so its depth doesn't change.
    const engine::Vector3 camera = PlacementManager::Of(Object()).Cam()->Position();
    Object().SetPosition({camera.x, camera.y, Position().z});
}

void MenuWindow::SetDisabledPlacement()
{
    if (IsAnimationMovementDefined())
        stageObjectAnimation->Rewind();
    else
        ResetPlacementDisabled();
}

void MenuWindow::ResetPlacementDisabled()
{
    // Without a collider it counts as large as the screen.
    const engine::Handle<engine::HitBox> box = Get<engine::HitBox>();
    PlacementManager& placement = PlacementManager::Of(Object());
    const engine::Vector2 screen = placement.ScreenWorldSize();
    // The size is passed on so that the whole window, and not just its centre, can be put beyond
    // the edge.
    const engine::Bounds bounds = box ? box->WorldBounds() : engine::Bounds::FromSize(Position(), {screen.x, screen.y, 0});
    Object().SetLocalPosition(placement.GetScreenEdgePosition(defaultPlacementData.defaultOffscreenPosition, &Object(),
                                                              Object().LocalPosition(), bounds, defaultPlacementData.defaultOffscreenMargin,
                                                              defaultPlacementData.useLocalPosition, false));
}
}
