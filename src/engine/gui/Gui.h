#pragma once

#include "GuiSkin.h"
#include "engine/math/Rect.h"
#include "engine/object/System.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class GuiContext;

/// The immediate-mode GUI, for tools and simple popups: call its controls in OnGui, each frame anew. Rectangles count
/// pixels from the TOP left. It works without a window: then nothing is painted, but buttons can be pressed all the same.
/// What is pressed or typed here reaches nobody else.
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
        Rect clip = {}; ///< the part of the window in which it is seen
    };

    /// A list that is longer than its place.
    struct Scrollbar
    {
        float width = 16;
        float thumbHeight = 0; ///< 0: as much of the bar as is seen of the list
    };

    Gui();
    ~Gui() override;
    static Gui& Current();

    void Box(const Rect& at, std::string_view text) { Add(at, text, skin->box); }
    void Box(const Rect& at, std::string_view text, const GuiStyle& style) { Add(at, text, style); }
    void Label(const Rect& at, std::string_view text) { Add(at, text, skin->label); }
    void Label(const Rect& at, std::string_view text, const GuiStyle& style) { Add(at, text, style); }
    /// True in the frame in which it is released, if it was pressed there too.
    bool Button(const Rect& at, std::string_view text) { return Button(at, text, skin->button); }
    bool Button(const Rect& at, std::string_view text, const GuiStyle& style);
    /// For how long in this frame it was held, in frames of a sixtieth of a second.
    float HeldButton(const Rect& at, std::string_view text, const GuiStyle& style);
    /// A box with a text beside it. Gives whether it is ticked from now on.
    bool Toggle(const Rect& at, bool value, std::string_view text) { return Toggle(at, value, text, skin->label); }
    bool Toggle(const Rect& at, bool value, std::string_view text, const GuiStyle& style);
    /// Gives where its thumb stands from now on, between the ends.
    float HorizontalSlider(const Rect& at, float value, float left, float right);
    /// Lets the pointer move what is painted there. Gives its place from now on.
    Rect Drag(Rect at);
    /// The text as it is after this frame's typing. One whose place changes while one types needs a name.
    std::string TextField(const Rect& at, std::string text) { return TextField(at, std::move(text), skin->textField); }
    std::string TextField(const Rect& at, std::string text, const GuiStyle& style, std::string_view name = {});
    /// The text field that is typed into, or none.
    const std::string& FocusedName() const { return focus; }

    /// What follows counts from the upper left of a list that is seen through `at`, until EndScroll. Gives how far the list
    /// is scrolled from now on.
    float BeginScroll(const Rect& at, float listHeight, float position, const Scrollbar& bar);
    void EndScroll();
    /// Whether anything of it is seen: a long list leaves out the rest.
    bool IsSeen(const Rect& at) const;

    /// Of a text that is wrapped at this width.
    float TextHeight(std::string_view text, float width, const GuiStyle& style);

    /// What lies behind can't be pressed there.
    void Cover(const Rect& at);

    /// What is open now answers to keys itself: in the next frame nobody else sees them.
    void KeepKeyboard() { keepsKeyboard = true; }

    /// Of what follows in this callback; lower ones are in front, and get the press.
    void SetDepth(int value) { depth = value; }
    const std::shared_ptr<GuiSkin>& Skin() const { return skin; }
    /// A press began on a control and has not ended: it is nobody else's.
    bool IsHeld() const { return held; }

    const std::vector<Command>& Commands() const { return commands; }

    void OnFrameBegin() override;
    void OnGuiBegin() override;
    void OnGuiEnd() override;

private:
    /// Where something can be pressed.
    struct Control
    {
        Rect at;
        int depth = 0;
        std::string field = {}; ///< its name
    };

    void Add(const Rect& at, std::string_view text, const GuiStyle& style, bool pressed = false);
    Rect OnScreen(const Rect& at) const;
    Rect Seen(const Rect& at) const;
    void AddControl(const Rect& seen, std::string field = {}) { controls.push_back({seen, depth, std::move(field)}); }
    bool IsInFront(const Rect& seen, Vector2 point) const;
    bool IsPressed(const Rect& seen) const { return held && IsInFront(seen, pressedAt); }

    const std::unique_ptr<GuiContext> context;
    std::shared_ptr<GuiSkin> skin = GuiSkin::Default();
    std::vector<Command> commands;
    std::vector<Control> controls;     ///< of this frame
    std::vector<Control> lastControls; ///< who is in front is known a frame later
    std::string focus;
    bool wasEdited = false;   ///< the field in focus has been typed into, or might have been
    bool focusIsSeen = false; ///< in this frame
    Vector2 pointer;          ///< from the top left
    Vector2 pressedAt;
    Vector2 offset; ///< of the list's beginning
    std::optional<Rect> clip;
    int depth = 0;
    bool held = false;
    bool released = false; ///< in this frame
    bool keepsKeyboard = false;
};
}
