#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// How far one sees in a scenery, where that differs from a street: from the air, for one.
class Haze : public engine::Component
{
public:
    float start = 45; ///< metres
    float end = 420;
    float most = 0.75f; ///< what it hides at its end

    static void Describe(engine::Fields<Haze>& fields);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void Exchange();
};
}
