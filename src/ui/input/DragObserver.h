#pragma once

#include "TouchDispatcher.h"

namespace Trevalo
{
/// Holds the GUI camera and dispatches the game's touches. One per scene acts; others wait.
class DragObserver : public TouchDispatcher
{
public:
    static inline engine::Event<> InstanceLoaded; ///< there is a GUI camera, or a new one

    /// The one that acts; a scene's is found and made ready when there is none yet.
    static engine::Handle<DragObserver> Instance();
    /// The same, without looking for one.
    static engine::Handle<DragObserver> Current();

    /// Counted: every block needs its release.
    static bool BlockTouches();
    static void SetBlockTouches(bool value);
    bool IsBlocked() const override { return BlockTouches(); }
    /// By a picture of the SDK's overlay.
    bool IsCovered(const Vector3& position) const override;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void Init();
};

/// That of the SDK's overlay: it acts beside the game's, also while that is blocked.
class DragObserverHXGUI : public TouchDispatcher
{
public:
    bool BlockTouches = false;

    bool IsBlocked() const override { return BlockTouches; }

protected:
    void OnCreate() override { Prepare(); }
    void OnUpdate() override { Dispatch(); }
};
}
