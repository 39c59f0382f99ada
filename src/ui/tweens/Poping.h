#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Lets its object swell and shrink, to be noticed.
class Poping : public engine::Component
{
public:
    bool CanPoping = false;

    static void Describe(engine::Fields<Poping>& fields);

    void SetBool(bool setter);

protected:
    void OnStart() override;

private:
    engine::Routine Pulse();

    bool ScaleWay = true; ///< it grows
    float Scaler = 1;
};
}
