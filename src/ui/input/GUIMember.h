#pragma once

#include "TouchSurface.h"

namespace Trevalo
{
/// A touch surface that tells when it appears and disappears.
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
