#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Lies at the screen's upper edge while it is shown; messages stay below it.
class HintBox : public engine::Component
{
public:
    virtual bool IsShown() const = 0;
};
}
