/*
 * Shows one speaker's window and plays the lines of a message in it, each for a time that depends
 * on its length. StoryManager sets the speaker, waits for WindowOpened, and then calls PlayMessage
 * for each message. DialogFinished asks it for the next one, and WindowClosed reports that
 * HideWindow is done.
 */
#include "StoryManager.h"
#include "engine/data/ResourceStore.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"
#include "engine/sprite/TextSprite.h"
#include "ui/tweens/StageObjectAnimation.h"

#include <algorithm>
#include <cctype>

using namespace engine;

namespace Trevalo::Story
{
namespace
{
const Registered<StoryLineWindow> registered;
}

float LineTime(const std::string& line, float wordsPerSecond, float shortest)
{
    // Each run of whitespace adds one word, so "to  the mine" has 3. At 2 words a second that
    // takes 1.5 seconds, or `shortest` if that is longer.
    int words = 1;
    for (std::size_t i = 0; i < line.size(); ++i)
        words += std::isspace(static_cast<unsigned char>(line[i])) && (i == 0 || !std::isspace(static_cast<unsigned char>(line[i - 1])));
    return std::max(shortest, float(words) / wordsPerSecond);
}

void StoryLineWindow::Describe(Fields<StoryLineWindow>& fields)
{
    using W = StoryLineWindow;
    fields.Add<&W::avatar, &W::linesFont, &W::nameFont, &W::textDisplayMode, &W::showAnimation, &W::linesBoxAnimation>();
}

void StoryLineWindow::OnStart()
{
    showAnimation->Rewind();
    linesBoxAnimation->Rewind();
}

void StoryLineWindow::SetSpeaker(const std::string& name, const std::string& picture)
{
    if (nameFont)
        nameFont->SetText(name);
    if (!avatar)
        return;
    // Without a picture the whole avatar disappears, or the previous speaker's face would remain.
    avatar->Object().SetActive(!picture.empty());
    if (picture.empty())
        return;
    const std::shared_ptr<Texture> face = Resources().Load<Texture>(picture);
    if (face)
        face->UnpackAside(); // the window opens later
    avatar->Material().SetTexture(face);
}

void StoryLineWindow::Move(bool opens)
{
    // If the window turns round halfway, the event of the abandoned direction must not be raised.
    showAnimation->AnimationFinished.Remove(moving);
    moving = Once(showAnimation->AnimationFinished, [this, opens] { (opens ? WindowOpened : WindowClosed).Raise(); });
    opens ? showAnimation->Play() : showAnimation->PlayReverse();
}

void StoryLineWindow::HideWindow()
{
    // Comes first, or the running message could still change the text and raise DialogFinished.
    StopRoutines();
    linesBoxAnimation->Stop();
    linesBoxAnimation->Rewind();
    Move(false);
}

void StoryLineWindow::ShowLine(const std::string& line) { linesFont->SetText(TextUtils::ApplyDisplayMode(line, textDisplayMode)); }

void StoryLineWindow::PlayMessage(const LineData& data)
{
    linesBoxAnimation->Stop();
    linesBoxAnimation->Rewind();
    linesBoxAnimation->Play();
    // Needs at least one line; StoryManager passes over messages without any.
    ShowLine(data.lines.front());
    StartRoutine(DisplayAllLines(data), "lines");
}

Routine StoryLineWindow::Wait(float seconds)
{
    waitTime = seconds;
    // The limit is read from the field in each frame, so setting waitTime to 0 ends the wait
    // early. Time in which the story is covered or paused doesn't count.
    for (float waited = 0; waited < waitTime; waited += StoryManager::IsSeen() ? GameTime().RealDelta() : 0)
        co_await NextFrame();
}

// Takes a copy of the message, which has to outlive the waits.
Routine StoryLineWindow::DisplayAllLines(LineData data)
{
    co_await Wait(linesBoxAnimation->animationTime);
    // The opening was cut short, so the box jumps to its final picture.
    if (waitTime == 0)
    {
        linesBoxAnimation->Stop();
        linesBoxAnimation->SetLastFrame();
    }
    const StoryManager& story = *StoryManager::Instance();
    for (const std::string& line : data.lines)
    {
        ShowLine(line);
        co_await Wait(LineTime(line, story.worldsPerSecond, story.minimumLineTime));
    }
    linesBoxAnimation->PlayReverse();
    DialogFinished.Raise();
}
}
