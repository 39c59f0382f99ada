#pragma once

#include "engine/math/Rect.h"
#include "engine/object/Component.h"

#include <array>

/// A question with two answers. The game gets no touches until one is chosen.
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
    engine::Event<const std::string&> ClickButtonEvent; ///< label of the chosen button

    virtual void Initialize(engine::Handle<engine::SceneObject> parent);
    /// Only the first two buttons are shown.
    virtual void ShowHXPopup(const std::string& title, const std::string& message, const std::vector<std::string>& buttons);
    /// The same, whatever a derived class makes of ShowHXPopup.
    void StartHXPopup(const std::string& title, const std::string& message, const std::vector<std::string>& buttons);

protected:
    void OnGui() override;

private:
    Layout layout;
    bool useHXPopup = false; ///< the popup is shown
    std::string title;
    std::string message;
    std::vector<std::string> buttons;
};
