#pragma once

#include "MenuElement.h"
#include "engine/math/Vector2.h"
#include "ui/layout/ScreenEdgePosition.h"

namespace Trevalo
{
enum class MenuWindowType
{
    NormalWindow = 0,      ///< one at a time; going back leads to the one before
    PopupWindow = 1,       ///< over the others
    IndependentWindow = 2, ///< independent of all other windows
};
void Describe(engine::Names<MenuWindowType>& names);

enum class MenuState
{
    Closed = 0,
    Open = 1,
    Closing = 2,
    Opening = 3,
};

/// When the elements inside are animated, relative to the window's own animation.
enum class MenuAnimationMode
{
    ChildrenSequential = 0, ///< after it when opening, before it when closing
    ChildrenSimultaneous = 1,
    ChildrenSequentialOnlyEnable = 2, ///< not at all when closing
    ChildrenSimultaneousOnlyEnable = 3,
};
void Describe(engine::Names<MenuAnimationMode>& names);

/// Where a closed window is parked if it has no move animation.
struct WindowPlacementData
{
    ScreenEdgePosition defaultOffscreenPosition = ScreenEdgePosition::Bottom;
    engine::Vector2 defaultOffscreenMargin;
    bool useLocalPosition = true;

    static void Describe(engine::Fields<WindowPlacementData>& fields);
};

/// A window of the GUI that opens and closes with animations. The MenuManager knows it by its object's name, and raises the events for it.
class MenuWindow : public MenuElement
{
public:
    WindowPlacementData defaultPlacementData;
    MenuAnimationMode animationMode = MenuAnimationMode::ChildrenSequential;
    bool isDefault = false; ///< open from the start
    MenuWindowType windowType = MenuWindowType::NormalWindow;
    bool isLockingMenu = true; ///< no touches while it moves
    float guiZPosition = 0;
    float width = 0; ///< world units; the whole window shrinks if the screen is narrower

    static void Describe(engine::Fields<MenuWindow>& fields);

    void Open();
    void OpenImmediate();
    void Close();
    void CloseImmediate();
    void ResetPlacementDisabled();

    bool IsAnimating() const { return isAnimating; }
    MenuState CurrentMenuState() const { return currentMenuState; }
    bool IsOpenOrOpening() const { return currentMenuState == MenuState::Open || currentMenuState == MenuState::Opening; }
    bool IsAnimationMovementDefined() const;

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    void Initialize();
    void FitToScreen();
    void ResetPlacementEnabled();
    void SetDisabledPlacement();

    bool IsSequential() const;
    bool MovesChildrenOnClose() const;
    void Begin(MenuState state);
    void Finish();
    void Complete();
    void Lock(bool value);
    void PlayMain(bool reversed);
    void PlayChildren(bool reversed);
    void HandleMainFinished();
    void HandleChildFinished();
    void StopCurrentAnimation();
    void StopListening();

    std::vector<engine::Handle<StageObjectAnimation>> childAnimations; ///< of the elements inside that have one
    std::vector<std::pair<engine::Handle<StageObjectAnimation>, engine::Subscription>> listening;
    int childrenLeft = 0;
    bool isAnimating = false;
    bool isAnimatingMain = false;
    bool isBlockingTouches = false;
    MenuState currentMenuState = MenuState::Closed;
};
}
