#pragma once

#include "engine/object/Component.h"

/// Shows another game of the publisher's in the scene of a mission. There are no such objects yet.
class ShowInMode : public engine::Component
{
public:
    bool IsShowing = false;

    /// Some of these games isn't installed here.
    static bool HasAppToPromote() { return false; }
    void ShowElement() {}
};
