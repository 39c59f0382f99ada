#pragma once

#include "TouchDispatcher.h"

namespace Trevalo
{
/// Holds the GUI camera and dispatches the game's touches. Only one instance is active.
class DragObserver : public TouchDispatcher
{
public:
    static inline engine::Event<> InstanceLoaded; ///< a GUI camera has become available

    /// The active instance. If there is none yet, finds the scene's and initialises it.
    static engine::Handle<DragObserver> Instance();
    /// The active instance, if there is one.
    static engine::Handle<DragObserver> Current();

    /// Blocks are counted: each needs its release.
    static bool BlockTouches();
    static void SetBlockTouches(bool value);
    bool IsBlocked() const override { return BlockTouches(); }
    /// Whether the SDK's overlay covers the position.
    bool IsCovered(const Vector3& position) const override;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void Init();
};

/// Dispatches the touches of the SDK's overlay, even while the game's are blocked.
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
