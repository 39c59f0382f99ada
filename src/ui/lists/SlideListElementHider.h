#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace Trevalo
{
class ListElement;
class SlideList;

/// While the list rests, hides all elements but the current one, or those outside the visible area.
class SlideListElementHider : public engine::Component
{
public:
    enum class HideArea
    {
        ListVisibleArea = 0,
        ListCollider = 1,
    };

    std::string guiLayerVisible = "GUI";
    std::string guiLayerInvisible = "GUIInvisible"; ///< no camera draws it
    HideArea hideArea = HideArea::ListVisibleArea;
    engine::Handle<SlideList> list; ///< defaults to the one on its object
    bool hideOutsideAreaOnly = false;

    static void Describe(engine::Fields<SlideListElementHider>& fields);

protected:
    void OnCreate() override;

private:
    void HandleFocusChange(ListElement& focused);
    bool IsInArea(const ListElement& element) const;

    engine::Vector2 hideAreaSize;
    int visibleLayer = 0;
    int invisibleLayer = 0;
};
void Describe(engine::Names<SlideListElementHider::HideArea>& names);
}
