#pragma once

#include "engine/math/Vector2.h"
#include "mission/level/LevelElement.h"

#include <deque>

namespace engine
{
class Atlas;
class AudioClip;
class Template;
}

namespace Trevalo
{
class MenuWindow;
class StageObjectAnimation;
}

namespace Trevalo::Levels
{
/// The comic that leads from this step of a level to the next.
class LevelAnimation : public LevelElement
{
public:
    std::string comicAtlasPath = "2D/Comics/";
    engine::Vector2 tileSize{1, 1};
    engine::Vector2 tilePositionOffset; ///< unused, but kept in the files
    float tileAnimationTime = 2;
    float animationStartDelay = 0; ///< unused, but kept in the files
    float delayBetweenTiles = 0;

    static void Describe(engine::Fields<LevelAnimation>& fields);

    const std::shared_ptr<engine::Atlas>& ComicAtlas() const { return comicAtlas; }

protected:
    void OnStart() override;
    void ExchangeParameters(ParameterExchange& exchange) override;

private:
    std::shared_ptr<engine::Atlas> comicAtlas;
};

/// Shows the comic between two steps: its pictures slide in one after another, and stay while the next step loads. Without a
/// comic the window only covers the change.
class AnimationManager : public engine::Component
{
public:
    std::shared_ptr<engine::Template> animationTileTemplate;
    float stripWidth = 195;                       ///< in the GUI's units
    std::shared_ptr<engine::AudioClip> tileSound; ///< played as each picture slides in

    engine::Event<> AnimationStared, NextTile, AnimationEnded;
    engine::Event<> FadeOutStarted, Faded, FadeOutEnded;
    engine::Event<> AnimationWindowClosed;

    static void Describe(engine::Fields<AnimationManager>& fields);
    static engine::Handle<AnimationManager> Instance();
    /// Whether the comic's window is on the screen; nothing may start behind it.
    static bool CoversGame();

    bool IsAnimationRegistered() const { return bool(registered); }
    bool IsFadeRunning() const { return isFadeRunning; }

    void RegisterAnimation(LevelAnimation& comic) { registered = &comic; }
    void PlayAnimation();
    /// Covers the screen for so long; below 0, until the next level has loaded.
    void PlayFadout(float seconds);
    void ShowAllTiles();
    void CloseAnimation();
    void CloseFade();

protected:
    void OnStart() override;

private:
    void Forget();
    engine::Routine Play();
    engine::Routine Fade(float seconds);
    void EndAnimation();
    void MakeTiles(const LevelAnimation& comic);
    void RemoveTiles();

    engine::Handle<LevelAnimation> registered; ///< the comic at the end of this step
    std::vector<engine::Handle<StageObjectAnimation>> animationTiles;
    engine::Subscription loading;
    bool isAnimationRunning = false;
    bool isFadeRunning = false;
};
}
