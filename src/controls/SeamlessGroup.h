#pragma once

#include "Pedal.h"
#include "ui/input/GUIMember.h"

namespace Trevalo
{
/// One touch area over several controls: a finger that slides from one to the next lets go of the first and presses the
/// next.
class SeamlessGroup : public GUIMember
{
public:
    /// Takes the controls' touches.
    void Initialize() override;

protected:
    void OnStart() override;
    /// The covered controls have been released by then. A finger that is still down presses again as soon as it moves.
    void OnDisable() override
    {
        GUIMember::OnDisable();
        currentIndex = -1;
    }
    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderTouchUp(ObserverTouch& touch) override { Release(touch); }
    void HandleColliderBeginMove(ObserverTouch& touch) override { HandleColliderMoving(touch); }
    void HandleColliderMoving(ObserverTouch& touch) override;
    void HandleColliderTouchCancel(ObserverTouch& touch) override { Release(touch); }

    virtual std::vector<engine::Handle<ObserverCollider>> Grouped() const = 0;

private:
    int IndexUnder(const ObserverTouch& touch) const; ///< −1: none
    void Press(ObserverTouch& touch);
    void Release(ObserverTouch& touch);

    std::vector<engine::Handle<ObserverCollider>> grouped;
    int currentIndex = -1;
};

/// For buttons and similar controls.
class SeamlessButtonGroup : public SeamlessGroup
{
public:
    std::vector<engine::Handle<TouchSurface>> controlls;

    static void Describe(engine::Fields<SeamlessButtonGroup>& fields);

protected:
    std::vector<engine::Handle<ObserverCollider>> Grouped() const override;
};

/// For pedals.
class SeamlessControllGroup : public SeamlessGroup
{
public:
    std::vector<engine::Handle<Pedal>> controlls;

    static void Describe(engine::Fields<SeamlessControllGroup>& fields);

protected:
    std::vector<engine::Handle<ObserverCollider>> Grouped() const override;
};
}
