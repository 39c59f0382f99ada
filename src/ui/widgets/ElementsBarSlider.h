#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class Button;
class ElementsBar;

/// Two buttons that step the bar on its object, faster and faster while they are held.
class ElementsBarSlider : public engine::Component
{
public:
    bool debug = false; ///< logs the bar's value every frame
    engine::Handle<ElementsBar> bar;
    std::vector<engine::Handle<Button>> buttons; ///< more, less
    float valueChangeIntervalMax = 0.9f;         ///< seconds; halved with each step
    float valueChangeIntervalMin = 0.1f;

    static void Describe(engine::Fields<ElementsBarSlider>& fields);

    /// The next step is due at once.
    void ResetValueChangeInterval();

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    int valueChange = 0;
    bool isPressed = false;
    float valueChangeIntervalCurrent = 1;
    float startTime = 0; ///< real time of the last step
};
}
