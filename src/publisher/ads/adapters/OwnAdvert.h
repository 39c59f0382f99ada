#pragma once

#include "engine/object/Component.h"

/// One of the publisher's own adverts. The game decides whether it suits the player.
class OwnAdvert : public engine::Component
{
public:
    virtual bool IsWorthShowing() const = 0;
};
