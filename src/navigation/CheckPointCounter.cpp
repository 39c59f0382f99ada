/*
 * Drives one line of text on the screen. Colours and wording are set apart from visibility, which
 * is the sprite's enabled flag. The line starts hidden and is hidden again when the game restarts,
 * a level is loaded or the recorder changes state, so that a message doesn't outlive its
 * situation.
 */
#include "CheckPointCounter.h"

#include "engine/object/World.h"
#include "engine/sprite/TextSprite.h"
#include "mission/GameManager.h"
#include "mission/recording/GameStateRecorder.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CheckPointCounter> registered;
}

void CheckPointCounter::Describe(Fields<CheckPointCounter>& fields) { fields.Add<&CheckPointCounter::font>(); }

Handle<CheckPointCounter> CheckPointCounter::Instance() { return World::Current().Find<CheckPointCounter>(); }

void CheckPointCounter::OnCreate()
{
    // This lookup has to come first: SetFontActive uses font without testing it.
    if (!font)
        font = Get<TextSprite>();
    SetFontActive(false);
    if (const Handle<GameManager> game = GameManager::Instance())
        for (Event<>* event : {&game->GameRestart, &game->LevelLoaded})
            On(*event, [this] { SetFontActive(false); });
    // The handler ignores its argument, so entering whichever state hides the text.
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
        On(recorder->StateChanged, [this](RecorderState) { SetFontActive(false); });
}

void CheckPointCounter::SetFontActive(bool shown) { font->SetEnabled(shown); }
bool CheckPointCounter::GetFontActive() const { return font->IsEnabled(); }
const std::string& CheckPointCounter::GetText() const { return font->Text(); }

void CheckPointCounter::SetColors(const Color& top, const Color& bottom)
{
    font->SetColor(top);
    font->SetBottomColor(bottom);
}

void CheckPointCounter::SetMessage(const Color& color, const std::string& text)
{
    SetColors(color, color);
    font->SetText(text);
}

void CheckPointCounter::SetMessage(const Color& color, const std::string& text, float time)
{
    SetFontActive(true);
    SetMessage(color, text);
    After(time, [this] { SetFontActive(false); });
}
}
