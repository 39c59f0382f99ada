#pragma once

#include "LevelButton.h"

namespace Trevalo
{
/// A mission with its task, its distance and the coins that can still be won.
class MissionButton : public BaseLevelButton
{
public:
    engine::Handle<engine::SceneObject> tick; ///< all coins have been won
    engine::Handle<Label> description;
    engine::Handle<Label> distance; ///< kilometres
    engine::Handle<Label> reward;
    engine::Handle<engine::SceneObject> nextMark;   ///< on the mission to continue with
    engine::Handle<engine::SceneObject> comingSoon; ///< on missions that can't be played yet

    static void Describe(engine::Fields<MissionButton>& fields);

    void ShowLevel(const std::string& name, const Scoring::LevelScoreData& record) override;
    void ShowAsComing(const std::string& name);

protected:
    void OnButtonUp() override;
    void OpenLocked() override;
    /// Each picture contains all the stars for its count, so only one is shown.
    bool IsStarShown(int index, int count) const override { return index + 1 == count; }

private:
    void ShowParameters(int starCount);

    bool exists = true;
};
}
