#pragma once

#include "engine/math/Color.h"
#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

#include <string>

namespace engine
{
class SpritePlane;
class TextSprite;
}

namespace Trevalo
{
class GameManager;
class StarsVisualization;

/// Shows the result of a mission: counts up its figures, shows the failure sign or the stars, and plays the matching sounds. Runs in real
/// time, since the game is paused. Its windows are "EndGameMenu" and, after the last mission of all, "CongratulationsMenu".
class EndScreen : public engine::Component
{
public:
    using Text = engine::Handle<engine::TextSprite>;
    using Thing = engine::Handle<engine::SceneObject>;
    using Vector3 = engine::Vector3;
    using FormatValueToString = std::string (*)(float);

    struct Stars
    {
        Thing star1, star2, star3;
        static void Describe(engine::Fields<Stars>& fields);
    };

    Text timeFont;
    Text timeScoreFont; ///< points
    Text targetTime;
    Text personalBest;
    Text worldRank; ///< may be missing
    Text levelName;
    Text levelName1;      ///< in Chinese; may be missing
    Thing particleEmiter; ///< for a new best; may be missing
    Stars stars;
    engine::Handle<StarsVisualization> starsVisualization; ///< if missing, every star of the run is animated, even those earned before
    engine::Handle<engine::SpritePlane> failSign;
    Thing buttonsSuccess;
    Thing buttonsFailure;
    Thing elementsSuccess;
    Thing elementsFailure;
    float textAnimationTime = 1.2f;
    float enableObjectDefaultTime = 0.75f; ///< seconds in which a star pops in

    static void Describe(engine::Fields<EndScreen>& fields);
    static engine::Handle<EndScreen> Instance();

    bool IsComing() const { return buttonsToCome.IsRunning(); } ///< the screen is visible, but its buttons aren't yet

    /// Counts a text up, accelerating towards the end. Start the routine on the component whose lifetime it should share.
    static engine::Routine AnimateText(float from, float to, Text font, FormatValueToString formater, float animationTime);

    // These activate an object and make it pop in.
    void EnableObjectDefault(Thing object);
    void SetCommentState(Thing comment);
    void SetCommentState(Thing comment, Vector3 startScale, Vector3 scale, float time);

protected:
    void OnStart() override;

private:
    void HandleGameFinished();
    void HandleLevelLoaded();
    void HandleGameRestart() { HandleLevelLoaded(); }
    void HandleHubrexGetWorldRankSucesfullEvent(const std::string& rank);
    void HandleWorldRankFailed();

    engine::Routine EndGameAnimation();
    engine::Routine SetButtonPanel();
    void SetResultElements();
    void HideObjects();
    void SetLevelName();
    void ClearTexts();
    void ShowPersonalBest();
    engine::Routine AnimateFail();
    engine::Routine AnimateSuccess();
    void HandleFinishSounds();
    engine::Routine StartMusic();

    // Stars and medals
    int StarCount() const; ///< of the run
    std::vector<Thing> AllStars() const;
    void ShowMedal();
    engine::Routine AnimateStars();
    engine::Routine AnimateMedal();
    engine::Routine SetStarState(bool state, Thing star);
    static void SetStarStateNow(Thing star);
    engine::Routine EnableObject(Thing object, Vector3 startingScale, Vector3 targetScale, float time);
    engine::Routine AnimateObject(Thing transform, Vector3 targetScale, float time);

    engine::Handle<GameManager> game;
    engine::RunningRoutine buttonsToCome;
    engine::Color failSignStartColor;
    float timeAtEnd = 0;   ///< seconds when play ended; the clock runs on during the end animation
    int starCountSave = 0; ///< stars earned in this level before the run
    int starsPlayed = 0;   ///< star sounds played on this screen so far
    bool isEndAnimationPlaying = false;
    bool hasMusic = false; ///< plays its own music instead of the game's
};
}
