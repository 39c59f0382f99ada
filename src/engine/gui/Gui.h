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

/// The immediate-mode GUI, for tools and simple popups: call its controls in OnGui, anew each frame. Rectangles are in pixels from the TOP
/// left. Without a window nothing is painted, but buttons can still be pressed. Presses and typed text that go to a control don't reach the
/// game.
class Gui : public System
{
public:
    /// One thing to paint; read by the painter and by tests.
    struct Command
    {
        Rect at;
        std::string text;
        GuiStyle style;
        bool pressed = false;
        int depth = 0;
        Rect clip = {}; ///< the part of the window in which it is seen
    };

    /// Size of a scrollbar, in pixels.
    struct Scrollbar
    {
        float width = 16;
        float thumbHeight = 0; ///< 0: proportional to the visible part of the list
    };

    Gui();
    ~Gui() override;
    static Gui& Current();

    void Box(const Rect& at, std::string_view text) { Add(at, text, skin->box); }
    void Box(const Rect& at, std::string_view text, const GuiStyle& style) { Add(at, text, style); }
    void Label(const Rect& at, std::string_view text) { Add(at, text, skin->label); }
    void Label(const Rect& at, std::string_view text, const GuiStyle& style) { Add(at, text, style); }
    /// True in the frame in which the player releases the button, if the press began on it.
    bool Button(const Rect& at, std::string_view text) { return Button(at, text, skin->button); }
    bool Button(const Rect& at, std::string_view text, const GuiStyle& style);
    /// How long it was held in this frame, in sixtieths of a second.
    float HeldButton(const Rect& at, std::string_view text, const GuiStyle& style);
    /// A checkbox. Returns its new value.
    bool Toggle(const Rect& at, bool value, std::string_view text) { return Toggle(at, value, text, skin->label); }
    bool Toggle(const Rect& at, bool value, std::string_view text, const GuiStyle& style);
    /// Returns the new value, between `left` and `right`.
    float HorizontalSlider(const Rect& at, float value, float left, float right);
    /// Lets the player drag this area. Returns its new rectangle.
    Rect Drag(Rect at);
    /// Returns the text after this frame's typing. A field that may move while the player types needs a name.
    std::string TextField(const Rect& at, std::string text) { return TextField(at, std::move(text), skin->textField); }
    std::string TextField(const Rect& at, std::string text, const GuiStyle& style, std::string_view name = {});
    /// Name of the text field that has the focus; empty if none has.
    const std::string& FocusedName() const { return focus; }

    /// Begins a scrollable list that is seen through `at`. Until EndScroll, rectangles count from the list's upper left. Returns the new
    /// scroll position.
    float BeginScroll(const Rect& at, float listHeight, float position, const Scrollbar& bar);
    void EndScroll();
    /// Whether any part of it is visible; a long list can skip the rest.
    bool IsSeen(const Rect& at) const;

    /// Height of a text that is wrapped at this width.
    float TextHeight(std::string_view text, float width, const GuiStyle& style);

    /// Blocks presses on controls that lie behind this area.
    void Cover(const Rect& at);

    /// For an open popup that handles keys itself: hides the keyboard from the game in the next frame.
    void KeepKeyboard() { keepsKeyboard = true; }

    /// Depth of the controls that follow in this callback. Lower ones are in front and get the press.
    void SetDepth(int value) { depth = value; }
    const std::shared_ptr<GuiSkin>& Skin() const { return skin; }
    /// Whether a press that began on a control is still going on. The game has to ignore it.
    bool IsHeld() const { return held; }

    const std::vector<Command>& Commands() const { return commands; }

    void OnFrameBegin() override;
    void OnGuiBegin() override;
    void OnGuiEnd() override;

private:
    /// An area that can be pressed.
    struct Control
    {
        Rect at;
        int depth = 0;
        std::string field = {}; ///< name of a text field; empty for other controls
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
    std::vector<Control> lastControls; ///< of the last frame; those of this one aren't complete yet
    std::string focus;
    bool wasEdited = false;   ///< ImGui has already activated the focused field
    bool focusIsSeen = false; ///< in this frame
    Vector2 pointer;          ///< from the top left
    Vector2 pressedAt;
    Vector2 offset; ///< of the scrolled list's upper left
    std::optional<Rect> clip;
    int depth = 0;
    bool held = false;
    bool released = false; ///< in this frame
    bool keepsKeyboard = false;
};
}
