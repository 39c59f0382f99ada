#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Replaces the fog distances while it exists, for sceneries that are seen from further away than a street, such as from the air.
class Haze : public engine::Component
{
public:
    float start = 45; ///< metres
    float end = 420;
    float most = 0.75f; ///< opacity at `end`, 0 to 1

    static void Describe(engine::Fields<Haze>& fields);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void Exchange();
};
}
