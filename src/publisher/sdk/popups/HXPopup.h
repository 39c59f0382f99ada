#pragma once

#include "engine/math/Rect.h"
#include "engine/object/Component.h"

#include <array>

/// A question with two answers. The game's touches wait for one.
class HXPopup : public engine::Component
{
public:
    /// Pixels from the top left.
    struct Layout
    {
        engine::Rect box;
        engine::Rect label;
        std::array<engine::Rect, 2> buttonRects;

        static Layout For(int screenWidth, int screenHeight);
    };

    engine::Event<> DisableAllTouchesEvent;
    engine::Event<> EnableAllTouchesEvent;
    engine::Event<const std::string&> ClickButtonEvent; ///< the chosen label

    void Initialize(engine::Handle<engine::SceneObject> parent);
    /// The first two buttons count.
    void ShowHXPopup(const std::string& title, const std::string& message, const std::vector<std::string>& buttons);

protected:
    void OnGui() override;

private:
    Layout layout;
    bool useHXPopup = false; ///< it is shown
    std::string title;
    std::string message;
    std::vector<std::string> buttons;
};
