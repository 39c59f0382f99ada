#pragma once

#include "Modifier.h"

namespace Trevalo
{
/// Helps a sliding car to stay upright, turn back and regain grip.
class Arcader : public Modifier
{
public:
    static void Describe(engine::Fields<Arcader>& fields);

protected:
    void COGHelper(float absLateralSlip, float strength) override;
    void TorqueHelper(float lateralSlip, float strength) override;
    void GripHelper(float absLateralSlip, float strength) override;
    void ResetParameters() override;

private:
    void SetCOGYPosition(float COGYShift);
    void SetGrip(float gripSlip, float gripVelo);
};
}
