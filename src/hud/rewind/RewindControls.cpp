// On-screen elements and sound of the rewind, except its back and forward buttons. Only scenes name these classes.
#include "engine/audio/AudioSource.h"
#include "engine/math/Approach.h"
#include "engine/sprite/TextSprite.h"
#include "hud/endscreen/FailureReport.h"
#include "mission/CrashHandling.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "ui/input/ButtonCommand.h"
#include "ui/input/DragSlider.h"
#include "ui/input/ObserverCollider.h"
#include "ui/menus/MenuManager.h"
#include "ui/tweens/StageObjectAnimation.h"
#include "ui/widgets/Label.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
/// Base of components that react to the recorder. They do nothing if there is none or recording is disabled.
class FollowsRecorder : public Component
{
protected:
    void OnStart() override
    {
        if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance(); recorder && recorder->RecordingEnabled())
            Follow(*recorder);
    }
    virtual void Follow(GameStateRecorder& recorder) = 0;
};

/// Opens the window of the rewind while the player chooses a moment.
class RewindMenuController : public FollowsRecorder
{
public:
    RecorderState enabledState = RecorderState::Rewinding;
    std::string menuName = "TimeRewind";

    static void Describe(Fields<RewindMenuController>& fields)
    {
        fields.Add<&RewindMenuController::enabledState, &RewindMenuController::menuName>();
    }

protected:
    void Follow(GameStateRecorder& recorder) override { On(recorder.StateChanged, &RewindMenuController::HandleStateChanged); }

private:
    void HandleStateChanged(RecorderState state)
    {
        MenuManager& menus = MenuManager::Instance();
        if (state == enabledState)
            menus.OpenMenu(menuName, false);
        else if (const Handle<MenuWindow> menu = menus.GetMenu(menuName))
            menus.CloseMenu(menu, false);
    }
};

/// Base of elements that appear and disappear with an animation.
class Appearing : public FollowsRecorder
{
public:
    Handle<StageObjectAnimation> stageObjectAnimation; ///< defaults to the one on its object

    static void Describe(Fields<Appearing>& fields) { fields.Add<&Appearing::stageObjectAnimation>(); }

protected:
    void OnCreate() override
    {
        if (!stageObjectAnimation)
            stageObjectAnimation = Get<StageObjectAnimation>();
    }
    void Appear(bool appears) const
    {
        stageObjectAnimation->Stop();
        const GameState game = GameManager::Instance()->GameState();
        if (appears)
            stageObjectAnimation->Play();
        else if (game == GameState::Playing || game == GameState::EndGameAnimation)
            stageObjectAnimation->PlayReverse();
        else
            stageObjectAnimation->Rewind();
    }
};

/// The button that offers the rewind while the player drives.
class RewindOnDemandAnimationController : public Appearing
{
public:
    bool stateWithRewindOnDemand = false; ///< shown while the rewind is offered, or while it isn't

    static void Describe(Fields<RewindOnDemandAnimationController>& fields)
    {
        fields.Base<Appearing>().Add<&RewindOnDemandAnimationController::stateWithRewindOnDemand>();
    }

protected:
    /// Starts hidden: without a recording there is no offer.
    void OnStart() override
    {
        stageObjectAnimation->Rewind();
        TakeTouches(false);
        Appearing::OnStart();
    }
    void Follow(GameStateRecorder& recorder) override
    {
        On(recorder.RewindOnDemandStateChanged, [this](bool state) {
            Appear(state == stateWithRewindOnDemand);
            TakeTouches(state == stateWithRewindOnDemand);
        });
    }

private:
    /// Turns touches off while the button is hidden: even a tiny one could be pressed.
    void TakeTouches(bool value) const
    {
        if (const Handle<ObserverCollider> button = Get<ObserverCollider>())
            button->SetEnabled(value);
    }
};

/// The panel of the rewind. Its play button appears only once the player has moved back in time.
class RewindPanelAnimationController : public Appearing
{
public:
    Handle<StageObjectAnimation> playButtonAnimation; ///< may be missing
    RecorderState shownState = RecorderState::Rewinding;

    static void Describe(Fields<RewindPanelAnimationController>& fields)
    {
        fields.Base<Appearing>().Add<&RewindPanelAnimationController::playButtonAnimation, &RewindPanelAnimationController::shownState>();
    }

protected:
    void Follow(GameStateRecorder& recorder) override
    {
        On(recorder.StateChanged, [this](RecorderState state) {
            HidePlayButton();
            valueChanged = false;
            Appear(state == shownState);
        });
        On(recorder.TimeSet, &RewindPanelAnimationController::HandleTimeSet);
        stageObjectAnimation->Rewind();
        HidePlayButton();
    }

private:
    void HidePlayButton() const
    {
        if (!playButtonAnimation)
            return;
        playButtonAnimation->Stop();
        playButtonAnimation->Rewind();
        playButtonAnimation->Object().SetActive(false);
    }
    void HandleTimeSet(float time)
    {
        const GameStateRecorder& recorder = *GameStateRecorder::Instance();
        const bool hasTurnedBack = time < recorder.RecordingEndTime() || time == recorder.RecordingStartTime(); // the earliest moment
        if (valueChanged || !hasTurnedBack)
            return;
        valueChanged = true;
        if (!playButtonAnimation)
            return;
        playButtonAnimation->Object().SetActive(true);
        playButtonAnimation->Play();
    }

    bool valueChanged = false; ///< since the panel was shown
};

/// Maps its slider to the recorded time, from the earliest moment to the latest.
class GameRewindSliderBinding : public Component
{
public:
    Handle<DragSlider> slider; ///< defaults to the one on its object
    float startsAfter = 0;     ///< real seconds after the start of the rewind; earlier touches are still meant for driving

    static void Describe(Fields<GameRewindSliderBinding>& fields)
    {
        fields.Add<&GameRewindSliderBinding::slider, &GameRewindSliderBinding::startsAfter>();
    }

protected:
    void OnCreate() override
    {
        const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance();
        if (!recorder)
            return;
        if (!slider)
            slider = Get<DragSlider>();
        slider->defaultValue = 1;
        On(slider->ValueChanged, [recorder](float value) {
            recorder->SetTime(LerpUnclamped(recorder->RecordingStartTime(), recorder->RecordingEndTime(), value));
        });
        On(recorder->StateChanged, [this](RecorderState state) {
            if (state != RecorderState::Rewinding)
                return;
            slider->SetValue(1);
            slider->observerCollider->SetEnabled(false);
        });
    }
    void OnUpdate() override
    {
        if (GameStateRecorder::Instance()->StateTime() >= startsAfter)
            slider->observerCollider->SetEnabled(true);
    }
};

class StartRewindCommand : public ButtonCommand
{
protected:
    void HandlePressed(Button&) override
    {
        if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
            recorder->StartRewind();
    }
};

/// Resumes the drive at the chosen moment.
class StopRewindCommand : public ButtonCommand
{
public:
    StopRewindMethod stopMethod = StopRewindMethod::Regular;
    float timeToReact = 0; ///< resume at least this many seconds before the end, so that the player can avoid the crash

    static void Describe(Fields<StopRewindCommand>& fields)
    {
        fields.Base<ButtonCommand>().Add<&StopRewindCommand::stopMethod, &StopRewindCommand::timeToReact>();
    }

protected:
    void HandlePressed(Button&) override
    {
        const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance();
        if (!recorder)
            return;
        if (timeToReact > 0)
            recorder->SetTime(std::min(GameManager::Instance()->ElapsedTime, recorder->RecordingEndTime() - timeToReact));
        recorder->StopRewind(stopMethod);
    }
};

/// Fades sprites and texts out while the recorder is in one state.
class MakeSpriteTransparentWithGameRecorderState : public FollowsRecorder
{
public:
    RecorderState stateTransparent = RecorderState::Idle;
    Handle<StageObjectAnimation> stageObjectAnimation; ///< defaults to the one on its object
    std::vector<Handle<SpritePlane>> sprites;          ///< defaults to all below its object

    static void Describe(Fields<MakeSpriteTransparentWithGameRecorderState>& fields)
    {
        fields
            .Add<&MakeSpriteTransparentWithGameRecorderState::stateTransparent,
                 &MakeSpriteTransparentWithGameRecorderState::stageObjectAnimation, &MakeSpriteTransparentWithGameRecorderState::sprites>();
    }

protected:
    void Follow(GameStateRecorder& recorder) override
    {
        if (!stageObjectAnimation)
            stageObjectAnimation = Get<StageObjectAnimation>();
        On(recorder.StateChanged, &MakeSpriteTransparentWithGameRecorderState::SetState);
    }
    /// Completes a fade that would otherwise stop halfway.
    void OnDisable() override
    {
        if (stageObjectAnimation && stageObjectAnimation->IsPlaying())
            Finish();
    }

private:
    void Finish()
    {
        stageObjectAnimation->Stop();
        transparent ? stageObjectAnimation->SetLastFrame() : stageObjectAnimation->SetLastFrameReversed();
    }

    /// Takes the sprites with their current colours, which change during the drive.
    void InitStageObjectAnimation()
    {
        stageObjectAnimation->sprites.clear();
        stageObjectAnimation->spriteFonts.clear();
        for (const Handle<SpritePlane>& sprite : sprites.empty() ? FindAllBelow<SpritePlane>(Including::Inactive) : sprites)
            if (const Handle<TextSprite> text = dynamic_cast<TextSprite*>(sprite.Get()))
                stageObjectAnimation->spriteFonts.push_back(text);
            else
                stageObjectAnimation->sprites.push_back(sprite);
        stageObjectAnimation->InitStartValues();
    }

    void SetState(RecorderState state)
    {
        if (std::exchange(transparent, state == stateTransparent) == transparent)
            return;
        if (transparent && !stageObjectAnimation->IsPlaying())
            InitStageObjectAnimation();
        if (!IsActiveAndEnabled())
            Finish();
        else
            transparent ? stageObjectAnimation->Play() : stageObjectAnimation->PlayReverse();
    }

    bool transparent = false;
};

/// Shows how far the player has rewound, as "−6.6 s".
class RewoundTime : public FollowsRecorder
{
protected:
    void Follow(GameStateRecorder& recorder) override
    {
        On(recorder.TimeSet, [this, &recorder](float time) {
            const float seconds = recorder.RecordingEndTime() - time;
            Get<TextSprite>()->SetText((seconds < 0.05f ? "" : "−") + ToText(seconds, 1) + " s");
        });
    }
};

/// Sound of moving through the recording, in either direction: louder and higher the faster it goes.
class TurnedTimeSound : public Component
{
protected:
    void OnUpdate() override
    {
        const float time = GameManager::Instance()->ElapsedTime, way = std::abs(time - std::exchange(last, time));
        const float seconds = GameTime().RealDelta();
        if (seconds > 0)
            speed = Lerp(speed, GameStateRecorder::IsTurningBack() ? way / seconds : 0, seconds * 12);
        AudioSource& source = *Get<AudioSource>();
        source.pitch = Lerp(0.8f, 1.4f, speed / fastest);
        source.PlayAt(Clamp01(speed / fastest * 3));
    }

private:
    static constexpr float fastest = 15; ///< recorded seconds per real second

    float last = 0;
    float speed = 0;
};

/// Shows the cause of the crash, or "Turn back time" if the player started the rewind.
class RewindReason : public FollowsRecorder
{
protected:
    void Follow(GameStateRecorder& recorder) override
    {
        On(recorder.StateChanged, [this](RecorderState state) {
            const Handle<CrashHandling> crashes = CrashHandling::Instance();
            if (state == RecorderState::Rewinding)
                Get<Label>()->SetText(crashes && crashes->IsHandlingCrash ? TextOf(GameManager::Instance()->FailureCause)
                                                                          : "Turn back time");
        });
    }
};

/// Shows its object in a rewind after a crash, but not in one that the player started.
class ShowElementAfterCrash : public FollowsRecorder
{
protected:
    void Follow(GameStateRecorder& recorder) override
    {
        On(recorder.StateChanged, [this](RecorderState state) {
            const Handle<CrashHandling> crashes = CrashHandling::Instance();
            if (state == RecorderState::Rewinding)
                Object().SetActive(crashes && crashes->IsHandlingCrash);
        });
    }
};

/// Hides elements that can't fade, or mustn't be pressed, during a rewind.
class HideInRewind : public FollowsRecorder
{
public:
    bool atOnce = false; ///< also during the automatic rewind before it

    static void Describe(Fields<HideInRewind>& fields) { fields.Add<&HideInRewind::atOnce>(); }

protected:
    void Follow(GameStateRecorder& recorder) override
    {
        On(recorder.StateChanged, [this](RecorderState state) {
            if (const bool hides = state == RecorderState::Rewinding || (atOnce && state == RecorderState::ForcingRewind);
                hides != std::exchange(hidden, hides))
                Object().SetActive(!hides);
        });
    }

private:
    bool hidden = false;
};

const Registered<RewindMenuController, RewindOnDemandAnimationController, RewindPanelAnimationController, GameRewindSliderBinding,
                 StartRewindCommand, StopRewindCommand, MakeSpriteTransparentWithGameRecorderState, RewoundTime, RewindReason,
                 TurnedTimeSound, ShowElementAfterCrash, HideInRewind>
    registered;
}
}
