#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Wakes the loose parts of a vehicle when a level begins, so that they settle.
class AdditionalRigidbodyHelper : public engine::Component
{
protected:
    void OnCreate() override;
};
}
