/*
 * Runs Dear ImGui only in frames that need it. The first call to Begin picks the window's context
 * or makes one of its own, feeds it the engine's input and opens the frame; Edit works inside it,
 * and End finishes it. Edit keeps `editedName` and `given` between frames to tell a caller's new
 * text from its own last result, because ImGui holds a private copy of the text while a field is
 * active.
 */
#include "GuiContext.h"

#include "engine/data/ResourceStore.h"
#include "engine/data/Services.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "engine/render/Screen.h"
#include "engine/render/View.h"

#include <algorithm>
#include <cstring>
#include <utility>

namespace engine
{
namespace
{
struct Edited
{
    const std::string& wanted;
    std::string& text;
    bool isOther;
};

// ImGui calls this within InputText. After a resize the string may have moved, so ImGui must get
// the new address. Otherwise a text that the caller has replaced is swapped in once, by way of
// ImGui's own editing calls, since its private copy would win over a change to the buffer alone.
int OnEdit(ImGuiInputTextCallbackData* data)
{
    auto& edited = *static_cast<Edited*>(data->UserData);
    if (data->EventFlag == ImGuiInputTextFlags_CallbackResize)
    {
        edited.text.resize(std::size_t(data->BufTextLen));
        data->Buf = edited.text.data();
    }
    else if (std::exchange(edited.isOther, false))
    {
        data->DeleteChars(0, data->BufTextLen);
        data->InsertChars(0, edited.wanted.c_str());
    }
    return 0;
}
}

void LoadGuiFont(ImFontAtlas& fonts)
{
    static std::shared_ptr<std::vector<std::byte>> font; // ImGui reads it until the end
    if (!font)
        font = Services::Current().resources ? Resources().Load<std::vector<std::byte>>("fonts/Lato-Bold") : nullptr;
    if (!font)
        return;
    ImFontConfig config;
    // The vector owns the bytes; otherwise the atlas would free them.
    config.FontDataOwnedByAtlas = false;
    fonts.AddFontFromMemoryTTF(font->data(), int(font->size()), 30, &config);
}

GuiContext::~GuiContext()
{
    if (own)
        ImGui::DestroyContext(own);
}

void GuiContext::Begin()
{
    if (std::exchange(begun, true))
        return;
    hasWindow = World::Current().Get<View>().BeginGui();
    if (!hasWindow && !own)
    {
        static ImFontAtlas fonts; // shared, since building it takes longer than many tests
        if (!fonts.IsBuilt())
        {
            LoadGuiFont(fonts);
            fonts.Build();
        }
        own = ImGui::CreateContext(&fonts);
        ImGui::SetCurrentContext(own);
        ImGui::GetIO().IniFilename = nullptr;
    }
    ImGuiIO& io = ImGui::GetIO();
    io.DisplaySize = {float(Screen::Current().width), float(Screen::Current().height)};
    // ImGui demands a time step above zero, which a frame without passed time wouldn't give.
    io.DeltaTime = std::max(GameTime().RealDelta(), 1e-4f);
    // NewFrame evaluates the input, so it must be in place before.
    FeedInput();
    ImGui::NewFrame();
}

void GuiContext::FeedInput()
{
    ImGuiIO& io = ImGui::GetIO();
    const InputState& input = Input().Everything();
    const Vector2 mouse = Input().MousePosition();
    // ImGui only knows a field from the frame in which it is pressed, so it gets the press one frame later.
    io.MouseDown[0] = std::exchange(wasPressed, input.mouseHeld[0] || input.mouseDown[0]);
    io.MousePos = {mouse.x, io.DisplaySize.y - 1 - mouse.y};

    static constexpr std::pair<ImGuiKey_, Key> keys[] = {{ImGuiKey_Tab, Key::Tab},
                                                         {ImGuiKey_LeftArrow, Key::Left},
                                                         {ImGuiKey_RightArrow, Key::Right},
                                                         {ImGuiKey_UpArrow, Key::Up},
                                                         {ImGuiKey_DownArrow, Key::Down},
                                                         {ImGuiKey_Home, Key::Home},
                                                         {ImGuiKey_End, Key::End},
                                                         {ImGuiKey_Delete, Key::Delete},
                                                         {ImGuiKey_Backspace, Key::Backspace},
                                                         {ImGuiKey_Enter, Key::Return},
                                                         {ImGuiKey_Escape, Key::Escape},
                                                         {ImGuiKey_A, Key::A},
                                                         {ImGuiKey_C, Key::C},
                                                         {ImGuiKey_V, Key::V},
                                                         {ImGuiKey_X, Key::X},
                                                         {ImGuiKey_Y, Key::Y},
                                                         {ImGuiKey_Z, Key::Z}};
    for (const auto& [theirs, ours] : keys)
    {
        io.KeyMap[theirs] = int(ours);
        // `wentDown` keeps a key that was pressed and released within one frame.
        io.KeysDown[int(ours)] = input.held[int(ours)] || input.wentDown[int(ours)];
    }
    const auto isHeld = [&](Key left, Key right) { return input.held[int(left)] || input.held[int(right)]; };
    io.KeyCtrl = isHeld(Key::LeftControl, Key::RightControl);
    io.KeyShift = isHeld(Key::LeftShift, Key::RightShift);
    io.KeyAlt = isHeld(Key::LeftAlt, Key::RightAlt);
    io.AddInputCharactersUTF8(input.typed.c_str());

    static std::string copied; // ImGui reads it after the call
    io.GetClipboardTextFn = [](void*) { return (copied = Input().Clipboard()).c_str(); };
    io.SetClipboardTextFn = [](void*, const char* text) { Input().SetClipboard(text); };
}

void GuiContext::End()
{
    // The exchange stands first so that `begun` is reset with a window too; in that case the ImGui
    // frame isn't ended here.
    if (std::exchange(begun, false) && !hasWindow)
        ImGui::EndFrame();
}

bool GuiContext::Edit(const Rect& at, const Rect& clip, const std::string& name, std::string& text, float fontSize, const ImVec4& color)
{
    Begin();
    constexpr ImGuiWindowFlags bare = ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoBackground | ImGuiWindowFlags_NoSavedSettings |
                                      ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoNav;
    ImGui::SetNextWindowPos({at.x, at.y});
    ImGui::SetNextWindowSize({at.width, at.height});
    ImGui::PushStyleVar(ImGuiStyleVar_WindowPadding, {0, 0});
    // ImGui's default minimum would enlarge small fields.
    ImGui::PushStyleVar(ImGuiStyleVar_WindowMinSize, {1, 1});
    ImGui::PushStyleVar(ImGuiStyleVar_WindowBorderSize, 0);
    ImGui::Begin(name.c_str(), nullptr, bare);
    // A font loaded at 30 and wanted at 15 is scaled by 0.5. This has to precede the padding,
    // which reads the scaled size: a height of 30 and a size of 20 give 5 above the text.
    ImGui::SetWindowFontScale(fontSize / ImGui::GetFont()->FontSize);
    ImGui::PushStyleVar(ImGuiStyleVar_FramePadding, {5, std::max(0.0f, (at.height - ImGui::GetFontSize()) / 2)});
    ImGui::PushStyleColor(ImGuiCol_FrameBg, {0, 0, 0, 0});
    ImGui::PushStyleColor(ImGuiCol_Text, color);
    ImGui::PushClipRect({clip.x, clip.y}, {clip.Right(), clip.Top()}, true);
    ImGui::SetNextItemWidth(at.width);
    // A copy, since the resize callback changes `text` while `edited.wanted` is still needed.
    const std::string wanted = text;
    // If this field returned "ab" last time and the caller now passes "abc", the caller's text has
    // to win.
    Edited edited{wanted, text, name == editedName && text != given};
    ImGui::InputText("##text", text.data(), text.capacity() + 1, ImGuiInputTextFlags_CallbackAlways | ImGuiInputTextFlags_CallbackResize,
                     OnEdit, &edited);
    // The length is taken from the terminating zero, whatever ImGui has written into the buffer.
    text.resize(std::strlen(text.c_str()));
    const bool isActive = ImGui::IsItemActive();
    // Once a field is inactive it is forgotten, so its old text isn't compared when it is next
    // activated.
    if (isActive)
        editedName = name, given = text;
    else if (editedName == name)
        editedName.clear();
    ImGui::PopClipRect();
    ImGui::PopStyleColor(2);
    ImGui::PopStyleVar();
    ImGui::End();
    // These three were pushed before the window began and go after its End.
    ImGui::PopStyleVar(3);
    return isActive;
}
}
