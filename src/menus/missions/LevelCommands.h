#pragma once

#include "mission/GameTypes.h"
#include "ui/input/ButtonCommand.h"

#include <string>

namespace Trevalo
{
class MenuWindow;

/// Starts the level again.
class RetryLevelCommand : public ButtonCommand
{
protected:
    void HandlePressed(Button& pressed) override;
};

/// The same, from a menu in which the player can choose a mode and difficulty. Closing that menu without a restart undoes the choice.
class RetryLevelWithModeMenuCommand : public ButtonCommand
{
public:
    std::string menuName = "GameMode";

    static void Describe(engine::Fields<RetryLevelWithModeMenuCommand>& fields);

    void Restart();

protected:
    void OnCreate() override;
    void OnQuit() override;
    void HandlePressed(Button& pressed) override;

private:
    void HandleMenuClosed(MenuWindow& menu);

    bool wasOpened = false;
};

/// Starts the chosen level.
class LoadLevelCommand : public ButtonCommand
{
public:
    std::string levelName; ///< name of the scene to load

    static void Describe(engine::Fields<LoadLevelCommand>& fields);

protected:
    void HandlePressed(Button& pressed) override;
};

/// Starts the level after the one that was played. The button is hidden while that level is locked.
class LoadNextLevelCommand : public LoadLevelCommand
{
public:
    std::string levelToLoad;
    GameMode nextGameMode = GameMode::None;

protected:
    void OnCreate() override;
    void HandlePressed(Button& pressed) override;

private:
    void HandleLevelFinished();
};

class SetGameDifficultyCommand : public ButtonCommand
{
public:
    GameDifficulty gameDifficulty = GameDifficulty::Normal;

    static void Describe(engine::Fields<SetGameDifficultyCommand>& fields);

protected:
    void HandlePressed(Button& pressed) override;
};

class SetGameModeCommand : public ButtonCommand
{
public:
    GameMode gameMode = GameMode::Marvoss;

    static void Describe(engine::Fields<SetGameModeCommand>& fields);

protected:
    void HandlePressed(Button& pressed) override;
};

/// On the first start of the game it also leads straight into the first level.
class SetGameModeAndTryStartGameCommand : public SetGameModeCommand
{
protected:
    void HandlePressed(Button& pressed) override;
};
}
