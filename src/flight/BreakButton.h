#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Stops the aircraft that forgives, once it has landed. Hidden until then.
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
