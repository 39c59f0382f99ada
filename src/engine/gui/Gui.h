#pragma once

#include "GuiSkin.h"
#include "engine/math/Rect.h"
#include "engine/object/System.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{
/// The immediate-mode GUI, for tools and simple popups: call its controls in OnGui, each frame anew. Rectangles count
/// pixels from the TOP left. It works without a window: then nothing is painted, but buttons can be pressed all the same.
class Gui : public System
{
public:
    /// What is to be painted, for the painter and for tests.
    struct Command
    {
        Rect at;
        std::string text;
        GuiStyle style;
        bool pressed = false;
        int depth = 0;
    };

    static Gui& Current();

    void Box(const Rect& at, std::string_view text) { Add(at, text, skin->box); }
    void Label(const Rect& at, std::string_view text) { Add(at, text, skin->label); }
    void Label(const Rect& at, std::string_view text, const GuiStyle& style) { Add(at, text, style); }
    /// True in the frame in which it is released, if it was pressed there too.
    bool Button(const Rect& at, std::string_view text) { return Button(at, text, skin->button); }
    bool Button(const Rect& at, std::string_view text, const GuiStyle& style);
    /// A box with a text beside it. Gives whether it is ticked from now on.
    bool Toggle(const Rect& at, bool value, std::string_view text);
    /// Gives where its thumb stands from now on, between the ends.
    float HorizontalSlider(const Rect& at, float value, float left, float right);
    /// Lets the pointer move what is painted there. Gives its place from now on.
    Rect Drag(Rect at);
    /// The text as it is after this frame's typing.
    std::string TextField(const Rect& at, std::string text);

    /// Of what follows in this callback; lower ones are in front, and get the press.
    void SetDepth(int value) { depth = value; }
    const std::shared_ptr<GuiSkin>& Skin() const { return skin; }
    /// None: the usual one.
    void SetSkin(std::shared_ptr<GuiSkin> value);
    /// A press began on a control and has not ended: it is nobody else's.
    bool IsHeld() const { return held; }

    const std::vector<Command>& Commands() const { return commands; }

    void OnGuiBegin() override;
    void OnGuiEnd() override;

private:
    void Add(const Rect& at, std::string_view text, const GuiStyle& style, bool pressed = false);
    bool IsInFront(const Rect& at) const;

    std::shared_ptr<GuiSkin> skin = GuiSkin::Default();
    std::vector<Command> commands;
    std::vector<Command> controls;     ///< of this frame, that can be pressed
    std::vector<Command> lastControls; ///< who is in front is known a frame later
    Vector2 pointer;                   ///< from the top left
    Vector2 pressedAt;
    Rect focus;                        ///< of the text field that is typed into
    int depth = 0;
    bool held = false;
};
}
