#pragma once

#include "mission/level/LevelElement.h"

namespace Trevalo
{
/// A reason to raise the truck's ladder at a waypoint: a garland to hang up, or somebody who wants to see it.
class LadderWork : public Levels::LevelElement
{
public:
    engine::Handle<engine::SceneObject> flags; ///< garland that is drawn across the street meanwhile; may be missing
    float done = 0;                            ///< 0 to 1

    static void Describe(engine::Fields<LadderWork>& fields);

    /// The work at the waypoint where the truck stands now, or null.
    static engine::Handle<LadderWork> InHand();

protected:
    void OnLateUpdate() override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;

private:
    int index = 0; ///< of the waypoint
};
}
