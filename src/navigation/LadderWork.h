#pragma once

#include "mission/level/LevelElement.h"

namespace Trevalo
{
/// What the ladder truck raises its ladder for while it stands at a place of the route: a garland that is hung up, or who wants to see it.
class LadderWork : public Levels::LevelElement
{
public:
    engine::Handle<engine::SceneObject> flags; ///< drawn across the street meanwhile; may be missing
    float done = 0;                            ///< 0 to 1

    static void Describe(engine::Fields<LadderWork>& fields);

    /// At the place where the truck stands now. None while nothing is to be done.
    static engine::Handle<LadderWork> InHand();

protected:
    void OnLateUpdate() override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;

private:
    int index = 0; ///< of the place
};
}
