#include "MissionRun.h"

#include "engine/data/Log.h"
#include "engine/data/PreferenceStore.h"
#include "levels/story/StoryManager.h"
#include "mission/EndingShow.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelDataManager.h"
#include "mission/recording/GameStateRecorder.h"
#include "scoring/Score.h"
#include "vehicles/Vehicle.h"

using namespace engine;

// Ends and restarts missions. MissionRunLoading.cpp loads them, and MissionRunResults.cpp saves their results.
namespace Trevalo
{
namespace
{
const Registered<MissionRun> registered;
}

void MissionRun::PlayEndGameAnimation(Gameplay::GameResult result)
{
    if (GameManager::GameState() == GameState::EndGameAnimation)
        return; // it has already ended, and been scored
    GameResult = result;
    SetState(GameState::EndGameAnimation);
    IsGameStarted = false;
    if (Vehicle)
        Vehicle->SetCanDrive(false); // else it rolls on during the closing dialogue, or drives on if the throttle is still held
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        recorder->GiveUp(); // first: ends a rewind, and so restores the state that is scored below
    if (result == GameResult::Finished)
        Score->CalculatePoints();
    // Saves before the closing dialogue: a player who quits during it keeps the stars and coins.
    const PreferenceStore::Together starsAndCoins;
    if (Settings::GameSettings::Instance().levelSettings.GameplayType() == GameplayType::SinglePlayer)
        SaveLevelScore();
    EndBulletTime(); // the animation restores the time scale that it finds, for the closing dialogue
    EndGameAnimation->Play();
    EndGameAnimationStarted.Raise();
}

void MissionRun::LevelFinished()
{
    const Handle<Story::StoryManager> story = Story::StoryManager::Instance();
    if (story && story->HasEndStory() && GameResult == GameResult::Finished && !wasFinished)
    {
        endOfTalk = Once(story->DialogFinished, [this] { ShowEndScreen(); });
        story->PlayDialog(Story::StoryManager::DialogType::End);
    }
    else if (story && story->IsStoryLevel() && GameResult == GameResult::Failed)
    {
        endOfTalk = Once(story->DialogFinished, [this] { ShowEndScreen(); });
        story->PlayLvlFailedAnimation();
    }
    else
        ShowEndScreen();
}

void MissionRun::ShowEndScreen()
{
    wasFinished = wasFinished || GameResult == GameResult::Finished;
    SetState(GameState::EndGameScreen);
    GameFinished.Raise();
    Levels::LevelDataManager::Instance().DestroyVehicle();
}

void MissionRun::RestartLevel()
{
    if (IsLoadingLevel)
        return RestartOnceLoaded();
    GameRestart.Raise();
    SetState(GameState::RestartingLevel);
    if (const Handle<Story::StoryManager> story = Story::StoryManager::Instance())
    {
        story->DialogFinished.Remove(endOfTalk); // it would end the new try
        story->StopDialog();                     // the closing one may just be fading in
    }
    if (EndGameAnimation && EndGameAnimation->IsPlaying())
        EndGameAnimation->Stop();
    Levels::LevelDataManager& levels = Levels::LevelDataManager::Instance();
    if (!levels.LastLoadedLevelData)
        return Log().Error("Cannot restart. Level was not loaded");
    levels.DestroyVehicle();
    if (MainLevelSetting)
        Settings::GameSettings::Instance().levelSettings.SetLevelName(MainLevelSetting->LevelName);
    currentStep = 0;
    LoadLevel(false);
    isFirstStart = false; // skips the story, which was told before
}

/// A mission counts as loading until its opening dialogue is over, so this skips the dialogue, and restarts afterwards.
void MissionRun::RestartOnceLoaded()
{
    const Handle<Story::StoryManager> story = Story::StoryManager::Instance();
    const bool isTold = story && story->IsTold();
    if (!isTold && currentStep == 0)
        return Log().Warning("Loading of level already in progress. Wait for it to finish to load again");
    restartsOnceLoaded = true;
    if (isTold)
        story->SkipDialog();
}
}
