#pragma once

#include "scoring/LevelScoreDataManager.h"
#include "ui/input/Button.h"

namespace Trevalo
{
class Label;

class ILevelButton
{
public:
    virtual ~ILevelButton() = default;
    virtual void LoadLevel() = 0;
};

/// Base of buttons that show a level with the player's best result, and start it.
class BaseLevelButton : public Button, public ILevelButton
{
public:
    std::vector<engine::Handle<engine::SceneObject>> stars;       ///< pictures
    std::vector<engine::Handle<engine::SceneObject>> stateParent; ///< one for each state
    engine::Handle<Label> levelNumber;
    engine::Handle<Label> levelScore;
    engine::Handle<Label> levelTime;

    static void Describe(engine::Fields<BaseLevelButton>& fields);

    Scoring::LevelState State() const { return state; }
    const std::string& LevelName() const { return levelName; }
    virtual void ShowLevel(const std::string& name, const Scoring::LevelScoreData& record);
    void LoadLevel() override;

protected:
    void OnButtonUp() override;
    virtual void OpenLocked() = 0; ///< offers a way to unlock it
    virtual bool IsStarShown(int index, int count) const = 0;

    void ShowState(Scoring::LevelState value);
    /// Shows the level's number without leading zeros, or its name if it has no number.
    virtual void ShowName(const std::string& name);

private:
    void ShowStars(int count);

    std::string levelName;
    Scoring::LevelState state = Scoring::LevelState::Locked;
};

/// Sets the text of a label, and shows or hides its object.
void ShowText(engine::Handle<Label> label, const std::string& text, bool isShown = true);

/// A level in a plain list of levels.
class LevelButton : public BaseLevelButton
{
public:
    struct CarIcon
    {
        VehicleType vehicle = VehicleType::None;
        engine::Handle<engine::SceneObject> icon;
        static void Describe(engine::Fields<CarIcon>& fields);
    };

    std::vector<CarIcon> icons;
    engine::Handle<Label> levelNumberSmall;

    static void Describe(engine::Fields<LevelButton>& fields);

protected:
    void OpenLocked() override;
    /// One, two or three lit stars.
    bool IsStarShown(int index, int count) const override { return index < count; }
    void ShowName(const std::string& name) override;

private:
    void SetCarIcon();
};
}
