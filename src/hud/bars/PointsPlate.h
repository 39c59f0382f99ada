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
/// Base of the panels that replace the clock in missions scored by points: they show the points so far and those needed for the next star.
/// Other missions hide the panel.
class PointsPlate : public engine::Component
{
public:
    engine::Handle<engine::TextSprite> scores;
    engine::Handle<engine::SceneObject> bar; ///< its x scale is `share`
    engine::Handle<engine::TextSprite> nextStar;
    std::vector<engine::Handle<engine::SceneObject>> hidden; ///< while the panel is shown

    static void Describe(engine::Fields<PointsPlate>& fields);

protected:
    struct Points
    {
        std::string text;
        float share = 0;         ///< of the maximum
        std::optional<int> next; ///< points needed for the next star; none after the last one
    };
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override { SetShown(false); }
    virtual GameConfiguration::ScoringMode Mode() const = 0;
    virtual std::optional<Points> Now() const = 0;

private:
    void SetShown(bool value);

    bool isShown = false;
    std::optional<int> lastNext; ///< `next` of the previous frame; none at first
};
}
