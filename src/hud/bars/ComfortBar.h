#pragma once

#include "PointsPlate.h"

namespace engine
{
class Sprite;
}

namespace Trevalo
{
/// How content the passengers are, with the stars for it.
class ComfortBar : public PointsPlate
{
public:
    std::vector<engine::Handle<engine::Sprite>> stars;                           ///< from the first one
    std::vector<engine::Handle<engine::SceneObject>> objectsToDisableOnCutScene; ///< while passengers get off

    static void Describe(engine::Fields<ComfortBar>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;
    GameConfiguration::ScoringMode Mode() const override;
    std::optional<Points> Now() const override;
};
}
