/*
 * Checks how the texts for ad sequences and provider lists are read, and when and in which order
 * the registry starts the listed providers. A sequence is parsed into entries, GetNextAd hands
 * them out in turn, and AdShowed on an entry affects whether it comes again. The registry tests
 * supply a provider list, start Hubrex, fill in the ids, apply a configuration and let time run,
 * while StartedProvider logs the moment it is started.
 */
#include "engine/TestContent.h"
#include "engine/TestWorld.h"
#include "engine/data/Number.h"
#include "publisher/ads/AdSequenceReader.h"
#include "publisher/ads/HXProvidersManager.h"
#include "publisher/ads/HXSerializer.h"
#include "publisher/ads/adapters/ProviderBase.h"
#include "publisher/analytics/ConsentManager.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"

#include <gtest/gtest.h>

namespace
{
std::string Turns(AdSequenceReader& reader, int count)
{
    std::string tags;
    while (count-- > 0)
        tags += reader.GetNextAd()->Name + " ";
    return tags;
}
}

TEST(AdSequence, ReadsWhatTheServerWrites)
{
    engine::TestWorld world;
    struct Case
    {
        const char* text;
        const char* tags;
    };
    // "2-FAN" stands for two turns of FAN, and of the two entries with #0 the first alone is kept.
    // Entries with a count of 0 or x, too many dashes or a negative rank are dropped, which leaves
    // F of the last text.
    for (const Case& c :
         {Case{"AA#0;2-FAN;TJ*3;IS#2;UA#1;XX#0", "AA;FAN;FAN;TJ;IS;UA"}, Case{";;", ""}, Case{"0-A;x-B;C-D-E;TJ#-3;F", "F"}})
        EXPECT_EQ(AdSequenceReader(c.text, "", {}).ToText(), c.tags) << c.text;
    EXPECT_EQ(AdSequenceReader("999999999-A;B", "", {}).Count(), AdSequenceReader::longest);

    const Ad ad("TJ*2@home%50&FAN&IS$");
    // The alternatives FAN and IS are counted from 0, so at(1) is IS; %50 becomes 0.5 and the $
    // sets AlwaysMoreGames.
    EXPECT_EQ(ad.Name + "|" + ad.Location + "|" + ad.Alternative.at(1), "TJ|home|IS");
    EXPECT_EQ(ad.Percentage, 0.5f);
    EXPECT_TRUE(ad.AlwaysMoreGames);
}

TEST(AdSequence, ForcedEntriesComeOnceRankedOnesAlwaysFirst)
{
    engine::TestWorld world;
    AdSequenceReader reader("AA#0;2-FAN;TJ;IS#2;UA#1", "", {});
    reader.SortByPriorities();
    EXPECT_EQ(reader.ToText(), "AA;UA;IS;FAN;FAN;TJ");
    // Shows AA and UA. AA has rank 0 and is used up by one showing; UA with rank 1 comes first
    // again after the next sort.
    for (int shown = 0; shown < 2; ++shown)
        reader.GetNextAd()->AdShowed();
    reader.SortByPriorities();
    EXPECT_EQ(reader.ToText(), "UA;IS;FAN;FAN;TJ");
}

TEST(AdSequence, PassesOverWhatWasShownOftenEnoughToday)
{
    engine::TestWorld world;
    // TJ may be shown once a day. After that FAN gets the turns, until 24 hours later TJ is back.
    AdSequenceReader reader("TJ*1;FAN", "", {});
    reader.GetNextAd()->AdShowed();
    EXPECT_EQ(Turns(reader, 3), "FAN FAN FAN ");
    world.clock->Advance(std::chrono::hours(24));
    EXPECT_EQ(Turns(reader, 2), "TJ FAN ");
}

TEST(ProviderList, LeavesOutTheLinesThatCantBeRead)
{
    const std::string head = "System.Collections.Generic.List`1[HXProvider]\n";
    // A count stands before each list: XX has 2 ids and 1 further tag, XX2, and YY has none of
    // either.
    const std::string good = "XX,ExampleNet,ExampleNetProvider,on_idle,ad,2,XX_APP_ID,XX_ZONE_ID,1,XX2,0\n"
                             "YY,Other,OtherProvider,on_demand,mix,0,0,1\n";
    // BB promises two billion ids and has one, CC promises -1 and DD ends before the count. Such a
    // line is skipped and the good ones between them are kept.
    const std::vector<HXProvider> list = HXSerializer::DeserializeHXProviderList(
        head + "AA,A,A,sometimes,ad,0\n" + good + "BB,B,B,never,ad,2000000000,x\nCC,C,C,never,ad,-1\nDD,D,D,never,ad\n");
    EXPECT_EQ(HXSerializer::SerializeHXProviderList(list), head + good);
    EXPECT_TRUE(HXSerializer::DeserializeHXProviderList("something else\n" + good).empty());
}

namespace
{
/// Logs when it is started, and every change of consent.
class StartedProvider : public ProviderBase, public IConsent
{
public:
    void Initialize(engine::SceneObject& parent, const std::vector<std::string>& ids) override
    {
        ProviderBase::Initialize(parent, ids);
        Log() += engine::ToText(GameTime().RealNow(), 1) + " " + Id(0) + "\n";
    }
    void SetConsent(bool) override {}
    void ChangeConsent(bool given) override { Log() += Id(0) + (given ? " yes\n" : " no\n"); }

    static std::string& Log() { return engine::World::Current().Get<std::string>(); }
};
const engine::Registered<StartedProvider> registered;
}

TEST(ProviderRegistry, StartsOneAfterTheOtherAndNeverDuringPlay)
{
    engine::TestWorld world;
    engine::TestContent::Use({{"Hubrex/common/hx_android_providers_data.txt", "System.Collections.Generic.List`1[HXProvider]\n"
                                                                              "I1,,StartedProvider,on_idle,utility,1,idle 1,0\n"
                                                                              "I2,,StartedProvider,on_idle,utility,1,idle 2,0\n"
                                                                              "S,,StartedProvider,on_start,utility,1,start,1,S2\n"
                                                                              "UNUSED,,StartedProvider,on_idle,ad,1,unused,0\n"
                                                                              "D,,StartedProvider,on_demand,ad,1,demand,0\n"
                                                                              "N,,StartedProvider,never,ad,1,never,0\n"}});
    Hubrex::StartHubrex();
    const engine::Handle<PlatformHubrex> platform = Hubrex::Instance()->platformHubrex;
    const engine::Handle<HXProvidersManager> providers = world.Find<HXProvidersManager>();
    for (const char* id : {"idle 1", "idle 2", "start", "demand"})
        platform->LocalParameters[id] = id;
    // Applied twice, yet nothing may start twice. The queue names an unknown provider and has I1
    // two times, which must not disturb the order either.
    for (int applied = 0; applied < 2; ++applied)
        platform->UpdateConfiguration({{"HX_PROVIDER_INIT_TIME", "2"}, {"HX_PROVIDER_QUEUE", "X;I1;I1"}, {"HX_FORCE_QUIT_ON", "FALSE"}});
    world.Run(3);
    // Play lasts from 3 to 13 s and the low frame rate until 23 s, so the next start comes at
    // 23.5. From there they follow 2 s apart, as HX_PROVIDER_INIT_TIME says.
    Hubrex::SetGameState(HXGameState::gameplay);
    world.Run(10);
    EXPECT_FALSE(providers->ContainsKey("D"));
    EXPECT_FALSE(providers->ContainsKey("N"));
    Hubrex::SetGameState(HXGameState::main_menu);
    world.Run(10, 0.1f); // the frame rate is too low to start providers
    world.Run(10);
    // Consent is passed on tag by tag, so the provider known as both S and S2 hears of it twice.
    ConsentManager::Instance()->ConsentsReadyEvent.Raise();
    EXPECT_EQ(StartedProvider::Log(), "2.0 start\n23.5 idle 1\n25.5 idle 2\n27.5 demand\n"
                                      "demand yes\nidle 1 yes\nidle 2 yes\nstart yes\nstart yes\n");
    EXPECT_EQ((*providers)["S2"], (*providers)["S"]);
}

TEST(ProviderRegistry, LeavesTheStartToTheGameWhereItIsToldSo)
{
    engine::TestWorld world;
    engine::TestContent::Use({{"Hubrex/common/hx_android_providers_data.txt", "System.Collections.Generic.List`1[HXProvider]\n"
                                                                              "I,,StartedProvider,on_idle,utility,1,idle,0\n"
                                                                              "S,,StartedProvider,on_start,utility,1,start,0\n"}});
    Hubrex::StartHubrex();
    const engine::Handle<PlatformHubrex> platform = Hubrex::Instance()->platformHubrex;
    for (const char* id : {"idle", "start"})
        platform->LocalParameters[id] = id;
    platform->LocalParameters["initialize_providers_manually"] = "true";
    platform->UpdateConfiguration({});
    world.Run(10);
    EXPECT_EQ(StartedProvider::Log(), "");
    Hubrex::InitProvidersManually();
    // A manual start doesn't wait between providers, and on_start still goes before on_idle,
    // though the list has them the other way round.
    EXPECT_EQ(StartedProvider::Log(), "10.0 start\n10.0 idle\n");
}
