#pragma once

#include "ui/input/TouchSurface.h"

#include <vector>

namespace engine
{
class ParticleSystem;
}

namespace Trevalo
{
class Binoculars;
class ClickableTarget;
class StageObjectAnimation;

/// Touch surface over the whole screen while the player looks through the binoculars: a drag turns them, a tap picks the target under
/// the finger. The first searches show where to tap.
class BinocularsCameraCollider : public TouchSurface
{
public:
    engine::Handle<engine::SceneObject> binocularColliders;            ///< the visible part of the binoculars
    std::vector<engine::Handle<engine::SceneObject>> hidden;           ///< HUD elements for driving, hidden during the search
    engine::Handle<StageObjectAnimation> tapIndicator;                 ///< played where the finger came down
    engine::Handle<engine::SceneObject> tutorial;                      ///< hint that stays over the target
    engine::Handle<engine::SceneObject> tapTutorialOff, tapTutorialOn; ///< the hint's two alternating pictures
    float smooth = 15;                                                 ///< degrees that a drag of 60 GUI units turns the binoculars

    static void Describe(engine::Fields<BinocularsCameraCollider>& fields);
    static engine::Handle<BinocularsCameraCollider> Instance();

    void InitBinoculars(engine::Handle<Binoculars> element);
    void SwitchCamera(); ///< ends the search, and returns to the vehicle's cameras
    /// Picks the target under a pixel, if there is one.
    void CheckIfHitTarget(const engine::Vector3& pixel);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderMoving(ObserverTouch& touch) override;

private:
    void HandleLevelLoaded();
    void Show(bool isSearching);
    void ShowGlasses(bool isSearching);
    void ShowTutorial(bool isShown);
    bool PlaceTutorial();
    engine::Routine PlayTapAnim();

    engine::Handle<Binoculars> binoculars;
    engine::Handle<ClickableTarget> tapTarget;
    engine::Handle<engine::ParticleSystem> flare;
};
}
