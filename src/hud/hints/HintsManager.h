#pragma once

#include "engine/object/Component.h"

#include <cmath>
#include <deque>
#include <memory>

namespace engine
{
class AudioClip;
class TextSprite;
}

namespace Trevalo
{
class StageObjectAnimation;
}

namespace Trevalo::Hints
{
enum class HintType
{
    None = 0,
    Info = 1,
    Search = 2,
    Patrol = 3,
    Accident = 4,
    Drowning = 5,
    Fire = 6,
    SinkingBoat = 7,
    Emergency = 8,
    Rescue = 9,
    Hospital = 10,
    Finish = 11,
    HurryUp = 12,
};
void Describe(engine::Names<HintType>& names);

/// Whether the hint turns on blue lights and siren.
bool IsUrgent(HintType type);

struct StepHint
{
    std::string hint_text;
    int step_number = 0; ///< 0 for a level without steps
    int hint_id = 0;     ///< −2: shown when the level has loaded; −1: when the game starts; others: on request
    HintType hintType = HintType::Info;
    static void Describe(engine::Fields<StepHint>& fields);
};

struct LevelHint
{
    std::string levelName = "level00"; ///< without the letter of its step
    std::vector<StepHint> stepHints;
    static void Describe(engine::Fields<LevelHint>& fields);
};

/// The hints of all levels of a mode.
struct LevelHintAsset
{
    std::vector<LevelHint> levelHints;
    static void Describe(engine::Fields<LevelHintAsset>& fields);
};

/// "level12b" is step 2 of "level12".
std::pair<std::string, int> GetLevelParams(const std::string& levelName);

/// The first `letters` characters of a text, wrapped at spaces, with a cursor at the end.
std::string TypedText(const std::string& text, std::size_t letters, int lineLimit);

/// Types hints into a box of the HUD, one after another.
class HintsManager : public engine::Component
{
public:
    struct HintIcon
    {
        HintType hintType = HintType::None;
        engine::Handle<engine::SceneObject> icon;
        static void Describe(engine::Fields<HintIcon>& fields);
    };

    engine::Handle<StageObjectAnimation> hintBorder;
    engine::Handle<engine::TextSprite> hintBorderText;
    std::vector<HintIcon> icons;
    std::vector<std::shared_ptr<engine::AudioClip>> sounds;
    int levelLoadedHintID = -2;
    int gameStartedHintID = -1;
    int maxNumOfLettersInLine = 36;

    static void Describe(engine::Fields<HintsManager>& fields);
    static engine::Handle<HintsManager> Instance();

    /// Queues a hint. Does nothing if the level has none with this id.
    void ShowHint(int id);
    void ForceStopHint();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    /// A hint and its times, by the mission's clock.
    struct Told
    {
        StepHint hint;
        float asked; ///< when it was queued
        float begin = INFINITY, end = INFINITY;
    };

    void HandleLevelLoaded();
    void TellAgain();
    void ShowNext();
    void SelectIcon(HintType type) const;
    void PlaySound();
    bool Type(const StepHint& hint, float seconds) const;
    engine::Routine ShowHints();

    std::shared_ptr<LevelHintAsset> hintAsset;
    std::vector<StepHint> levelHints; ///< of this step
    std::deque<Told> hintsQueue;
    std::vector<Told> told; ///< hints shown in this run; during a rewind also those still queued
    bool showHintIsRunning = false;
};
}
