/*
 * Shows the hints of a level one after another, typed letter by letter. HandleLevelLoaded picks
 * the hints of the current level and step, ShowHint queues one of them by its id, and the routine
 * ShowHints empties the queue, while showHintIsRunning keeps a second one from starting. Each hint
 * it takes moves to told with its times. A rewind stops the routine and moves the queue to told as
 * well; TellAgain then puts back what was visible or waiting at the moment where play resumes.
 */
#include "HintsManager.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "engine/object/World.h"
#include "engine/scene/DescribedLoader.h"
#include "engine/sprite/TextSprite.h"
#include "levels/LevelName.h"
#include "levels/search/Binoculars.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/messages/UrgentHint.h"
#include "mission/recording/GameStateRecorder.h"
#include "navigation/PointOfInterest.h"
#include "ui/tweens/StageObjectAnimation.h"
#include "vehicles/driver/ControlWords.h"

#include <algorithm>

using namespace engine;
using Settings::Chosen;

namespace Trevalo::Hints
{
namespace
{
const Registered<HintsManager> registered;
const DescribedLoader<LevelHintAsset> loader;
constexpr float letterTime = 0.05f; ///< seconds
constexpr float holdTime = 3;
}

void Describe(Names<HintType>& names)
{
    using enum HintType;
    names.Add<None, Info, Search, Patrol, Accident, Drowning, Fire, SinkingBoat, Emergency, Rescue, Hospital, Finish, HurryUp>();
}

// Relies on the order of the enum: the types from Accident to HurryUp are urgent, except Finish
// among them.
bool IsUrgent(HintType type) { return type >= HintType::Accident && type <= HintType::HurryUp && type != HintType::Finish; }

void StepHint::Describe(Fields<StepHint>& fields)
{
    fields.Add<&StepHint::hint_text, &StepHint::step_number, &StepHint::hint_id, &StepHint::hintType>();
}
void LevelHint::Describe(Fields<LevelHint>& fields) { fields.Add<&LevelHint::levelName, &LevelHint::stepHints>(); }
void LevelHintAsset::Describe(Fields<LevelHintAsset>& fields) { fields.Add<&LevelHintAsset::levelHints>(); }
void HintsManager::HintIcon::Describe(Fields<HintIcon>& fields) { fields.Add<&HintIcon::hintType, &HintIcon::icon>(); }

void HintsManager::Describe(Fields<HintsManager>& fields)
{
    using H = HintsManager;
    fields.Add<&H::hintBorder, &H::hintBorderText, &H::icons, &H::sounds, &H::levelLoadedHintID, &H::gameStartedHintID,
               &H::maxNumOfLettersInLine>();
}

// Splits off a step letter: "level12b" gives "level12" and 2, since 'b' - 'a' + 1 = 2. A plain
// level name has step 0. The fixed position needs level numbers of two digits.
std::pair<std::string, int> GetLevelParams(const std::string& levelName)
{
    constexpr std::size_t letter = 7; // after "level12"
    if (LevelNumber(levelName) || levelName.size() <= letter)
        return {levelName, 0};
    return {levelName.substr(0, letter), levelName[letter] - 'a' + 1};
}

std::string TypedText(const std::string& text, std::size_t letters, int lineLimit)
{
    std::string typed;
    int onLine = 0;
    for (std::size_t i = 0; i < std::min(letters, text.size()); ++i)
    {
        const std::size_t next = std::min(text.find(' ', i + 1), text.size());
        // Looks ahead to the end of the next word in the whole text, so a word doesn't jump to
        // another line while it is typed. With a limit of 10, "turn left now" has 9 characters
        // before its second space, and 9 + 4 >= 10 turns that space into a line break.
        const bool breaks = text[i] == ' ' && onLine + int(next - i) >= lineLimit;
        typed += breaks ? '\n' : text[i];
        onLine = breaks ? 0 : onLine + 1;
    }
    return typed + "_";
}

Handle<HintsManager> HintsManager::Instance() { return World::Current().Find<HintsManager>(); }

void HintsManager::OnCreate()
{
    hintAsset = Resources().Load<LevelHintAsset>("LevelHints/Assets/" + NameOf(Chosen().GameMode()) + "_Hints");
    if (!hintAsset)
        Log().Error("No level hints for current game mode!");
}

void HintsManager::OnStart()
{
    const auto calm = [] {
        if (GetLevelParams(Chosen().LevelName()).second == 0) // later steps of a mission keep the lights on
            UrgentHint::Shown.Raise(false);
    };
    calm(); // the mission before may have ended with blue lights
    On(GameManager::Instance()->LevelPreload, calm);
    On(GameManager::Instance()->LevelLoaded, &HintsManager::HandleLevelLoaded);
    On(GameManager::Instance()->GameStarted, [this] { ShowHint(gameStartedHintID); });
    On(GameManager::Instance()->EndGameAnimationStarted, &HintsManager::ForceStopHint); // no hints during the end animation
    if (const Handle<GameStateRecorder> recorder = GameStateRecorder::Instance())
    {
        On(recorder->StateChanged, [this](RecorderState state) {
            if (state != RecorderState::Rewinding && state != RecorderState::ForcingRewind)
                return;
            ForceStopHint();
            // Waiting hints have no begin or end set yet, but they keep the time at which they
            // were asked for, by which TellAgain judges them.
            told.insert(told.end(), hintsQueue.begin(), hintsQueue.end());
            hintsQueue.clear();
        });
        On(recorder->Resumed, &HintsManager::TellAgain);
    }
    On(PointOfInterest::HintFound, &HintsManager::ShowHint);
    hintBorder->Rewind();
}

void HintsManager::HandleLevelLoaded()
{
    ForceStopHint();
    hintsQueue.clear(); // of a run that is over
    told.clear();
    levelHints.clear();
    const auto [level, step] = GetLevelParams(Chosen().LevelName());
    if (!hintAsset)
        return;
    const auto found = std::ranges::find(hintAsset->levelHints, level, &LevelHint::levelName);
    if (found == hintAsset->levelHints.end())
        return Log().Error("No hints defined for this level");
    std::ranges::copy_if(found->stepHints, std::back_inserter(levelHints),
                         [step](const StepHint& hint) { return hint.step_number == step; });
    ShowHint(levelLoadedHintID);
}

/// Shows the hints again that were visible or queued at the moment to which the player rewound.
void HintsManager::TellAgain()
{
    if (GameManager::Instance()->GameState() == GameState::EndGameAnimation)
        return; // the player gave up during the rewind
    const float now = GameManager::Instance()->ElapsedTime;
    // A hint asked for after this moment is dropped, as its cause lies ahead again. Suppose one
    // hint ran from 10 to 15 s and another, asked for at 18, began at 20. Back at 19, the first is
    // over, the second returns to the queue, and the siren follows the first, the last one begun
    // by then.
    std::erase_if(told, [now](const Told& each) { return each.asked > now; });
    const auto next = std::ranges::find_if(told, [now](const Told& each) { return each.end > now; });
    const auto last = std::ranges::find_if(told, [now](const Told& each) { return each.begin > now; });
    if (last != told.begin())
        UrgentHint::Shown.Raise(IsUrgent((last - 1)->hint.hintType)); // turns the siren off if its hint lies ahead again
    for (auto each = next; each != told.end(); ++each)
        hintsQueue.push_back({each->hint, each->asked});
    // ShowHints enters these into told anew, so they must leave it here; those that had ended stay
    // for a further rewind.
    told.erase(next, told.end());
    ShowNext();
}

void HintsManager::ShowHint(int id)
{
    const auto found = std::ranges::find(levelHints, id, &StepHint::hint_id);
    if (found == levelHints.end())
        return;
    hintsQueue.push_back({*found, GameManager::Instance()->ElapsedTime});
    ShowNext();
}

void HintsManager::ShowNext()
{
    if (!showHintIsRunning && !hintsQueue.empty())
        StartRoutine(ShowHints(), "hints");
}

Routine HintsManager::ShowHints()
{
    showHintIsRunning = true;
    hintBorderText->SetText("");
    hintBorder->Play();
    while (!hintsQueue.empty())
    {
        SelectIcon(hintsQueue.front().hint.hintType);
        PlaySound();
        co_await Until([this] { return !hintBorder->IsPlaying(); });
        // Until here the hint stays in the queue, so a rewind while the border opens finds it
        // there, and afterwards in told.
        told.push_back(hintsQueue.front());
        told.back().begin = GameManager::Instance()->ElapsedTime;
        hintsQueue.pop_front();
        const StepHint hint = told.back().hint;
        const float start = GameTime().Now();
        const auto isTyped = [&] { return Type(hint, GameTime().Now() - start); };
        // The hint stays until play has started and the binoculars are not in use, or until
        // another one waits. The condition below asks isTyped first, so the text is refreshed at
        // each check.
        const auto goesOn = [this] { return (GameManager::Instance()->IsGameStarted && !UsesBinoculars()) || !hintsQueue.empty(); };
        co_await Until([&] { return isTyped() && goesOn(); }); // keeps the text, in words for the current controls, while the player waits
        co_await GameSeconds(holdTime);
        // Still the same entry: nothing else adds to told while this routine runs, as a rewind
        // stops it first.
        told.back().end = GameManager::Instance()->ElapsedTime;
    }
    hintBorder->PlayReverse();
    co_await Until([this] { return !hintBorder->IsPlaying(); });
    showHintIsRunning = false;
    // A hint asked for while the border was closing found the flag still set and started nothing,
    // so it is picked up here.
    if (!hintsQueue.empty())
        StartRoutine(ShowHints(), "next hints");
}

/// Shows what is typed after this many seconds; true once the hint is complete.
bool HintsManager::Type(const StepHint& hint, float seconds) const
{
    const std::string text = Upper(InWordsForControls(hint.hint_text));
    // After 0.12 s, 0.12 / 0.05 = 2.4 gives 2 + 1 = 3 letters.
    const auto letters = UsesBinoculars() ? text.size() : std::size_t(seconds / letterTime) + 1; // at once: the text says where to look
    hintBorderText->SetText(TypedText(text, letters, maxNumOfLettersInLine));
    return letters >= text.size();
}

void HintsManager::ForceStopHint()
{
    // The routine ends wherever it waits and can't clear its flag, so that happens here; otherwise
    // ShowNext would start nothing more. The queue is left to the callers.
    StopRoutines();
    showHintIsRunning = false;
    hintBorder->Stop();
    hintBorder->Rewind();
}

void HintsManager::SelectIcon(HintType type) const
{
    for (const HintIcon& icon : icons)
        icon.icon->SetActive(icon.hintType == type);
    // Raised for each hint, so a calm one ends the alarm of an urgent one before it.
    UrgentHint::Shown.Raise(IsUrgent(type));
}

void HintsManager::PlaySound()
{
    const Handle<AudioSource> source = Get<AudioSource>();
    if (!source)
        return Log().Warning("No audio source for LEVEL HINTS!");
    if (!sounds.empty())
        source->PlayOnce(sounds[std::size_t(Random().Int(0, int(sounds.size())))]);
}
}
