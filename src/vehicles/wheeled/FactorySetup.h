#pragma once

#include "UpdateOrder.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// Sets up its car from a text of the content before it starts for the first time.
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
