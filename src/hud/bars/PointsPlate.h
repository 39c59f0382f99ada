#pragma once

#include "engine/object/Component.h"

#include <optional>

namespace engine
{
class TextSprite;
}

namespace Trevalo::GameConfiguration
{
enum class ScoringMode;
}

namespace Trevalo
{
/// Base of what stands in the clock's place while a mission is scored by points: how many there are, and how many the next star
/// takes. Its object is there only in such missions.
class PointsPlate : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> scores;
    engine::Handle<engine::SceneObject> bar; ///< its x scale is the share of all points
    engine::Handle<engine::TextSprite> nextStar;
    std::vector<engine::Handle<engine::SceneObject>> hidden; ///< meanwhile

    static void Describe(engine::Fields<PointsPlate>& fields);

protected:
    struct Points
    {
        std::string text;
        float share = 0;         ///< of the most
        std::optional<int> next; ///< that the next star takes; none after the last
    };
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override { SetShown(false); }
    virtual GameConfiguration::ScoringMode Mode() const = 0;
    virtual std::optional<Points> Now() const = 0;

private:
    void SetShown(bool value);

    bool isShown = false;
    std::optional<int> lastNext; ///< that the next star took in the last frame; none at first
};
}
