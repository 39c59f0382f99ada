#pragma once

#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
class XmlNode;
}

namespace Trevalo
{
class Button;
class exSpriteFontLayout;
class MenuWindow;
class SwitchButton;

/// Asks the player for consent, with the texts of the form that the server has sent. It opens in the menu, never during a mission. Anything
/// that isn't switched on is refused.
class ConsentWindow : public engine::Component
{
public:
    struct Question
    {
        int consentType = 0;
        engine::Handle<engine::SceneObject> row; ///< hidden if the form doesn't ask this question
        engine::Handle<engine::TextSprite> name;
        engine::Handle<exSpriteFontLayout> text;
        engine::Handle<SwitchButton> no;
        engine::Handle<SwitchButton> yes;

        static void Describe(engine::Fields<Question>& fields);
    };

    engine::Handle<MenuWindow> window;
    engine::Handle<engine::TextSprite> title;
    engine::Handle<exSpriteFontLayout> text;
    engine::Handle<exSpriteFontLayout> message; ///< what "Accept" means
    std::vector<Question> questions;
    engine::Handle<Button> accept;
    engine::Handle<Button> privacy;
    engine::Handle<Button> terms;

    static void Describe(engine::Fields<ConsentWindow>& fields);

protected:
    void OnStart() override;

private:
    engine::Routine Ask();
    void Show(const engine::XmlNode& form);
    void Accept();
};
}
