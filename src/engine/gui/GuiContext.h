#pragma once

#include "engine/math/Rect.h"

#include <imgui.h>

#include <string>

namespace engine
{
/// Dear ImGui, which paints, measures texts and knows how one types: that of the window, or without one a context of its own.
class GuiContext
{
public:
    ~GuiContext();

    /// Once a frame, before any of its calls. Costs nothing in a frame that has no GUI.
    void Begin();
    void End();
    bool HasWindow() const { return hasWindow; }

    /// A line that is being typed into, without a background. False once the player is done with it.
    bool Edit(const Rect& at, const Rect& clip, const std::string& name, std::string& text, float fontSize, const ImVec4& color);

private:
    void FeedInput();

    ImGuiContext* own = nullptr;
    bool begun = false;
    bool hasWindow = false;
    bool wasPressed = false;
    std::string editedName;
    std::string given; ///< by the last edit of that name: who has another text now wants that one
};

/// Into the atlas of the current context.
void LoadGuiFont(ImFontAtlas& fonts);
}
