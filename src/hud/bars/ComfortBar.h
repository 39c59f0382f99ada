#pragma once

#include "PointsPlate.h"

namespace engine
{
class Sprite;
}

namespace Trevalo
{
/// Shows how comfortable the passengers are, and the stars earned for it.
class ComfortBar : public PointsPlate
{
public:
    std::vector<engine::Handle<engine::Sprite>> stars;                           ///< first star first
    std::vector<engine::Handle<engine::SceneObject>> objectsToDisableOnCutScene; ///< while passengers get off

    static void Describe(engine::Fields<ComfortBar>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;
    GameConfiguration::ScoringMode Mode() const override;
    std::optional<Points> Now() const override;
};
}
