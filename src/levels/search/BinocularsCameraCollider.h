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

/// The whole screen while the player looks through binoculars: a drag turns them, a tap points at what lies below the finger.
/// The first searches show where to tap.
class BinocularsCameraCollider : public TouchSurface
{
public:
    engine::Handle<engine::SceneObject> binocularColliders;            ///< what is seen of the binoculars themselves
    std::vector<engine::Handle<engine::SceneObject>> hidden;           ///< of the HUD, meanwhile: what only drivers need
    engine::Handle<StageObjectAnimation> tapIndicator;                 ///< played where the finger came down
    engine::Handle<engine::SceneObject> tutorial;                      ///< hangs over the target
    engine::Handle<engine::SceneObject> tapTutorialOff, tapTutorialOn; ///< its two pictures
    float smooth = 15;                                                 ///< degrees that a drag over 60 GUI units turns them

    static void Describe(engine::Fields<BinocularsCameraCollider>& fields);
    static engine::Handle<BinocularsCameraCollider> Instance();

    void InitBinoculars(engine::Handle<Binoculars> element);
    void SwitchCamera(); ///< back to the cabin's: the search is over
    /// Points at what lies below a pixel.
    void CheckIfHitTarget(const engine::Vector3& pixel);

protected:
    void OnStart() override;
    void OnUpdate() override;
    void HandleColliderTouchDown(ObserverTouch& touch) override;
    void HandleColliderMoving(ObserverTouch& touch) override;

private:
    void HandleLevelLoaded();
    void Show(bool isSearching);
    void ShowTutorial(bool isShown);
    bool PlaceTutorial();
    engine::Routine PlayTapAnim();

    engine::Handle<Binoculars> binoculars;
    engine::Handle<ClickableTarget> tapTarget;
    engine::Handle<engine::ParticleSystem> flare;
};
}
