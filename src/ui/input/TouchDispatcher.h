#pragma once

#include "ObserverMultiTouch.h"
#include "ObserverTouch.h"
#include "engine/object/Component.h"

#include <functional>
#include <set>
#include <vector>

namespace engine
{
class Camera;
}

namespace Trevalo
{
/// Answers which target lies under a point of the screen.
class IDragObserverHitTest
{
public:
    virtual ~IDragObserverHitTest() = default;
    virtual engine::Handle<ObserverCollider> HitTest(const engine::Vector3& position) = 0;
};

/// Passes each frame's touches to the colliders under them, as its camera sees them. The game and the SDK's overlay have one each, which
/// are blocked independently.
class TouchDispatcher : public engine::Component, public IDragObserverHitTest
{
public:
    using Vector3 = engine::Vector3;
    static constexpr int MaxTouchCount = 8;
    static constexpr int updateOrder = -500; ///< early, so that others read the buttons' state in the same frame

    std::uint32_t LayerMask = ~0u;
    engine::Handle<engine::Camera> Cam;
    bool enableMultitouch = true;
    float RayDepth = 300;
    IDragObserverHitTest* HitTestDelegate = this;
    std::function<void()> DispatchDelegate; ///< called at every start of a touch, before it is reported

    std::vector<ObserverTouch> Touches;
    std::vector<ObserverMultiTouch> MultiTouches;

    /// For touches that hit no collider, or whose collider may not be notified now.
    engine::Event<ObserverTouch&> NCTouchUp, NCTouchDown, NCBeginMove, NCMoving, NCEndMove;

    static void Describe(engine::Fields<TouchDispatcher>& fields);

    virtual bool IsBlocked() const = 0;
    /// Whether an element of another dispatcher covers this point.
    virtual bool IsCovered(const Vector3&) const { return false; }

    const std::vector<engine::Handle<ObserverCollider>>& ObserverClients() const { return observerClients; }
    void AddClient(engine::Handle<ObserverCollider> client);
    void RemoveClient(engine::Handle<ObserverCollider> client);

    engine::Handle<ObserverCollider> DefaultHitTest(const Vector3& pos);
    engine::Handle<ObserverCollider> HitTest(const Vector3& position) override { return DefaultHitTest(position); }

    // These return the index of a touch or group; −1 if there is none.
    int FindAvailableTouch() const;
    int FindObserverTouch(int fingerId) const;
    int FindObserverTouch(engine::Handle<ObserverCollider> source) const;
    int FindObserverMultiTouch(int fingerId) const;
    int FindAvailableMultiTouch() const;
    int GetNextTouch(int startTouch) const;
    int GetFirstTouch() const { return GetNextTouch(-1); }
    int GetNextNonMultiTouch(int startTouch) const;
    int GetFirstNonMultiTouch() const { return GetNextNonMultiTouch(-1); }

    /// Number of held targets that may not be held together with others; 0 with fewer than two touches.
    int GetActiveColliderCount() const;
    void CancelAllSingleColliderTouches();
    void EndAllTouches();

    /// Null when all groups are in use.
    ObserverMultiTouch* CreateMultiTouch(const std::vector<int>& touchesIdxs);
    void EndMultiTouch(ObserverMultiTouch& touch) { touch.EndMultiTouch(); }

    void OnNCTouchUp(ObserverTouch& touch) { NCTouchUp.Raise(touch); }
    void OnNCTouchDown(ObserverTouch& touch) { NCTouchDown.Raise(touch); }
    void OnNCBeginMove(ObserverTouch& touch) { NCBeginMove.Raise(touch); }
    void OnNCMoving(ObserverTouch& touch) { NCMoving.Raise(touch); }
    void OnNCEndMove(ObserverTouch& touch) { NCEndMove.Raise(touch); }

    void DebugLog() const;

protected:
    void Prepare();
    /// Has to be called once per frame.
    void Dispatch();

private:
    template <class Test>
    int FindTouch(int after, Test test) const;
    void Begin(const engine::Touch& touch, int systemTouchId, int activeColliders);
    void BeginLate(const engine::Touch& touch, int systemTouchId, int activeColliders);
    void Move(const engine::Touch& touch, int systemTouchId);

    std::vector<engine::Handle<ObserverCollider>> observerClients;
    engine::HitBox::Hit lastHit;
    std::set<int> early; ///< fingers that came down while touches were blocked, and are still there
};
}
