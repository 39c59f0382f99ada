#pragma once

#include "Axle.h"
#include "UpdateOrder.h"
#include "engine/object/Component.h"

namespace Trevalo
{
/// The wheels, by axle. An axle with a single wheel has it on the left.
class Axles : public engine::Component
{
public:
    static constexpr int updateOrder = UpdateOrder::Axles;

    Axle frontAxle;
    Axle rearAxle;
    std::vector<Axle> otherAxles;
    std::vector<engine::Handle<Wheel>> otherWheels;
    std::vector<engine::Handle<Wheel>> allWheels; ///< front, rear, others

    static void Describe(engine::Fields<Axles>& fields);

    /// Fills the lists of wheels. To be called after a change of the axles' wheels.
    void SetWheels();
    int NumberOfAllWheels() const { return int(allWheels.size()); }
    int NumberOfWheelsOnGround() const;

    /// Calls `use(axle)` for the front, the rear and the other axles.
    template <class F>
    void ForEach(F use)
    {
        use(frontAxle);
        use(rearAxle);
        for (Axle& axle : otherAxles)
            use(axle);
    }

protected:
    void OnCreate() override { SetWheels(); }
    void OnStart() override;

    /// Reports missing wheels.
    virtual void CheckWheels() const;
};
}
