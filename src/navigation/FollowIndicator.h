#pragma once

#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo
{
class BarProgress;
class RoundProgress;
class TranslatePosition;

/// Replaces the clock with the distance to the vehicle that the player follows, and counts down while that distance is wrong. The goal
/// decides what happens then.
class FollowIndicator : public engine::Component
{
public:
    enum class DistanceBracket
    {
        TooClose = 0,
        JustRight = 1,
        TooFar = 2,
    };

    engine::Event<DistanceBracket> WarningDistanceChanged;
    engine::Event<> DistanceTimePassed;

    engine::Handle<RoundProgress> roundProgressDistance;
    engine::Handle<BarProgress> barProgress;
    engine::Handle<TranslatePosition> carIndicator; ///< over the followed vehicle
    engine::Handle<engine::SceneObject> carSign;
    engine::Handle<engine::SceneObject> boatSign;
    engine::Handle<engine::TextSprite> metres;
    engine::Handle<engine::TextSprite> wanted;               ///< allowed distance, such as "15–25 m"
    std::vector<engine::Handle<engine::SceneObject>> shown;  ///< HUD elements shown with the indicator
    std::vector<engine::Handle<engine::SceneObject>> hidden; ///< HUD elements that it replaces

    static engine::Handle<FollowIndicator> Instance();
    static void Describe(engine::Fields<FollowIndicator>& fields);

    bool IsEnabled() const { return isEnabled; }
    DistanceBracket Distance() const { return distance; }
    void ShowSign(bool isBoat);
    void ShowIndicator() { SetEnabledIndicator(true); }
    void HideIndicator() { SetEnabledIndicator(false); }
    /// 1 is as close as allowed, 0 as far.
    void SetProgress(float progress, float metresAway);
    void SetZones(float tooFar, float tooClose, const std::string& text);
    void ShowDistanceTimer(float time);
    void HideDistanceTimer();

protected:
    void OnStart() override;

private:
    void SetEnabledIndicator(bool value);
    void HandleZoneChanged(int zone);

    DistanceBracket distance = DistanceBracket::TooClose;
    bool isEnabled = true;
};
void Describe(engine::Names<FollowIndicator::DistanceBracket>& names);
}
