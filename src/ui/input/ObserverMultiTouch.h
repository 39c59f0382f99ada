#pragma once

#include <array>
#include <functional>

namespace Trevalo
{
class TouchDispatcher;
class ObserverTouch;

/// A group of fingers that act together, as in a pinch. Its creator gets all their events through one delegate.
class ObserverMultiTouch
{
public:
    ObserverMultiTouch(int id, TouchDispatcher& observer) : MultiTouchId(id), Observer(&observer) {}

    bool Running = false;
    bool Start = false;       ///< only while a member's touch down is reported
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
