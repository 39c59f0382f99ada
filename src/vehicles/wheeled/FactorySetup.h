#pragma once

#include "UpdateOrder.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// Applies a setup text from the game's content to its car before the first start.
class FactorySetup : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::FactorySetup;

    std::string file; ///< "vehicles/classic"

    static void Describe(engine::Fields<FactorySetup>& fields);

protected:
    void OnStart() override;
};
}
