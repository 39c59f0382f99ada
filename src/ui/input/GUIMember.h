#pragma once

#include "TouchSurface.h"

namespace Trevalo
{
/// A touch surface that raises an event when it is enabled or disabled.
class GUIMember : public TouchSurface
{
public:
    engine::Event<GUIMember&, bool> ActiveStateChanged; ///< and whether its object is active

    virtual void Initialize() {}

protected:
    void OnEnable() override { OnActiveStateChanged(); }
    void OnDisable() override { OnActiveStateChanged(); }
    void OnActiveStateChanged() { ActiveStateChanged.Raise(*this, Object().IsActive()); }
};
}
