#include "audio/AudioManager.h"
#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "engine/data/SystemInfo.h"
#include "engine/render/Camera.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "publisher/startup/ApplicationInitialization.h"
#include "ui/input/Button.h"
#include "ui/input/DragObserver.h"
#include "ui/input/DragSlider.h"
#include "ui/tweens/Poping.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// Scrubs through the recording while its button is held, or plays the recording to the end.
class MoveRecordingCommand : public Component
{
public:
    Direction direction = Direction::Increasing;
    Handle<DragSlider> dragSlider;   ///< follows the position; may be missing
    float moveSpeed = 1;             ///< recorded seconds moved per frame (at 60 fps), for each second that the button has been held
    float startsAfter = 0;           ///< real seconds after the start of the rewind; earlier presses are still meant for steering
    Handle<Button> button;           ///< defaults to the one on its object
    Handle<Poping> buttonToPop;      ///< animated until the first press
    bool PlayWithDisableGUI = false; ///< plays instead of scrubbing; the button is hidden unless the configuration allows it

    static void Describe(Fields<MoveRecordingCommand>& fields)
    {
        using M = MoveRecordingCommand;
        fields.Add<&M::direction, &M::dragSlider, &M::moveSpeed, &M::startsAfter, &M::button, &M::buttonToPop, &M::PlayWithDisableGUI>();
    }

protected:
    void OnCreate() override
    {
        if (!button)
            button = Get<Button>();
        On(button->ButtonDown, [this] { HandleButtonDown(); });
        On(button->ButtonUp, [this] { HandleButtonUp(); });
        On(button->ButtonCancel, [this] { HandleButtonUp(); });
        if (PlayWithDisableGUI && ApplicationInitialization::IsInitialized())
            Object().SetActive(Machine().isOnline() && HubrexUtil::GetRemoteParamBool("CAN_DISABLE_GUI"));
    }
    void OnDisable() override { EndPlaying(); }

private:
    void HandleButtonDown()
    {
        if (buttonToPop)
            buttonToPop->SetBool(false);
        if (PlayWithDisableGUI)
            StartRoutine(IncreaseValue(), "IncreaseValue");
        else
            StartRoutine(ChangeValue(), "ChangeValue");
    }
    void HandleButtonUp() { StopRoutines("ChangeValue"); }

    void Move(float seconds) const
    {
        GameStateRecorder& recorder = *GameStateRecorder::Instance();
        recorder.SetTime(GameManager::Instance()->ElapsedTime + seconds);
        const float length = recorder.RecordingEndTime() - recorder.RecordingStartTime();
        if (dragSlider && length > 0)
            dragSlider->SetValueWithoutEvent((GameManager::Instance()->ElapsedTime - recorder.RecordingStartTime()) / length);
    }

    Routine ChangeValue()
    {
        co_await Until([this] { return GameStateRecorder::Instance()->StateTime() >= startsAfter; });
        const float start = GameTime().RealNow();
        for (;; co_await NextFrame())
            Move(moveSpeed * float(direction) * (GameTime().RealNow() - start) * GameTime().RealDelta() * 60);
    }

    /// Plays with sound and without the GUI.
    Routine IncreaseValue()
    {
        BeginPlaying();
        const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance();
        const Handle<AudioManager> audio = AudioManager::Instance();
        while (recorder->State() == RecorderState::Rewinding && !(audio && audio->Pause()) &&
               GameManager::Instance()->ElapsedTime < recorder->RecordingEndTime())
        {
            Move(1.2f * GameTime().RealDelta());
            co_await NextFrame();
        }
        EndPlaying();
    }

    void BeginPlaying()
    {
        if (std::exchange(playing, true))
            return;
        if (const Handle<AudioManager> audio = AudioManager::Instance())
            audio->SetPause(false);
        if (const Handle<DragObserver> touches = DragObserver::Instance())
            touches->Cam->SetEnabled(false);
        if (const Handle<Camera> view = View())
            CameraFarClipTMP = std::exchange(view->farClip, 400.0f);
    }

    /// Also called when playback is interrupted.
    void EndPlaying()
    {
        if (!std::exchange(playing, false))
            return;
        if (const Handle<Camera> view = View())
            view->farClip = CameraFarClipTMP;
        if (const Handle<DragObserver> touches = DragObserver::Instance())
            touches->Cam->SetEnabled(true);
        const Handle<AudioManager> audio = AudioManager::Instance();
        if (audio && GameStateRecorder::IsTurningBack())
            audio->SetPause(true);
    }

    static Handle<Camera> View()
    {
        const Handle<CarCameras> cameras = CameraSettingsManager::Instance().CarCamera();
        return cameras ? cameras->FindBelow<Camera>(Including::Inactive) : Handle<Camera>();
    }

    float CameraFarClipTMP = 0;
    bool playing = false;
};
const Registered<MoveRecordingCommand> registered;
}
}
