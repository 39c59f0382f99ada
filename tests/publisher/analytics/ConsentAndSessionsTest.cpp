/*
 * Plays whole runs of the game against a local server and checks which consents hold, which window
 * opens and what arrives at the server. A test sets the server's answers before the step that is
 * to meet them. Start and Quit enclose one run, and preferences and server outlast it, so a later
 * run meets what an earlier one left. Until waits for something to happen, while Wait gives
 * unwanted things time to happen before their absence is checked.
 */
#include "PlayedServer.h"
#include "engine/data/Digest.h"
#include "engine/data/File.h"
#include "publisher/analytics/ConsentManager.h"
#include "publisher/analytics/HXLocalizationManager.h"
#include "publisher/sdk/facade/Hubrex.h"

using enum ConsentManager::ConsentType;

namespace Trevalo
{
namespace
{
using Lines = std::vector<std::string>;
constexpr engine::Vector2 statistics{59, 13.5f}, advertising{59, -10.5f}, accept{43.5f, -42};

class Consent : public PlayedServer
{
protected:
    /// Turns off the adverts for other games, which would cover the consent window at some starts.
    Consent()
    {
        // Renaming the setting hides it from the game. A test that sets main.xml again from the
        // file on disk serves it without this change.
        const std::string main = *engine::ReadText(publisher.Server().Folder() + "/configs/main.xml");
        publisher.Server().Set("/configs/main.xml", {.body = engine::ReplaceAll(main, "HX_CROSS_PROMO_CONFIG", "OFF")});
    }
    bool Has(ConsentManager::ConsentType kind) { return ConsentManager::Instance()->HasConsent(kind); }
};
}

TEST_F(Consent, OnlyWhatThePlayerAllowsArrives)
{
    Start();
    ASSERT_TRUE(Until([] { return IsOpen("Consent"); }, 10));
    EXPECT_FALSE(Has(analytics) || Has(advertisements));
    Tap(advertising);
    Tap(accept);
    ASSERT_TRUE(Until([&] { return Has(advertisements); }, 5));
    EXPECT_FALSE(Has(analytics));
    EXPECT_EQ(Arrived("consents"), Lines{"consents given: [3]"});
    Wait(5);
    Quit();

    Start(); // the server remembers the answer
    ASSERT_TRUE(Until([&] { return Has(advertisements); }, 10));
    Wait(5);
    EXPECT_FALSE(IsOpen("Consent") || Has(analytics));
    EXPECT_EQ(Arrived("event"), Lines());
    Hubrex::ChangeConsents();
    ASSERT_TRUE(Until([] { return IsOpen("Consent"); }, 10));
    Tap(statistics);
    Tap(accept);
    ASSERT_TRUE(Until([&] { return Has(analytics); }, 5));
    EXPECT_TRUE(Has(advertisements)) << "the window showed what was allowed before";
    Quit();

    Start();
    EXPECT_TRUE(Until([&] { return Arrived("event session_start").size() == 1; }, 10));
    EXPECT_TRUE(Until([&] { return Arrived("what is known of a player").size() == 1; }, 10)) << "the first time, it was deleted";
    EXPECT_EQ(Arrived("refused"), Lines());
    Hubrex::ChangeConsents();
    ASSERT_TRUE(Until([] { return IsOpen("Consent"); }, 10));
    // The server fails to store the refusal, so from here on it holds an older answer than the
    // game.
    publisher.Server().Set("/rest/consent/saveuser", {"", "500 Internal Server Error"});
    // Same height as the switch for statistics but further left, which is where it is turned off.
    Tap({30, 13.5f});
    Tap(accept);
    EXPECT_FALSE(Has(analytics)) << "a refusal doesn't wait for the server";
    Quit();

    publisher.Server().Set("/geo/me", {.isSilent = true}); // so the country isn't found
    Start();
    // A run without a country can't settle the matter; the next one has to ask again.
    Wait(6);
    Quit();
    publisher.Server().Set("/geo/me", {R"({"country": "PL"})"});
    Start();
    EXPECT_TRUE(Until([] { return IsOpen("Consent"); }, 10)) << "which still has the old answer";
}

TEST_F(Consent, WaitsForTheMenuAndIsOneWindowHoweverOftenTheConfigurationComes)
{
    // The delay lets the mission begin before the country is known, so the form arrives during
    // play.
    publisher.Server().Set("/geo/me", {.body = R"({"country": "PL"})", .delay = std::chrono::milliseconds(100)});
    Start();
    StartMission();
    // Further calls while the first may still be under way must lead to a single request for the
    // form.
    for (int i = 0; i < 3; ++i)
        ConsentManager::Instance()->ConsentStart("", "", "", "");
    ASSERT_TRUE(Until([] { return bool(ConsentManager::Instance()->OpenForm()); }, 10));
    Wait(1);
    EXPECT_EQ(
        std::ranges::count_if(publisher.Server().Asked(), [](const std::string& path) { return path.starts_with("/rest/consent/getxml"); }),
        1);
    EXPECT_EQ(MenuManager::Instance().OpenPopups(), 0);
    KeltoSceneManager::LoadKeltoScene(KeltoSceneManager::MenuSceneName);
    EXPECT_TRUE(Until([] { return IsOpen("Consent"); }, 5));
}

TEST_F(Consent, AFormMayNameAConsentTwice)
{
    const std::string ads = "<consent><id>A</id><type>3</type></consent>";
    publisher.Server().Set("/rest/consent/getxml", {"<form>" + ads + "<consent><id>B</id><type>0</type></consent>" + ads + "</form>"});
    Start();
    EXPECT_TRUE(Until([] { return IsOpen("Consent"); }, 10));
}

TEST_F(Consent, WhoOnlyLooksAtHisAnswerIsntAskedAgain)
{
    Start();
    // In the first round Escape leaves the question open, so the menu brings the window back. In
    // the second an answer is known and the window came from ChangeConsents, so closing it is
    // final.
    for (const bool isAnswered : {false, true})
    {
        ASSERT_TRUE(Until([] { return IsOpen("Consent"); }, 10));
        services.input->Hold(engine::Key::Escape);
        Wait(0.1f);
        services.input->Release(engine::Key::Escape);
        Wait(1);
        EXPECT_FALSE(IsOpen("Consent"));
        KeltoSceneManager::LoadKeltoScene(KeltoSceneManager::MenuSceneName);
        Wait(5);
        EXPECT_EQ(IsOpen("Consent"), !isAnswered);
        if (isAnswered)
            return;
        Tap(accept);
        ASSERT_TRUE(Until([] { return ConsentManager::Instance()->IsAnswerKnown(); }, 5));
        Hubrex::ChangeConsents();
    }
}

TEST(ConsentArea, TheNetworkDecidesBeforeTheAddressAndThatBeforeTheDevice)
{
    struct Case
    {
        const char *network, *country, *region;
        bool isAsked;
    };
    // 262 asks although the country is US, and 505 doesn't although it is FR; 901 settles nothing
    // and leaves it to the country. The device's region decides where the country is the word
    // Unknown, but not where it is empty, and fr in small letters isn't taken for FR.
    for (const Case& c : {Case{"262", "US", "US", true},
                          {"505", "FR", "FR", false},
                          {"901", "FR", "", true},
                          {"", "US", "FR", false},
                          {"", "Unknown", "FR", true},
                          {"", "fr", "", false},
                          {"", "", "FR", false}})
        EXPECT_EQ(IsConsentArea(c.network, c.country, c.region), c.isAsked) << c.network << " " << c.country << " " << c.region;
}

TEST_F(Consent, SessionsOfDaysWithoutNetworkArriveLaterInTheirOrder)
{
    // Nothing answers there, so the events of three runs have to be kept on the device.
    UseServers("http://127.0.0.1:1");
    for (int day = 1; day <= 3; ++day)
    {
        Start();
        EXPECT_TRUE(Until([=] { return engine::Preferences().Int("HX_SESSION_NUMBER") == day; }, 10));
        if (day == 2)
            StartMission();
        const double now = double(services.clock->calendar.count()) * 1e-9;
        const double begin = *engine::ParseDouble(engine::Preferences().Text("session_start_timestamp"));
        // Moves the clock by what is missing to the wanted length: on day 2, with 4 s gone since
        // the begin, by 56 s to make 60.
        services.clock->Advance(
            std::chrono::nanoseconds(std::int64_t((begin + day * 30 - now) * 1e9))); // sessions of 30, 60 and 90 seconds
        Quit();
    }
    UseServers(publisher.Address(""));
    publisher.Server().Set("/geo/me", {R"({"country": "US"})"});
    Start();
    EXPECT_TRUE(Until([&] { return Arrived("event").size() >= 9; }, 10));
    Wait(5);
    EXPECT_FALSE(IsOpen("Consent"));
    // Time in the game adds up over the runs: 30, then 30 + 60 = 90, then 90 + 90 = 180. A session
    // starts with the sum the one before ended with.
    EXPECT_EQ(
        Arrived("event"),
        (Lines{"event first_run session 1, 0.0 s in the game", "event session_start session 1, 0.0 s in the game", "event identification",
               "event session_end session 1, 30.0 s in the game", "event session_start session 2, 30.0 s in the game",
               "event session_end session 2, 90.0 s in the game", "event session_start session 3, 90.0 s in the game",
               "event session_end session 3, 180.0 s in the game", "event session_start session 4, 180.0 s in the game"}));
    EXPECT_EQ(Arrived("refused"), Lines());
}

TEST_F(Consent, WithoutACountryStatisticsWaitUnlessConsentsAreOff)
{
    const auto sessions = [&] { return Arrived("event session_start").size(); };
    publisher.Server().Set("/geo/me", {"", "500 Internal Server Error"});
    Start();
    Wait(15);
    EXPECT_EQ(sessions(), 0u) << "the player may have refused them at an earlier start";
    Quit();

    const std::string main = *engine::ReadText(publisher.Server().Folder() + "/configs/main.xml");
    publisher.Server().Set("/configs/main.xml", {engine::ReplaceAll(main, "FALSE</HX_CONSENT_OFF>", "TRUE</HX_CONSENT_OFF>")});
    Start();
    // Two, because the start held back in the first run is sent along with the new one.
    EXPECT_TRUE(Until([&] { return sessions() == 2; }, 10));
}

TEST_F(Consent, PlayersWithSlowMachinesAreCountedToo)
{
    publisher.Server().Set("/geo/me", {R"({"country": "US"})"});
    Start();
    const auto isCounted = [&] {
        // Stretches each frame to about 67 ms. The registry of providers holds back at a low frame
        // rate; the session start must not.
        services.clock->Advance(std::chrono::milliseconds(46)); // 15 frames a second
        return !Arrived("event session_start").empty();
    };
    EXPECT_TRUE(Until(isCounted, 10));
}

TEST_F(Consent, AProxyThatIsDownForAWhileMakesNoEventCountTwice)
{
    const std::string main = *engine::ReadText(publisher.Server().Folder() + "/configs/main.xml");
    publisher.Server().Set("/configs/main.xml", {engine::ReplaceAll(main, "<config>", "<config><HX_BG_TURN_ON>TRUE</HX_BG_TURN_ON>")});
    publisher.Server().Set("/geo/me", {R"({"country": "US"})"});
    publisher.Server().Set("/eventproxy/v1/bulk", {"", "500 Internal Server Error"});
    const auto asked = [&](const char* path) { return std::ranges::count(publisher.Server().Asked(), path); };
    Start();
    // Waits for the second failed attempt, so that the proxy recovers only after a repeat.
    EXPECT_TRUE(Until([&] { return asked("/eventproxy/v1/bulk") == 2; }, 20));
    publisher.Server().Set("/eventproxy/v1/bulk", {"{}"});
    EXPECT_TRUE(Until([&] { return !Arrived("event session_start").empty(); }, 20)) << "the service gets its copy";
    Wait(10);
    EXPECT_EQ(Arrived("event session_start").size(), 1u);
    EXPECT_EQ(Arrived("refused"), Lines());
}

TEST_F(Consent, HostileAnswersEndNeitherTheProgramNorTheFlow)
{
    // 100,000 open brackets that never close, which would use up the stack of a parser that
    // recurses without a limit.
    std::string deep = R"({"country":)" + std::string(100'000, '[');
    const std::string many = R"({"obj":{"requiredConsents":[)" + engine::ReplaceAll(std::string(60'000, 'x'), "x", "0,") + "7]}}";
    // With the first start behind it and a known id, the game asks for the stored answer under the
    // path built from the id's hash.
    engine::Preferences().SetInt("HX_CONSENT_FIRST_START", 0);
    engine::Preferences().SetText("HX_CONSENT_ID", "a player");
    const std::string answers = "/rest/consent/user/required/com.tarvexgames.trevalo/" + engine::Md5("a player");
    for (const std::string& path : {std::string("/geo/me"), std::string("/rest/consent/getxml"), answers})
        for (const std::string& body : {deep, many, std::string("<a><id>1</id></a>"), std::string(R"({"country": 7, "obj": []})")})
        {
            const auto asked = [&] { return std::ranges::count(publisher.Server().Asked(), answers); };
            // The count runs on over the rounds, so each compares with where it began.
            const auto before = asked();
            // Goes before the next line, which replaces it again when the country is the answer
            // under test.
            publisher.Server().Set("/geo/me", {R"({"country": "PL"})"});
            publisher.Server().Set(path, {body});
            Start();
            Wait(1);
            EXPECT_FALSE(IsOpen("Consent"));
            if (path == answers)
            {
                EXPECT_TRUE(Until([&] { return asked() == before + 1; }, 10));
                EXPECT_FALSE(Has(advertisements)) << "nobody has agreed";
            }
            Quit();
        }
}
}
