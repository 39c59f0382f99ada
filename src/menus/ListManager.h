#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"
#include "mission/GameConfig.h"

namespace Trevalo
{
class ListElement;
class SlideList;

/// Fills a slide list with the children of its object, sorted by name. Also keeps the table of the mode's levels.
class ListManager : public engine::Component
{
public:
    using Level = std::pair<std::string, std::shared_ptr<GameConfiguration::ModeLevelConfig>>;

    bool matchListWidthToScreen = false;
    float widthMargin = 0; ///< left free on each side
    engine::Handle<SlideList> list;

    static void Describe(engine::Fields<ListManager>& fields);

    /// The chosen mode's levels in their order, without sub-levels.
    static const std::vector<Level>& levelsWithousSubs();
    static bool LevelsWithoutSubsDone();
    /// Reads the table again.
    static void GetLevelsWithoutSubs();
    static bool IsSubLevel(const std::string& levelName);

    virtual void Init();
    virtual void CreateListElements();
    virtual void ClearList();
    virtual engine::Vector2 MatchListSizeToScreen(engine::Vector2 listSize) const;

protected:
    void OnCreate() override;
    void OnStart() override;

    std::vector<engine::Handle<ListElement>> elements;
};
}
