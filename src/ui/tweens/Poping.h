#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Makes its object pulse to draw attention.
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

    bool ScaleWay = true; ///< growing, not shrinking
    float Scaler = 1;
};
}
