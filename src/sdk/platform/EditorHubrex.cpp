/*
 * Draws popups and prompts through the Gui and sets up the parameters and ad providers for the
 * editor. ShowPopup and ShowPrompt store the texts and set a flag; OnGui then draws the dialog on
 * each call until a button or key clears the flag, and the answer goes out through FinishDialog.
 * With both flags set, the popup is drawn first and the prompt waits.
 */
#include "EditorHubrex.h"

#include "ads/adapters/NorvelAdsProvider.h"
#include "ads/mediation/HXProvidersManager.h"
#include "engine/data/Log.h"
#include "engine/data/ResourceStore.h"
#include "engine/gui/Gui.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/RemoteConfig.h"

using engine::Gui;

namespace
{
/// In fractions of the screen.
engine::Rect At(float x, float y, float width, float height)
{
    const float screenWidth = float(engine::Screen::Current().width);
    const float screenHeight = float(engine::Screen::Current().height);
    return {x * screenWidth, y * screenHeight, width * screenWidth, height * screenHeight};
}

/// One of several side by side.
engine::Rect AtPlace(std::size_t index, std::size_t count)
{
    constexpr float gap = 0.01f;
    // The row spans 0.3 to 0.7 of the screen's width for any count. The added gap makes up for the
    // one after the last box: two boxes have a pitch of 0.205, are 0.195 wide and start at 0.3 and
    // 0.505. The count must not be 0, which holds as the callers ask from inside loops over it.
    const float width = (0.4f + gap) / float(count);
    return At(width * float(index) + 0.3f, 0.53f, width - gap, 0.1f);
}

/// Letters and corners that grow with the screen.
engine::GuiStyle Look(float size, std::shared_ptr<engine::Texture> background = nullptr, engine::Color text = engine::Color::Hex(0xF4F8FB))
{
    const float height = float(engine::Screen::Current().height);
    return {.background = std::move(background), .textColor = text, .fontSize = int(size * height), .rounding = 0.014f * height};
}

std::shared_ptr<engine::Texture> Plain(unsigned rgb)
{
    auto colour = std::make_shared<engine::Texture>(1, 1);
    colour->Fill(engine::Color::Hex(rgb));
    return colour;
}

/// As the buttons of the menus look: the one next step is yellow.
bool BigButton(engine::Rect at, const std::string& text, bool isPrimary)
{
    // Static, so the textures are made once and not again each time a button is drawn.
    static const auto yellow = Plain(0xFFC51F), brown = Plain(0xB97A00), steel = Plain(0x2B4A66), night = Plain(0x0D1B29);
    const float lip = 0.007f * float(engine::Screen::Current().height);
    // This darker label lies slightly lower and is drawn first, so the button on top leaves a
    // strip of it showing along the bottom edge.
    Gui::Current().Label({at.x, at.y + lip, at.width, at.height}, "", Look(0, isPrimary ? brown : night));
    engine::GuiStyle face = isPrimary ? Look(0.045f, yellow, engine::Color::Hex(0x0D1B29)) : Look(0.045f, steel);
    face.onBackground = isPrimary ? brown : night;
    return Gui::Current().Button(at, "<b>" + text + "</b>", face);
}
}

void EditorHubrex::Initialize()
{
    InitParams();
    // Connected before the base class initializes, so that an event raised during that call is not
    // missed.
    On(HubrexIsReadyEvent, [] { RemoteConfig::Instance().DoubleAdsOn = false; });
    PlatformHubrex::Initialize();
}

void EditorHubrex::InitParams()
{
    const char* path = "Hubrex/Editor/editorConfig";
    // An empty file is treated like a missing one: LocalParameters keeps its value and the warning
    // is logged.
    if (const std::shared_ptr<std::string> text = engine::Resources().Load<std::string>(path); text && !text->empty())
        LocalParameters = PlistLocalConfig::Instance().LoadAndParsePlist(*text);
    else
        engine::Log().Warning(std::string("WARNING!!! editorConfig not found! Place it under: ") + path);
}

void EditorHubrex::InitOwnProvider(const std::string& tag, const std::string& objectName)
{
    // The first provider for a tag stays; a repeated call creates no second object.
    if (providers->ContainsKey(tag))
        return;
    const engine::Handle<NorvelAdsProvider> provider = engine::World::Current().New<NorvelAdsProvider>(objectName);
    provider->Initialize(Object(), {});
    providers->Add(tag, provider);
}

void EditorHubrex::InitUtilityProviders() { InitOwnProvider("NV", "NorvelAdsProvider"); }

/// Here the publisher's own adverts stand in for those of other networks.
void EditorHubrex::InitAdProviders()
{
    for (const char* tag : {"RM", "CB", "PH", "IA", "MP", "MM", "BP", "AL"})
        InitOwnProvider(tag, std::string(tag) + "Provider");
}

void EditorHubrex::BlockBackFromBackground() { engine::Log().Info("BlockBackFromBackground IS NOT IMPLEMENTED FOR EDITOR"); }

void EditorHubrex::ShowPopup(const std::string& newTitle, const std::string& newMessage, const std::vector<std::string>& newButtons)
{
    title = newTitle;
    message = newMessage;
    buttons = newButtons;
    alertActive = true;
}

void EditorHubrex::ShowPrompt(const std::string& newTitle, const std::string& newMessage, const std::vector<std::string>& newPlaceholders)
{
    title = newTitle;
    message = newMessage;
    // These are the starting contents of the fields; DrawPrompt overwrites them with what is
    // typed.
    placeholders = newPlaceholders;
    promptActive = true;
}

void EditorHubrex::OnGui()
{
    if (!alertActive && !promptActive)
        return;
    Gui& gui = Gui::Current();
    static const auto navy = Plain(0x14273A);
    // A prompt needs the taller panel because OK and CANCEL lie below its fields: they end at 0.75
    // of the height and the panel at 0.8, while a popup's panel ends at 0.68.
    gui.Label(At(0.26f, 0.28f, 0.48f, alertActive ? 0.4f : 0.52f), "", Look(0, navy));
    gui.Label(At(0.28f, 0.31f, 0.44f, 0.1f), "<b>" + title + "</b>", Look(0.075f));
    engine::GuiStyle small = Look(0.038f, nullptr, engine::Color::Hex(0xA9BDCF));
    small.wordWrap = true;
    gui.Label(At(0.28f, 0.41f, 0.44f, 0.1f), message, small);
    alertActive ? DrawAlert() : DrawPrompt();
}

void EditorHubrex::DrawAlert()
{
    const engine::InputSource& input = engine::Input();
    // Return stands for the first button and Escape for the last; with a single button, both
    // choose it.
    for (std::size_t i = 0; i < buttons.size(); ++i)
        if (BigButton(AtPlace(i, buttons.size()), buttons[i], i == 0) || (i == 0 && input.WentUp(engine::Key::Return)) ||
            (i + 1 == buttons.size() && input.WentUp(engine::Key::Escape)))
        {
            // Cleared before the event, because clearing it afterwards would close a popup that a
            // handler has just opened. The text is passed as a copy, since ShowPopup replaces the
            // buttons.
            alertActive = false;
            return FinishDialog(PopupButtonClickEvent, std::string(buttons[i])); // the answer may open the next one
        }
}

void EditorHubrex::DrawPrompt()
{
    // Each pass hands the field its current text and stores what comes back, which carries the
    // typing over to the next call.
    for (std::size_t i = 0; i < placeholders.size(); ++i)
        placeholders[i] = Gui::Current().TextField(AtPlace(i, placeholders.size()), placeholders[i]);
    // Both buttons are drawn before either result is tested, so CANCEL doesn't drop out of the
    // pass in which OK is pressed.
    const bool isOk = BigButton(At(0.3f, 0.65f, 0.195f, 0.1f), "OK", true);
    const bool isCancel = BigButton(At(0.505f, 0.65f, 0.195f, 0.1f), "CANCEL", false);
    if (!isOk && !isCancel)
        return;
    promptActive = false;
    // A copy, because a handler that opens another prompt overwrites the placeholders while these
    // texts are still being passed on.
    const std::vector<std::string> texts = placeholders;
    if (isCancel)
        FinishDialog(PromptCancelledEvent);
    else if (texts.size() == 1)
        FinishDialog(PromptWithOneFieldFinishedEvent, texts[0]);
    else if (texts.size() == 2)
        FinishDialog(PromptWithTwoFieldFinishedEvent, texts[0], texts[1]);
}
