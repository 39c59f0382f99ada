/*
 * Plays the comic between two steps of a level, or a plain cover when there is none. A
 * LevelAnimation loads its atlas and registers itself with the AnimationManager; PlayAnimation
 * later uses up that registration, builds one tile per picture and slides them in from a routine.
 * The manager's events drive the two buttons: one skips to the finished strip, the other closes
 * the window. The running flags and the named routines "Play" and "Fade" keep the comic and the
 * cover from being started or ended twice.
 */
#include "AnimationManager.h"

#include "audio/AudioManager.h"
#include "engine/audio/AudioClip.h"
#include "engine/data/ResourceStore.h"
#include "engine/object/World.h"
#include "engine/scene/Template.h"
#include "engine/sprite/Atlas.h"
#include "engine/sprite/Sprite.h"
#include "mission/GameManager.h"
#include "ui/input/Button.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/tweens/StageObjectAnimation.h"

using namespace engine;

namespace Trevalo::Levels
{
namespace
{
constexpr float registrationDelay = 1; ///< seconds after the start, when the scene has settled
constexpr float fadeTime = 0.5f;

/// Shows the rest of the comic at once. The button is visible while the pictures slide in.
class SkipAnimationButton : public Button
{
protected:
    void OnStart() override
    {
        Button::OnStart();
        const Handle<AnimationManager> comics = AnimationManager::Instance();
        // Subscribed before the button hides itself below, since this event is what brings it
        // back.
        On(comics->AnimationStared, [this] { Object().SetActive(true); });
        On(comics->AnimationEnded, [this] { Object().SetActive(false); });
        On(comics->FadeOutStarted, [this] { Object().SetActive(false); });
        Object().SetActive(false);
    }
    void OnButtonUp() override
    {
        Button::OnButtonUp();
        AnimationManager::Instance()->ShowAllTiles();
    }
};

/// Closes the comic, once it is over and the next step has loaded.
class EndAnimationButton : public Button
{
protected:
    void OnStart() override
    {
        Button::OnStart();
        const Handle<AnimationManager> comics = AnimationManager::Instance();
        On(comics->AnimationStared, [this] { Show(false, false); });
        On(comics->FadeOutStarted, [this] { Show(false, false); });
        // The comic's end and the next step's loading can come in either order, so each handler
        // sets its own flag and keeps the other. If loading takes 3 seconds and the pictures take
        // 8, the button appears after 8.
        On(comics->AnimationEnded, [this] { Show(true, hasLoaded); });
        On(GameManager::Instance()->LevelPreload, [this] { hasLoaded = false; });
        On(GameManager::Instance()->LevelLoaded, [this] { Show(hasEnded, true); });
        Object().SetActive(false);
    }
    void OnButtonUp() override
    {
        Button::OnButtonUp();
        AnimationManager::Instance()->CloseAnimation();
        Object().SetActive(false);
    }

private:
    void Show(bool ended, bool loaded)
    {
        hasEnded = ended;
        hasLoaded = loaded;
        Object().SetActive(ended && loaded);
    }

    bool hasEnded = false;
    bool hasLoaded = false; ///< the next step
};

const Registered<LevelAnimation, AnimationManager, SkipAnimationButton, EndAnimationButton> registered;
}

// The element

void LevelAnimation::Describe(Fields<LevelAnimation>& fields) { fields.Add<&LevelAnimation::tileAnimationTime>(); }

void LevelAnimation::ExchangeParameters(ParameterExchange& exchange)
{
    exchange.Optional("comicAtlasPath", comicAtlasPath)
        .Optional("tileSizeX", tileSize.x)
        .Optional("tileSizeY", tileSize.y)
        .Optional("tilePositionOffsetX", tilePositionOffset.x)
        .Optional("tilePositionOffsetY", tilePositionOffset.y)
        .Optional("tileAnimationTime", tileAnimationTime)
        .Optional("animationStartDelay", animationStartDelay)
        .Optional("delayBetweenTiles", delayBetweenTiles);
}

void LevelAnimation::OnStart()
{
    After(registrationDelay, [this] {
        comicAtlas = Resources().Load<Atlas>(comicAtlasPath);
        const Handle<AnimationManager> comics = AnimationManager::Instance();
        // An atlas without pictures must not be registered, because MakeTiles divides by their
        // number. The step then ends with the plain cover instead.
        if (comics && comicAtlas && !comicAtlas->Pictures().empty())
            comics->RegisterAnimation(*this);
    });
}

// The window

void AnimationManager::Describe(Fields<AnimationManager>& fields)
{
    fields.Add<&AnimationManager::animationTileTemplate, &AnimationManager::stripWidth, &AnimationManager::tileSound>();
}

// Inactive objects are included so that the manager is also found while its window is hidden.
Handle<AnimationManager> AnimationManager::Instance() { return World::Current().Find<AnimationManager>(Including::Inactive); }

bool AnimationManager::CoversGame()
{
    const Handle<AnimationManager> comics = Instance();
    return comics && comics->Get<MenuWindow>()->CurrentMenuState() != MenuState::Closed;
}

void AnimationManager::OnStart() { On(GameManager::Instance()->GameRestart, &AnimationManager::Forget); }

/// A restart cancels the comic, which belongs to the attempt before.
void AnimationManager::Forget()
{
    StopRoutines();
    // A cover may still be waiting for a level. Its subscription would otherwise call CloseFade
    // when the restarted level loads.
    GameManager::Instance()->LevelLoaded.Remove(loading);
    isAnimationRunning = isFadeRunning = false;
    RemoveTiles();
}

/// Replaces the tiles of the comic before.
void AnimationManager::MakeTiles(const LevelAnimation& comic)
{
    RemoveTiles();
    const std::vector<Picture>& pictures = comic.ComicAtlas()->Pictures();
    // Each picture gets an equal share of the strip: 4 pictures on a width of 195 get 48.75 each.
    const float step = stripWidth / float(pictures.size());
    for (std::size_t i = 0; i < pictures.size(); ++i)
    {
        const Handle<SceneObject> tile = animationTileTemplate->Copy({.parent = &Object()});
        const Handle<Sprite> sprite = tile->FindBelow<Sprite>(Including::Inactive);
        sprite->SetAtlas(comic.ComicAtlas());
        sprite->SetPictureIndex(int(i));
        sprite->SetScale(Scale(sprite->Scale(), comic.tileSize));
        const Handle<StageObjectAnimation> animation = tile->Get<StageObjectAnimation>();
        // Centres the tile in its share, with the strip centred on 0. With 4 pictures the first
        // goes to 0.5 * 48.75 - 97.5 = -73.125 and the last to 73.125. Only x is changed; y and z
        // stay as the template has them.
        if (AnimationData* move = animation->GetDataOfType(AnimationType::Move))
            move->positionTo = {(float(i) + 0.5f) * step - stripWidth / 2, move->positionTo.y, move->positionTo.z};
        animation->animationTime = comic.tileAnimationTime;
        animation->startDelay = comic.delayBetweenTiles;
        animation->Rewind();
        animationTiles.push_back(animation);
    }
}

void AnimationManager::RemoveTiles()
{
    for (const Handle<StageObjectAnimation>& tile : animationTiles)
        tile->Object().Destroy();
    // The handles go together with their objects, so a second call finds nothing left to destroy.
    animationTiles.clear();
}

void AnimationManager::PlayAnimation()
{
    if (isAnimationRunning)
        return;
    AudioManager::Announce(Sound::Bong); // the step's goal is reached
    // No comic belongs to this step, so the window only covers the change until the next level has
    // loaded.
    if (!registered)
        return PlayFadout(-1);
    // Taking the comic out of registered makes it play once; the next step has to register its
    // own.
    MakeTiles(*std::exchange(registered, nullptr));
    MenuManager::Instance().OpenMenu(Get<MenuWindow>());
    isAnimationRunning = true;
    AnimationStared.Raise();
    StartRoutine(Play(), "Play");
}

Routine AnimationManager::Play()
{
    // Iterates over a copy, because other methods can clear animationTiles while the routine is
    // suspended in co_await.
    for (const Handle<StageObjectAnimation>& tile : std::vector(animationTiles))
    {
        tile->Play();
        NextTile.Raise();
        AudioManager::Announce(tileSound);
        // The next tile waits until this one's animation time has passed: 4 tiles of 2 seconds
        // each end the comic after 8.
        co_await RealSeconds(tile->animationTime);
    }
    EndAnimation();
}

void AnimationManager::EndAnimation()
{
    // Cleared before the event, so that a subscriber can already call PlayFadout or CloseAnimation
    // and find no comic running.
    isAnimationRunning = false;
    AnimationEnded.Raise();
}

void AnimationManager::ShowAllTiles()
{
    if (!isAnimationRunning)
        return;
    // The routine has to stop here, or it would go on playing tiles and raise AnimationEnded a
    // second time.
    StopRoutines("Play");
    for (const Handle<StageObjectAnimation>& tile : animationTiles)
    {
        tile->Stop();
        tile->SetLastFrame();
    }
    EndAnimation();
}

void AnimationManager::PlayFadout(float seconds)
{
    // A running comic already covers the screen, so the request is dropped and no fade event is
    // raised.
    if (isAnimationRunning)
        return;
    MenuManager::Instance().OpenMenu(Get<MenuWindow>());
    isFadeRunning = true;
    FadeOutStarted.Raise();
    StartRoutine(Fade(seconds), "Fade");
}

Routine AnimationManager::Fade(float seconds)
{
    // With a negative time the level's loading closes the cover, not the clock. The subscription
    // is made before the wait, so a level that loads during the fade isn't missed.
    if (seconds < 0)
        loading = Once(GameManager::Instance()->LevelLoaded, [this] { CloseFade(); });
    co_await RealSeconds(seconds < 0 ? fadeTime : seconds);
    // A negative time only reports that the screen is covered and leaves the window open. A time
    // of 2 closes it after 2 seconds without raising Faded.
    seconds < 0 ? Faded.Raise() : CloseFade();
}

void AnimationManager::CloseFade()
{
    // Reached from the timer, from LevelLoaded or from outside, so both the routine and the
    // subscription are ended here. If the level loads within the first half second, Faded isn't
    // raised.
    StopRoutines("Fade");
    isFadeRunning = false;
    GameManager::Instance()->LevelLoaded.Remove(loading);
    FadeOutEnded.Raise();
    CloseAnimation();
}

void AnimationManager::CloseAnimation()
{
    // Ends a comic that is still running, so that AnimationEnded comes before
    // AnimationWindowClosed. If none is running, this does nothing.
    ShowAllTiles();
    RemoveTiles();
    MenuManager::Instance().CloseMenu(Get<MenuWindow>());
    AnimationWindowClosed.Raise();
}
}
