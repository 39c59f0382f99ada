#include "hud/bars/StarsBar.h"
#include "TestHud.h"
#include "engine/sprite/TextSprite.h"
#include "mission/level/LevelData.h"
#include "scoring/Score.h"
#include "ui/tweens/StageObjectAnimation.h"

#include <gtest/gtest.h>

using namespace engine;

namespace Trevalo
{
namespace
{
struct TestScore : Scoring::IScore
{
    int stars = 3;
    float limit = 1;
    int CalculateTimeScore() const override { return 0; }
    int CalculateStarsCount() const override { return stars; }
    float CalculateStarsLimit() const override { return limit; }
};

class StarsBarTest : public testing::Test
{
protected:
    void SetUp() override
    {
        const Handle<SceneObject> object = hud.NewObject("bar");
        // The object is inactive while the bar's fields are filled, and is switched on once all
        // three stars are in the list.
        object->SetActive(false);
        bar = object->Add<StarsBar>();
        bar->elapsedTime = hud.New<TextSprite>("time");
        for (int i = 0; i < 3; ++i)
            bar->stars.push_back({hud.New<StageObjectAnimation>("star"), hud.NewObject("off"), hud.NewObject("on")});
        object->SetActive(true);
        hud.game->Score = score;
        hud.game->CurrentLevelSettings = std::make_shared<Levels::LevelSettings>();
        hud.game->CurrentLevelSettings->LevelName = "level07";
        hud.game->TimeLimit = 90;
    }
    void Load()
    {
        hud.game->VehicleLoaded.Raise();
        hud.game->IsLevelLoaded = hud.game->IsGameStarted = true;
        hud.Frame();
    }
    // One character for each star in list order: '1' if starOn is active, 'x' if starOff is active
    // instead, '0' if neither is. "01x" means that the second is lit and the third is lost.
    std::string Lit() const
    {
        std::string lit;
        for (const StarsBar::Star& star : bar->stars)
            lit += star.starOn->IsActive() ? '1' : star.starOff->IsActive() ? 'x' : '0';
        return lit;
    }

    TestHud hud;
    Handle<StarsBar> bar;
    std::shared_ptr<TestScore> score = std::make_shared<TestScore>();
};

TEST_F(StarsBarTest, LightsTheStarThatCanStillBeHad)
{
    Load();
    EXPECT_EQ(Lit(), "001");
    EXPECT_EQ(bar->elapsedTime->Text(), "1:30.00");
    score->stars = 1; // a penalty costs two at once
    hud.Frame();
    EXPECT_EQ(Lit(), "1xx");
    score->stars = 2;
    hud.Frame();
    EXPECT_EQ(Lit(), "01x");
}

TEST_F(StarsBarTest, AStarPulsesBeforeItIsLost)
{
    Load();
    const StageObjectAnimation& third = *bar->stars[2].starAnimation;
    EXPECT_FALSE(third.IsPlaying());
    score->limit = 0.1f;
    hud.Frame();
    EXPECT_TRUE(third.IsPlaying());
    // The pulse has to start in the second half of the animation.
    EXPECT_GE(third.CurrentTime(), third.animationTime / 2);
    score->stars = 2;
    score->limit = 1;
    hud.Run(1);
    EXPECT_FALSE(third.IsPlaying());
}

TEST_F(StarsBarTest, WithoutALimitThereIsNoClock)
{
    hud.game->IsInfiniteTime = true;
    Load();
    EXPECT_EQ(bar->elapsedTime->Text(), "NO LIMIT");
}
}
}
