#pragma once

#include "engine/object/Component.h"

namespace Yard
{
/// Turns its object about its upright axis, as a turntable does.
class Spin : public engine::Component
{
public:
    float degreesPerSecond = 20;

    static void Describe(engine::Fields<Spin>& fields);

protected:
    void OnUpdate() override;
};
}
