/*
 * Starts four levels one after another, listens to their AudioRandomPlay objects every 0.2 seconds
 * and compares whether one of them was heard with what is expected of the level.
 */
#include "audio/AudioRandomPlay.h"
#include "engine/audio/AudioSource.h"
#include "levels/Mission.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace Trevalo;

TEST(Birds, SingInTownAndHarbourButNotAtNight)
{
    struct Case
    {
        const char* level;
        bool sing;
    };
    for (const Case& each : {Case{"level04", true}, Case{"level15", false}, Case{"level06", true}, Case{"level35", false}})
    {
        Mission mission(each.level);
        mission.Start();
        bool isHeard = false;
        // Sixty waits make twelve seconds at most. A first sound ends them early, and silence
        // needs them all.
        for (int i = 0; i < 60 && !isHeard; ++i)
        {
            mission.Wait(0.2f);
            for (const Handle<AudioRandomPlay>& bird : mission.world.FindAll<AudioRandomPlay>())
                isHeard = isHeard || bird->audioSource->IsPlaying();
        }
        EXPECT_EQ(isHeard, each.sing) << each.level;
    }
}
