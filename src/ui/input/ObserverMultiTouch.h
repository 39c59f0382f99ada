#pragma once

#include <array>
#include <functional>

namespace Trevalo
{
class TouchDispatcher;
class ObserverTouch;

/// Fingers that act together, such as two that pinch. Who forms a group listens to all of them in one place.
class ObserverMultiTouch
{
public:
    ObserverMultiTouch(int id, TouchDispatcher& observer) : MultiTouchId(id), Observer(&observer) {}

    bool Running = false;
    bool Start = false;       ///< only while a member's touch down is told
    int ModifiedTouchIdx = 0; ///< the member that changed last
    int TouchCount = 0;
    const int MultiTouchId;
    std::array<ObserverTouch*, 8> Touches{};
    void* UserData = nullptr;
    std::function<void(ObserverMultiTouch&)> TouchDelegate;
    TouchDispatcher* const Observer;

    ObserverTouch& ModifiedTouch() const;
    void CreateMultiTouch() { Running = true; }
    void BeginMultiTouch(int touchId);
    void MultiTouch(int touchId);
    void EndMultiTouch();
};
}
