// What the rewind has on the screen, beside its buttons for back and forward, and its sound. Only scenes name these.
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
/// Base of what follows the recorder. Without one, or while it is switched off, it does nothing.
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

/// Base of what comes in and leaves by an animation.
class Appearing : public FollowsRecorder
{
public:
    Handle<StageObjectAnimation> stageObjectAnimation; ///< else the one on its object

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
    bool stateWithRewindOnDemand = false; ///< it is shown while the offer stands, or while it doesn't

    static void Describe(Fields<RewindOnDemandAnimationController>& fields)
    {
        fields.Base<Appearing>().Add<&RewindOnDemandAnimationController::stateWithRewindOnDemand>();
    }

protected:
    /// Where nothing is recorded there is no offer either.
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
    /// However small it has become, somebody would press it.
    void TakeTouches(bool value) const
    {
        if (const Handle<ObserverCollider> button = Get<ObserverCollider>())
            button->SetEnabled(value);
    }
};

/// The panel of the rewind. What goes on from there comes only once the player has turned back time.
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
        const bool hasTurnedBack = time < recorder.RecordingEndTime() || time == recorder.RecordingStartTime(); // as far as he can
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

/// Its slider is the way from the first moment that can be taken back to the last.
class GameRewindSliderBinding : public Component
{
public:
    Handle<DragSlider> slider; ///< else the one on its object
    float startsAfter = 0;     ///< real seconds since the rewind began: who has just crashed still reaches for the controls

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

/// Drives on from the chosen moment.
class StopRewindCommand : public ButtonCommand
{
public:
    StopRewindMethod stopMethod = StopRewindMethod::Regular;
    float timeToReact = 0; ///< seconds before the end from which one drives on at the latest, to get round what one hit there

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

/// Lets pictures and texts fade while the recorder is in one state.
class MakeSpriteTransparentWithGameRecorderState : public FollowsRecorder
{
public:
    RecorderState stateTransparent = RecorderState::Idle;
    Handle<StageObjectAnimation> stageObjectAnimation; ///< else the one on its object
    std::vector<Handle<SpritePlane>> sprites;          ///< else all below its object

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
    /// Half faded, they would stay so.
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

    /// As they look now, which changes while one drives.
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

/// "−6.6 s": how far time is turned back.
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

/// Heard while time is turned, back or on: louder and higher the faster it goes.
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
    static constexpr float fastest = 15; ///< seconds a second

    float last = 0;
    float speed = 0;
};

/// What went wrong; "Turn back time" when the player wanted the rewind.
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

/// Its object is there when a crash is turned back, and not in a rewind that the player wanted.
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

/// For what can't fade, or mustn't be pressed.
class HideInRewind : public FollowsRecorder
{
public:
    bool atOnce = false; ///< already while time runs back by itself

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
