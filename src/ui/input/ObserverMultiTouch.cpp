/*
 * Reports changes of a group's members to the group's delegate, and releases the members when the
 * group ends.
 */
#include "ObserverMultiTouch.h"

#include "TouchDispatcher.h"

namespace Trevalo
{
// The index refers to the dispatcher's Touches, not to the group's own array.
ObserverTouch& ObserverMultiTouch::ModifiedTouch() const { return Observer->Touches[ModifiedTouchIdx]; }

void ObserverMultiTouch::BeginMultiTouch(int touchId)
{
    Start = true;
    MultiTouch(touchId);
    Start = false;
}

void ObserverMultiTouch::MultiTouch(int touchId)
{
    ModifiedTouchIdx = touchId;
    if (TouchDelegate)
        TouchDelegate(*this);
}

void ObserverMultiTouch::EndMultiTouch()
{
    TouchDelegate = nullptr;
    Running = false;
    // The fingers may still be down. Without the flag, they go on as single touches.
    for (int i = 0; i < TouchCount; ++i)
        Touches[i]->multiTouch = false;
}
}
