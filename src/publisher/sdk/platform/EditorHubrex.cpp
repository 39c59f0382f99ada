/*
 * Runs the SDK where the platform has no services of its own: it parses a packed settings file,
 * puts the publisher's own provider under the tags of the ad networks, and draws alerts and
 * prompts itself. ShowPopup and ShowPrompt just store the contents and set a flag; OnGui then
 * draws the dialog until DrawAlert or DrawPrompt gets an answer and raises the matching event
 * through FinishDialog. Both kinds of dialog share one title and message, and an open alert is
 * drawn before an open prompt.
 */
#include "EditorHubrex.h"

#include "DialogParts.h"
#include "engine/data/Log.h"
#include "engine/data/ResourceStore.h"
#include "engine/gui/Gui.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "publisher/ads/HXProvidersManager.h"
#include "publisher/ads/adapters/NorvelAdsProvider.h"
#include "publisher/common/PlatformNotice.h"
#include "publisher/common/PlistLocalConfig.h"
#include "publisher/common/RemoteConfig.h"

#include <optional>

using DialogParts::At;

namespace
{
/// Rectangle for one of several buttons or text fields side by side.
engine::Rect AtPlace(std::size_t index, std::size_t count)
{
    // The count widths together exceed the row by one gap, which falls after the last box. For two
    // boxes, width is 0.41 / 2 = 0.205, so they start at 0.3 and 0.505 and are 0.195 wide, just
    // like OK and CANCEL in DrawPrompt.
    constexpr float gap = 0.01f;
    const float width = (0.4f + gap) / float(count);
    return At(width * float(index) + 0.3f, 0.53f, width - gap, 0.1f);
}
}

void EditorHubrex::Initialize()
{
    // Local parameters and the listener must be in place before the base class starts, since it
    // begins loading the configuration.
    PlatformNotice::Info("initialize editor");
    InitParams();
    On(HubrexIsReadyEvent, [] { RemoteConfig::Instance().DoubleAdsOn = false; });
    PlatformHubrex::Initialize();
}

void EditorHubrex::InitParams()
{
    const std::string path = "Hubrex/Editor/editorConfig";
    engine::Log().Info("Load config from path: " + path);
    if (const std::shared_ptr<std::string> text = engine::Resources().Load<std::string>(path); text && !text->empty())
        LocalParameters = PlistLocalConfig::Instance().LoadAndParsePlist(*text);
    else
        engine::Log().Warning("WARNING!!! editorConfig not found! Place it under: " + path);
}

void EditorHubrex::InitOwnProvider(const std::string& tag, const std::string& objectName)
{
    // InitAdProviders runs again with each later configuration, so a tag that is already taken
    // must not get a second object.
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

void EditorHubrex::BlockBackFromBackground() { PlatformNotice::Log("BlockBackFromBackground IS NOT IMPLEMENTED FOR EDITOR"); }

void EditorHubrex::ShowUpdatePopup()
{
    // Answers at once, which also clears the dialogDisplayed that AllConfigXmlsInterpretation set
    // just before the call.
    FinishDialog(UpdatePopupFinnishedEvent);
    PlatformNotice::Info("UPDATE POPUP FOR EDITOR IS NOT IMPLEMENTED");
}

void EditorHubrex::ShowPopup(const std::string& newTitle, const std::string& newMessage, const std::vector<std::string>& newButtons)
{
    title = newTitle;
    message = newMessage;
    buttons = newButtons;
    chosen = 0;
    alertActive = true;
    // DrawAlert ignores the keyboard until a later frame than this one.
    alertFrame = GameTime().Frame();
}

void EditorHubrex::ShowPrompt(const std::string& newTitle, const std::string& newMessage, const std::vector<std::string>& newPlaceholders,
                              bool)
{
    title = newTitle;
    message = newMessage;
    placeholders = newPlaceholders;
    promptActive = true;
}

void EditorHubrex::OnGui()
{
    if (!alertActive && !promptActive)
        return;
    engine::Gui::Current().SetDepth(-2); // in front of everything, even the testers' tools
    engine::Gui::Current().KeepKeyboard();
    // The prompt's panel ends at 0.28 + 0.52 = 0.8 instead of 0.68, to hold the row of buttons
    // below the text fields.
    DialogParts::Panel(At(0.26f, 0.28f, 0.48f, alertActive ? 0.4f : 0.52f));
    DialogParts::Title(At(0.28f, 0.31f, 0.44f, 0.1f), title);
    DialogParts::Message(At(0.28f, 0.41f, 0.44f, 0.1f), message);
    alertActive ? DrawAlert() : DrawPrompt();
    engine::Gui::Current().SetDepth(0);
}

void EditorHubrex::DrawAlert()
{
    const bool isAnswer = GameTime().Frame() > alertFrame; // ignores the release of the key that opened the alert
    const engine::InputState& input = engine::Input().Everything();
    const auto wentUp = [&](engine::Key key) { return isAnswer && input.wentUp[int(key)]; };
    const auto wentDown = [&](engine::Key key) { return isAnswer && input.wentDown[int(key)]; };
    // Tab wraps around, so three buttons go 0, 1, 2, 0, while the arrow keys stop at either end.
    if (wentDown(engine::Key::Tab))
        chosen = chosen + 1 < buttons.size() ? chosen + 1 : 0;
    if (wentDown(engine::Key::Right) && chosen + 1 < buttons.size())
        ++chosen;
    if (wentDown(engine::Key::Left) && chosen > 0)
        --chosen;
    std::optional<std::string> answer;
    if (wentUp(engine::Key::Escape))
        answer = buttons.size() == 1 ? buttons.front() : ""; // an empty answer stands for no choice
    // Runs after the check of Escape, so a button pressed in the same frame replaces that answer.
    for (std::size_t i = 0; i < buttons.size(); ++i)
        if (DialogParts::Button(AtPlace(i, buttons.size()), buttons[i], i == chosen) || (i == chosen && wentUp(engine::Key::Return)))
            answer = buttons[i];
    if (!answer)
        return;
    // Must be cleared before the event: a listener that calls ShowPopup sets it again, and
    // clearing it afterwards would close the new alert. The answer is a copy, so it also outlives
    // a change of the buttons.
    alertActive = false;
    FinishDialog(PopupButtonClickEvent, *answer); // a listener may open the next dialog
}

void EditorHubrex::DrawPrompt()
{
    for (std::size_t i = 0; i < placeholders.size(); ++i)
        placeholders[i] = engine::Gui::Current().TextField(AtPlace(i, placeholders.size()), placeholders[i]);
    const bool isOk = DialogParts::Button(At(0.3f, 0.65f, 0.195f, 0.1f), "OK", true);
    const bool isCancel = DialogParts::Button(At(0.505f, 0.65f, 0.195f, 0.1f), "CANCEL", false);
    if (!isOk && !isCancel)
        return;
    promptActive = false;
    // Copied because a listener may open another prompt, which replaces the placeholders while the
    // event is still being raised.
    const std::vector<std::string> texts = placeholders;
    if (isCancel)
        FinishDialog(PromptCancelledEvent);
    else if (texts.size() == 1)
        FinishDialog(PromptWithOneFieldFinishedEvent, texts[0]);
    else if (texts.size() == 2)
        FinishDialog(PromptWithTwoFieldFinishedEvent, texts[0], texts[1]);
}
