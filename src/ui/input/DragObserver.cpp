/*
 * Keeps one active touch dispatcher and a count of touch blocks in the current world. An observer
 * takes the role when it is created or when Instance finds it, whichever comes first; others stay
 * idle, since only the active one dispatches.
 */
#include "DragObserver.h"

#include "engine/object/World.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
const engine::Registered<DragObserver> registered;
const engine::Registered<DragObserverHXGUI> registeredOverlay;

/// State that all DragObservers share.
struct Shared
{
    engine::Handle<DragObserver> instance;
    int blocks = 0;

    static Shared& Current() { return engine::World::Current().Get<Shared>(); }
};
}

engine::Handle<DragObserver> DragObserver::Current() { return Shared::Current().instance; }

engine::Handle<DragObserver> DragObserver::Instance()
{
    // Serves callers that come before the observer's own OnCreate, which then finds the role taken
    // and doesn't initialise again.
    if (!Current())
        if (const engine::Handle<DragObserver> found = engine::World::Current().Find<DragObserver>())
            found->Init();
    return Current();
}

bool DragObserver::BlockTouches() { return Shared::Current().blocks != 0; }

void DragObserver::SetBlockTouches(bool value)
{
    int& blocks = Shared::Current().blocks;
    // Two blocks and one release leave 1, so touches stay blocked. The floor of 0 keeps a surplus
    // release from cancelling a later block.
    blocks = std::max(0, blocks + (value ? 1 : -1));
}

bool DragObserver::IsCovered(const Vector3& position) const
{
    const engine::Handle<DragObserverHXGUI> overlay = engine::World::Current().Find<DragObserverHXGUI>();
    // An overlay without a camera, or one that is blocked itself, covers nothing.
    return overlay && overlay->Cam && !overlay->IsBlocked() && overlay->HitTest(position);
}

void DragObserver::OnCreate()
{
    if (!Current())
        Init();
}

void DragObserver::Init()
{
    Prepare();
    // Set before the event, so that its listeners already get this instance from Current.
    Shared::Current().instance = this;
    InstanceLoaded.Raise();
}

void DragObserver::OnUpdate()
{
    if (Current() == this)
        Dispatch();
}
}
