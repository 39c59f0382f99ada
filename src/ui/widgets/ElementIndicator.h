#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class Button;
class ListElement;
class SlideList;
class SwitchButton;

/// Shows the position in a list: a dot for each element, which can be tapped, and arrows to the next and the previous one.
class ElementIndicator : public engine::Component
{
public:
    engine::Handle<SlideList> slideList;
    engine::Handle<SwitchButton> indicatorModel; ///< copied for each dot; may be missing, like the arrows
    engine::Handle<Button> buttonNext;
    engine::Handle<Button> buttonPrevius;
    float separation = 0.1f;     ///< between dots
    float buttonsSeparation = 1; ///< from the dots to the arrows

    static void Describe(engine::Fields<ElementIndicator>& fields);

protected:
    void OnCreate() override;

private:
    void HandleElementAdded();
    void HandleFocusChange(ListElement& element);
    void HandleListCleared();
    engine::Handle<SwitchButton> CreateIndicator();
    void PlaceIndicators();
    void PlaceArrow(const engine::Handle<Button>& arrow, float edge) const;

    std::vector<engine::Handle<SwitchButton>> indicators; ///< one for each element; null without a model
    engine::Handle<SwitchButton> currentIndicator;
    float indicatorSize = 0;
};
}
