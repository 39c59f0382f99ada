#pragma once

#include "menus/GridListManager.h"
#include "scoring/LevelScoreDataManager.h"

namespace Trevalo
{
class BaseLevelButton;
class BoundsObject;

/// Base of lists of the chosen mode's levels. They are reloaded whenever the playable levels change.
class BaseLevelListManager : public GridListManager
{
public:
    engine::Handle<BoundsObject> listElement; ///< template for the buttons

    static void Describe(engine::Fields<BaseLevelListManager>& fields);

    void Init() override;
    void ClearList() override;
    std::vector<engine::Handle<engine::SceneObject>> CreateElementsForList() override;
    engine::Bounds GetBounds() override;
    void ReloadList();

protected:
    struct Level
    {
        std::string name;
        std::shared_ptr<Scoring::LevelScoreData> record; ///< none: it can't be played yet
        bool isNext = false;                             ///< the level to continue with
    };

    void OnStart() override;
    virtual void InitList();
    /// Chooses the page that is shown first.
    virtual void SetActiveElement();
    virtual std::vector<Level> FindLevels() const;
    virtual void CreateElement(const Level& level, BaseLevelButton& button);

private:
    void HandleGameDifficultyChanged();
    void ResetElements();

    std::vector<engine::Handle<BaseLevelButton>> listElements; ///< in the order of the levels; reused when the list is reloaded
};

/// A plain list that opens at the last unlocked level.
class LevelListManager : public BaseLevelListManager
{
public:
    static inline engine::Event<> LevelListInitialized;

protected:
    void InitList() override;
};

/// The missions grouped by vehicle, one page each, with a picture beside it. Missions that don't exist yet are shown as "coming soon".
class MissionListManager : public BaseLevelListManager
{
public:
    static inline engine::Event<> LevelListInitialized;

    std::vector<engine::Handle<engine::SceneObject>> images;

    static void Describe(engine::Fields<MissionListManager>& fields);

    void CreateListElements() override;
    void ClearList() override;

protected:
    void OnStart() override;
    void InitList() override;
    void SetActiveElement() override;
    std::vector<Level> FindLevels() const override;
    void CreateElement(const Level& level, BaseLevelButton& button) override;

private:
    void SetCurrentElement();
    void Refresh();

    int currentActiveElement = -1;
};
}
