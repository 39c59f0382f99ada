#pragma once

#include "engine/math/Rect.h"

#include <imgui.h>

#include <string>

namespace engine
{
/// Dear ImGui, which paints, measures text and handles typing. Uses the window's context or, without a window, one of its own.
class GuiContext
{
public:
    ~GuiContext();

    /// Begins ImGui's frame; has to come before its other calls. Costs nothing in a frame that has no GUI.
    void Begin();
    void End();
    bool HasWindow() const { return hasWindow; }

    /// A single-line text field without a background. Returns whether the player is typing into it.
    bool Edit(const Rect& at, const Rect& clip, const std::string& name, std::string& text, float fontSize, const ImVec4& color);

private:
    void FeedInput();

    ImGuiContext* own = nullptr;
    bool begun = false;
    bool hasWindow = false;
    bool wasPressed = false;
    std::string editedName;
    std::string given; ///< the text after the last Edit of `editedName`; a caller that now passes another one replaces it
};

/// Adds the GUI's font to this atlas.
void LoadGuiFont(ImFontAtlas& fonts);
}
