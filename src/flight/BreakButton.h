#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Brake button for FlyScript, the forgiving aircraft. Hidden until it has landed.
class BreakButton : public engine::Component
{
public:
    static engine::Handle<BreakButton> Instance();
    static void Show() { SetShown(true); }
    static void Hide() { SetShown(false); }
    static void SetShown(bool shown);

protected:
    void OnStart() override;
};
}
