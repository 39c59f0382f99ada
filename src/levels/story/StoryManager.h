#pragma once

#include "StoryLevelElement.h"
#include "engine/object/World.h"
#include "ui/widgets/TextUtils.h"

#include <map>

namespace engine
{
class Material;
class MeshRenderer;
class TextSprite;
class Texture;
}

namespace Trevalo
{
class Button;
class StageObjectAnimation;
}

namespace Trevalo::Story
{
/// Shows a speaker's picture, name and lines.
class StoryLineWindow : public engine::Component
{
public:
    engine::Handle<engine::MeshRenderer> avatar; ///< the speaker's picture; may be missing
    engine::Handle<engine::TextSprite> linesFont;
    engine::Handle<engine::TextSprite> nameFont; ///< may be missing
    TextDisplayMode textDisplayMode = TextDisplayMode::Default;
    engine::Handle<StageObjectAnimation> showAnimation;
    engine::Handle<StageObjectAnimation> linesBoxAnimation;

    engine::Event<> DialogFinished; ///< all lines were shown
    engine::Event<> WindowOpened;
    engine::Event<> WindowClosed;

    static void Describe(engine::Fields<StoryLineWindow>& fields);

    void SetSpeaker(const std::string& name, const std::string& picture);
    void ShowWindow() { Move(true); }
    void HideWindow();
    void PlayMessage(const LineData& data);
    void SkipStep() { waitTime = 0; }

protected:
    void OnStart() override;

private:
    void Move(bool opens);
    void ShowLine(const std::string& line);
    engine::Routine DisplayAllLines(LineData data);
    engine::Routine Wait(float seconds);

    float waitTime = 0; ///< real seconds of the current wait; 0 ends it
    engine::Subscription moving;
};

/// Seconds that a line stays on screen.
float LineTime(const std::string& line, float wordsPerSecond, float shortest);

/// Tells a level's story before and after it is played.
class StoryManager : public engine::Component
{
public:
    enum class DialogType
    {
        Start = 0,
        End = 1,
    };

    std::shared_ptr<engine::Material> backgroundMaterial;     ///< what "BackgroundMenu" shows; may be missing
    std::vector<engine::Handle<StoryLineWindow>> lineWindows; ///< one per speaker; any further speakers are left out
    engine::Handle<Button> skipLineButton;                    ///< if unset, the one on this object
    float worldsPerSecond = 3.5f;                             ///< reading speed
    float minimumLineTime = 0.5f;
    float endScreenWaitTime = 0; ///< real seconds that the picture after a lost mission stays

    engine::Event<> DialogStarted;
    engine::Event<> DialogFinished; ///< once per dialog, however it ends

    static void Describe(engine::Fields<StoryManager>& fields);
    static engine::Handle<StoryManager> Instance() { return engine::World::Current().Find<StoryManager>(); }

    bool IsStoryLevel() const { return bool(storyLevelElement); }
    bool HasStartStory() const { return HasLines(DialogType::Start); }
    bool HasEndStory() const { return HasLines(DialogType::End); }
    DialogType CurrentDialogType() const { return currentDialogType; }
    bool IsTold() const { return bool(currentDialog); }
    /// False while another menu is open, or the game's window is in the background.
    static bool IsSeen();
    /// If the level has no such dialog, DialogFinished isn't raised.
    void PlayDialog(DialogType type);
    void PlayLvlFailedAnimation();
    void SkipStep();
    void SkipDialog();
    void StopDialog(); ///< at once, without waiting for its windows to close

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    bool HasLines(DialogType type) const;
    void LoadStory();
    void SetupDialogWindows();
    engine::Routine BeginOnceSeen();
    engine::Routine EndOnceSeen();
    void OpenWindows();
    void PlayFrom(std::size_t index);
    void FinishDialog();
    void HandleWindowClosed();
    void End();
    engine::Routine ShowEndOfFailure();
    void SetBackground(std::shared_ptr<engine::Texture> picture);

    engine::Handle<StoryLevelElement> storyLevelElement;
    std::shared_ptr<engine::Texture> originalBackground, winTex, failTex;
    std::shared_ptr<StoryData> currentDialog;                                  ///< none while no dialog plays
    std::map<std::string, engine::Handle<StoryLineWindow>> characterWindowMap; ///< by name in lower case
    engine::Handle<StoryLineWindow> currentWindow;
    engine::Subscription dimming;
    DialogType currentDialogType = DialogType::Start;
    std::size_t currentDialogIndex = 0;
    float cameByItselfAt = -1e6f; ///< real time at which the current line appeared without a click
    float skippedAt = -1e6f;
    int windowsOpened = 0;
    bool isFinishing = false;
    bool isDark = false; ///< whether the screen is black, before the dialog at the end
};
}
