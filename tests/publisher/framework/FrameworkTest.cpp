/*
 * Tests logging, settings and their patches, the start of services, and the handover of work to
 * the main thread. Each test puts its own Core/config.json into the content before anything reads
 * it, while saved patches live in the preferences and so outlast a config object. Services are
 * described by local ServiceType objects that are never passed on: declaring one is enough for the
 * start to find it. Some tests call CoreInitializer directly and get the result at once; others
 * let Core do the work in a world, which then has to be stepped.
 */
#include "engine/TestContent.h"
#include "engine/TestServices.h"
#include "engine/data/PreferenceStore.h"
#include "engine/object/World.h"
#include "engine/scene/SceneManager.h"
#include "publisher/framework/ConfigTools.h"
#include "publisher/framework/Core.h"
#include "publisher/framework/Exceptions.h"
#include "publisher/framework/Log.h"
#include "publisher/framework/PluginsRemoteConfigHandler.h"
#include "publisher/framework/ThreadUtility.h"

#include <gtest/gtest.h>

#include <thread>

namespace Velmora
{
namespace
{
struct Written : ILoggerOutput
{
    std::vector<std::string> lines;
    void Log(const std::string& message, unsigned, Severity) override { lines.push_back(message); }
};

class Framework : public testing::Test
{
protected:
    // Calling this again acts like a restart: the text is read anew, and a patch saved in the
    // preferences is laid over it.
    std::shared_ptr<Config> Load(const char* text)
    {
        engine::TestContent::Use({{"Core/config.json", text}});
        return ConfigTools::LoadConfig();
    }

    engine::TestServices services;
};

struct FrameworkStart : Framework
{
    // Static because the services are made by functions that know nothing of the fixture. Start
    // empties it, so it holds the names of the latest run only, in the order of their start.
    static inline std::vector<std::string> started;

    struct Service : ICoreService
    {
        std::string name;
        // If false, the service still starts and is noted in `started`, but never counts as
        // initialized, which is how a failure is played.
        bool works;
        Service(std::string name, bool works) : name(std::move(name)), works(works) {}
        void Initialize() override { started.push_back(name); }
        bool IsInitialized() const override { return works; }
    };
    static ServiceType::Description Named(std::string name, std::vector<std::string> required, std::vector<std::string> after,
                                          bool works = true)
    {
        // The function copies the name and `works`, since it is called long after Named has
        // returned. Any failing service ends the start, unless the settings say to ignore it.
        return {.name = name,
                .create = [=] { return std::make_shared<Service>(name, works); },
                .RequiredServices = std::move(required),
                .InitializeAfterServices = std::move(after),
                .FailCoreInitializationOnServiceInitializationFail = true};
    }
    /// The result of the initialization; empty while it is running.
    std::optional<bool> Start(const char* settings = "{}")
    {
        started.clear();
        std::optional<bool> result;
        // The callback writes to a local variable, so this helper suits only services that finish
        // or fail within the call.
        CoreInitializer().Initialize(Load(settings), [&](bool isSuccess) { result = isSuccess; });
        return result;
    }
};
}

TEST(FrameworkLog, EachOutputHearsItsCategories)
{
    // Each enclosing scope gives a category of its own, from the outermost to the full name. The
    // return type, the template arguments and the parameters contribute nothing.
    EXPECT_EQ(CategoriesOf("void A::B::C<int (*)(A::D)>::M(const X::Y &)"), (std::vector<std::string>{"A", "A.B", "A.B.C", "A.B.C.M"}));
    const auto all = std::make_shared<Written>(), errors = std::make_shared<Written>(), picky = std::make_shared<Written>();
    Logger logger;
    logger.Add({.output = all});
    logger.Add({.output = errors, .TypeFilter = Severity::Error});
    // The minimum is inclusive: priority 5 passes and 3 doesn't. The category matches because the
    // messages are written from a function inside this namespace.
    logger.Add({.output = picky, .Categories = {{.category = "Velmora", .minimumPriority = 5}}});
    for (const unsigned priority : {3, 5})
        logger.Write(Severity::Info, priority, std::source_location::current(), [=] { return std::to_string(priority); });
    EXPECT_EQ(all->lines, (std::vector<std::string>{"3", "5"}));
    EXPECT_EQ(errors->lines, std::vector<std::string>());
    EXPECT_EQ(picky->lines, std::vector<std::string>{"5"});
}

TEST_F(Framework, SettingsKeepTheirTextsAndOrder)
{
    const PropertyTree tree = Json::GetPropertyTreeFromJson(R"({"a": "1", "v": "1.10", "b": {"c": true}, "d": [1, "\u00e9", {"e": 2}]})");
    // A path names the keys from the top down, and entries of a list by their index from zero, so
    // "d/2/e" lies in the third entry. A path that goes on below a plain value gives null and
    // doesn't throw.
    EXPECT_EQ(*tree.GetProperty("b/c"), "true");
    EXPECT_EQ(*tree.GetProperty("d/2/e"), "2");
    EXPECT_EQ(tree.GetProperty("b/c/d"), nullptr);
    // A text that reads as a plain number loses its quotation marks, as "1" does, while "1.10"
    // keeps them and with them its last zero. The keys come out in the order in which they were
    // read.
    EXPECT_EQ(Json::GetJsonFromPropertyTree(tree), "{\"a\":1,\"v\":\"1.10\",\"b\":{\"c\":true},\"d\":[1,\"\u00e9\",{\"e\":2}]}");
    EXPECT_THROW(Json::GetPropertyTreeFromJson("{\"a\" 1}"), InvalidJsonFormatException);
}

TEST_F(Framework, APatchHoldsUntilTheNextOneOrANewBuild)
{
    constexpr const char* shipped = R"({"PluginsRemoteHandlerConfig": {"coreDiffKey": "A"}, "other": {"x": 1, "y": 2}})";
    std::shared_ptr<Config> config = Load(shipped);
    // Taken before the patch is applied, so the check below sees whether this very object changes,
    // not a fresh copy.
    const auto section = config->GetDeserializedPropertyTree<PluginsRemoteHandlerConfig>("PluginsRemoteHandlerConfig");
    // With `true` the patch is also saved: loading the shipped text afterwards gives 5 for "x"
    // instead of 1.
    ConfigTools::ApplyPatch(*config, R"({"PluginsRemoteHandlerConfig": {"coreDiffKey": "7"}, "other": {"x": 5}})", true);
    EXPECT_EQ(section->coreDiffKey, "7") << "objects in use follow";
    config = Load(shipped);
    EXPECT_EQ(*config->GetProperty("other/x"), "5") << "after a restart";

    // Patches don't add up. The second one starts from the shipped values again, so "x" goes from
    // 5 to 8 and back to 1, and only "y" differs with 6.
    for (const char* patch : {R"({"other": {"x": 8}})", R"({"other": {"y": 6}})"})
        ConfigTools::ApplyPatch(*config, patch, true);
    // The first pass reads the config that was patched in place, the second one a config loaded
    // anew. Both must agree.
    for (const char* when : {"at once", "after a restart"})
    {
        EXPECT_EQ(*config->GetProperty("other/x"), "1") << when;
        EXPECT_EQ(*config->GetProperty("other/y"), "6") << when;
        config = Load(shipped);
    }

    // A hash that doesn't fit the shipped settings makes the saved patch void, so "y" is 2 again
    // and not 6. Loading twice shows that the patch doesn't come back the next time.
    engine::Preferences().SetText("Core_PatchedConfigHash", "of another build");
    EXPECT_EQ(*Load(shipped)->GetProperty("other/y"), "2");
    EXPECT_EQ(*Load(shipped)->GetProperty("other/y"), "2");
}

TEST_F(Framework, APatchCanChangeOneEntryOfAList)
{
    const std::shared_ptr<Config> config = Load(R"({"servicesFacade": {"ignoredInitializationFailureTypes": ["A", "B"]}})");
    const auto section = config->GetDeserializedPropertyTree<ServicesFacadeConfig>("servicesFacade");
    // An object with indexes as keys changes single entries of a list: "1" replaces "B" by "C" and
    // leaves "A" alone. A list in its place would have to repeat what stays the same.
    ConfigTools::ApplyPatch(*config, R"({"servicesFacade": {"ignoredInitializationFailureTypes": {"1": "C"}}})", false);
    EXPECT_EQ(section->ignoredInitializationFailureTypes, (std::vector<std::string>{"A", "C"}));
}

TEST_F(FrameworkStart, ServicesStartAfterThoseThatTheyNeed)
{
    // Declared as A, B, C but started as C, A, B: A requires C, and B wants to come after A. The
    // unknown "nobody" does no harm here, because the third argument only sets an order.
    const ServiceType a(Named("A", {"C"}, {})), b(Named("B", {}, {"A", "nobody"})), c(Named("C", {}, {}));
    EXPECT_EQ(Start(), true);
    EXPECT_EQ(started, (std::vector<std::string>{"C", "A", "B"}));
}

TEST_F(FrameworkStart, AFailureEndsItUnlessItIsToBeIgnored)
{
    const ServiceType a(Named("A", {}, {}, false)), b(Named("B", {}, {}));
    EXPECT_EQ(Start(), false);
    // B is missing from the list, so the failure of A stops the start before B has its turn.
    EXPECT_EQ(started, std::vector<std::string>{"A"});
    EXPECT_EQ(Start(R"({"servicesFacade": {"ignoredInitializationFailureTypes": ["A"]}})"), true);
    // Unlike a wish for order, a requirement that nobody fulfils is fatal. It is noticed before
    // the first service starts, which is why not even A is on the list.
    const ServiceType lonely(Named("D", {"nobody"}, {}));
    EXPECT_EQ(Start(), false);
    EXPECT_EQ(started, std::vector<std::string>());
}

TEST_F(FrameworkStart, TwoThatWaitForEachOtherAreTold)
{
    const ServiceType a(Named("A", {"B"}, {})), b(Named("B", {"A"}, {}));
    // A cycle is reported by an exception and not by a result of false. Without one, FAIL ends the
    // test.
    try
    {
        Start();
        FAIL();
    }
    catch (const std::logic_error& error)
    {
        EXPECT_NE(std::string(error.what()).find("Cyclic dependency found on item 'A'"), std::string::npos) << error.what();
    }
}

TEST_F(Framework, ItsSceneIsThereWhileServicesStart)
{
    struct Slow : IAsyncCoreService
    {
        void Initialize() override {}
        bool IsInitialized() const override { return false; }
    };
    // Every call of `create` returns this one object, so the test can raise the event on the
    // service that the core is waiting for.
    const auto slow = std::make_shared<Slow>();
    const ServiceType type({.name = "Slow", .create = [=] { return slow; }});
    engine::TestContent::Use({{"Core/config.json", R"({"servicesFacade": {"coreInitScenePath": "welcome"}})"},
                              {"scenes/first.json", R"({"objects": [{"name": "street"}]})"},
                              {"scenes/welcome.json", R"({"objects": [{"name": "curtain"}]})"}});
    engine::World world;
    const Core& core = Core::Instance();
    engine::Scenes().Load("first");
    world.Step();
    world.Step();
    EXPECT_TRUE(world.Find("street") && world.Find("curtain"));
    // The event alone ends the wait, although IsInitialized still says false. One step later the
    // welcome scene is gone, and the scene loaded by the test remains.
    slow->InitializationSucceeded.Raise();
    world.Step();
    EXPECT_TRUE(core.Services().IsInitialized());
    EXPECT_TRUE(world.Find("street"));
    EXPECT_FALSE(world.Find("curtain") || engine::Scenes().IsLoaded("welcome"));
}

TEST_F(Framework, ItsSceneGoesWhenServicesCannotStart)
{
    // The same kind of cycle as above, but started by Core: no exception may leave the world's
    // steps, and the welcome scene must not stay in front of the first one.
    const ServiceType a({.name = "A", .RequiredServices = {"B"}}), b({.name = "B", .RequiredServices = {"A"}});
    engine::TestContent::Use({{"Core/config.json", R"({"servicesFacade": {"coreInitScenePath": "welcome"}})"},
                              {"scenes/first.json", R"({"objects": [{"name": "street"}]})"},
                              {"scenes/welcome.json", R"({"objects": [{"name": "curtain"}]})"}});
    engine::World world;
    Core::Instance();
    engine::Scenes().Load("first");
    world.Step();
    world.Step();
    EXPECT_TRUE(world.Find("street"));
    EXPECT_FALSE(world.Find("curtain"));
}

TEST_F(Framework, APlugInsPatchArrivesByItself)
{
    // One object plays the service, its tracking and its config, so both accessors return the
    // object itself.
    struct PlugIns : Plugins::IPluginsService, Plugins::ITracking, Plugins::IConfig
    {
        void Initialize() override {}
        bool IsInitialized() const override { return true; }
        Plugins::ITracking& Tracking() override { return *this; }
        Plugins::IConfig& Config() override { return *this; }
        void LogEvent(const std::string&) override {}
        std::string GetParameter(const std::string& key, const std::string& otherwise) const override
        {
            // The patch is handed out only under the key that "coreDiffKey" names in the settings
            // below; other keys get the caller's default.
            return key == "PATCH" ? R"({"x": 2})" : otherwise;
        }
    };
    // This service is chosen by the settings, where "pluginsServiceType" gives its name.
    const ServiceType type({.name = "PlugIns", .create = [] { return std::make_shared<PlugIns>(); }, .startsWhenNamed = true});
    engine::TestContent::Use({{"Core/config.json", R"({"x": 1, "PluginsRemoteHandlerConfig": {"coreDiffKey": "PATCH"},
                                "servicesFacade": {"servicesConfig": {"pluginsServiceType": "PlugIns"}}})"},
                              {"scenes/first.json", "{}"}});
    engine::World world;
    Core& core = Core::Instance();
    engine::Scenes().Load("first");
    world.Step();
    ASSERT_TRUE(core.Services().IsInitialized());
    PluginsRemoteConfigHandler handler(core);
    int done = 0;
    handler.Initialize([&] { ++done; });
    // The callback has come within the call, without a step of the world, and by then "x" has
    // changed from 1 to 2.
    EXPECT_EQ(done, 1);
    EXPECT_EQ(*core.Config->GetProperty("x"), "2");
}

TEST_F(Framework, OtherThreadsHandTheirWorkOver)
{
    engine::TestContent::Use({{"scenes/first.json", "{}"}});
    engine::World world;
    Core::Instance();
    engine::Scenes().Load("first");
    world.Step();
    std::vector<bool> onMainThread;
    const auto note = [&] { onMainThread.push_back(ThreadUtility::IsMainThread()); };
    // Joining at once means that the work has been handed over before the next check, and that no
    // two threads touch the vector at the same time.
    std::jthread([&] { ThreadUtility::ExecuteOnMainThread(note); }).join();
    EXPECT_TRUE(onMainThread.empty());
    world.Step();
    EXPECT_EQ(onMainThread, std::vector{true});
    // On the main thread itself the work runs immediately, so the second entry is there without
    // another step.
    ThreadUtility::ExecuteOnMainThread(note);
    EXPECT_EQ(onMainThread.size(), 2u);
}
}
