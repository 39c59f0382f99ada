/*
 * Checks the HTTP client against a server on the same machine. A test prepares answers by path,
 * starts a request and calls Update until it is done; then it looks at the text, the error or what
 * the server received. Nothing finishes without Update, not even a request that is refused at
 * once. The client holds no request alive for the caller: whoever drops the pointer cancels it.
 * The later tests make sure that slow, endless or oversized answers end within the limits for time
 * and size.
 */
#include "engine/net/HttpClient.h"

#include "engine/TestWorld.h"
#include "engine/data/Digest.h"
#include "engine/net/HttpForm.h"
#include "engine/net/HttpRequest.h"
#include "server/LoopbackServer.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{
using Request = std::shared_ptr<HttpRequest>;

class HttpClientTest : public testing::Test
{
protected:
    /// Updates the client until the request is done, for some seconds at most.
    void Wait(const Request& request)
    {
        // Even a malformed address must report its error later, through Update, and not from
        // within Get.
        EXPECT_FALSE(request->IsDone());
        for (int i = 0; i < 5000 && !request->IsDone(); ++i)
        {
            client.Update();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        // Leaves only this function when it fails; the test that called it goes on.
        ASSERT_TRUE(request->IsDone());
    }

    // Declared before the client and so destroyed after it: the client has dropped its connections
    // by the time the server waits for its threads.
    LoopbackServer server;
    HttpClient client;
};
}

TEST_F(HttpClientTest, GetsAnswers)
{
    // The path is set as it arrives: the client escapes the space and the "ż" but leaves the query
    // alone.
    server.Set("/a%20%C5%BC?q=1", {"\xef\xbb\xbfżółw", "200 OK", "X-One: 1\r\nx-one: 2\r\n"});
    const Request request = client.Get(server.Address("/a ż?q=1"), {{"Cookie", "c=1"}});
    Wait(request);
    EXPECT_EQ(request->Error(), "");
    EXPECT_EQ(request->Text(), "żółw");
    // Text drops the byte order mark, but Body keeps it: 3 bytes and 7 for "żółw".
    EXPECT_EQ(request->Body().size(), 10u);
    EXPECT_EQ(request->Headers().at("STATUS"), "HTTP/1.1 200 OK");
    // Names are kept in upper case, and the values of a repeated header are joined in their order.
    EXPECT_EQ(request->Headers().at("X-ONE"), "1, 2");
    EXPECT_NE(server.Requests()[0].find("Cookie: c=1\r\n"), std::string::npos);
}

TEST_F(HttpClientTest, TellsWhatWentWrong)
{
    server.Set("/broken", {"page", "500 Internal Server Error"});
    server.Set("/steal", {"", "302 Found", "Location: file:///etc/hostname\r\n"});
    struct Case
    {
        std::string address, error;
    };
    // The error needs to be only a part of the message; an empty one accepts any message. "/steal"
    // shows that a redirect is held to the same protocols as the first address.
    for (const Case& c : {Case{server.Address("/none"), "404 Not Found"},
                          {server.Address("/broken"), "500 Internal Server Error"},
                          {server.Address("/a\r\nHost: b"), "Malformed address"},
                          {server.Address("/steal"), "not supported"},
                          {"ftp://127.0.0.1/a", "not supported"},
                          {"not an address", "URL"},
                          {"", ""},
                          {"http://127.0.0.1:1/", "connect"},
                          {"file:///etc/hostname", "not supported"}})
    {
        const Request request = client.Get(c.address);
        Wait(request);
        EXPECT_NE(request->Error(), "") << c.address;
        EXPECT_NE(request->Error().find(c.error), std::string::npos) << c.address << ": " << request->Error();
    }
    // The line break would smuggle a further header into the request, so the request fails as a
    // whole.
    const Request request = client.Get(server.Address("/"), {{"A", "b\r\nC: d"}});
    Wait(request);
    EXPECT_EQ(request->Error(), "Malformed header");
}

TEST_F(HttpClientTest, PostsBodiesAndForms)
{
    server.Set("/", {"ok"});
    // The temporary pointer lives until Wait returns, which keeps the request from being
    // cancelled.
    Wait(client.Post(server.Address("/"), "{\"a\":1}", {{"content-type", "application/json"}}));
    Wait(client.Post(server.Address("/"), HttpForm{.fields = {{"data", "a b&ż"}}}));
    // With a file the form is sent as multipart, without one as urlencoded. The zero byte makes
    // sure that the content isn't handled as a C string.
    Wait(client.Post(server.Address("/"), HttpForm{.fields = {{"action", "level upload"}},
                                                   .files = {{"file", {std::byte('x'), std::byte(0)}, "a.bin", "application/bin"}}}));
    const std::vector<std::string> requests = server.Requests();
    ASSERT_EQ(requests.size(), 3u);
    struct Case
    {
        int request;
        std::string_view part;
    };
    for (const Case& c : {Case{0, "content-type: application/json\r\n"},
                          {0, "\r\n\r\n{\"a\":1}"},
                          {1, "application/x-www-form-urlencoded"},
                          {1, "\r\n\r\ndata=a%20b%26%C5%BC"},
                          {2, "multipart/form-data; boundary="},
                          {2, "name=\"action\"\r\n\r\nlevel upload\r\n"},
                          {2, "name=\"file\"; filename=\"a.bin\"\r\nContent-Type: application/bin\r\n\r\nx"}})
        EXPECT_NE(requests[c.request].find(c.part), std::string::npos) << requests[c.request];
    // The caller's content type, though written in small letters, replaces the default instead of
    // standing beside it.
    EXPECT_EQ(requests[0].find("urlencoded"), std::string::npos);
}

TEST_F(HttpClientTest, SlowAnswersHoldNothingUp)
{
    using namespace std::chrono_literals;
    server.Set("/slow", {.body = "slow", .delay = 1s});
    server.Set("/fast", {"fast"});
    server.Set("/there", {"", "301 Moved Permanently", "Location: /fast\r\n"});
    client.Get(server.Address("/slow")); // cancelled at once, since nobody keeps the request
    const Request slow = client.Get(server.Address("/slow"));
    // Follows the redirect to "/fast", whose address has no host and is completed from the first
    // one.
    const Request moved = client.Post(server.Address("/there"), "x");
    Wait(moved);
    EXPECT_EQ(moved->Text(), "fast");
    // The fast answer came through although an older request is still waiting for its own.
    EXPECT_FALSE(slow->IsDone());
    Wait(slow);
    EXPECT_EQ(slow->Text(), "slow");
    client.Get(server.Address("/slow")); // still under way when the client is destroyed
    client.Update();
}

TEST_F(HttpClientTest, NoServerHoldsItUpOrFillsItsMemory)
{
    using namespace std::chrono_literals;
    // Ten million zeros, packed twice.
    const std::vector<std::byte> small = *FromBase64(
        "H4sIAAAAAAACA+3YvQnCQACA0UuiECx0BN1DCFbB0sYhbFzBA0tBrMQFUjuDtQOIhRuIG/h3axzvVd8M33hXh6Ssnpei+Ec8fM6vehAAAACAzMX7tkozIEy+t3axBAAA"
        "AHK3Gg3n6QX03pvHftZ3RwBysy6v3bSJx1P4AWvJRxwWJgAA");
    const std::string packed(reinterpret_cast<const char*>(small.data()), small.size());
    // Fits into the 100'000 bytes by itself. In "/header" the 20'000 characters of the header push
    // the sum over the limit, so headers must count as well.
    const std::string much(90'000, 'x');
    struct Case
    {
        const char* path;
        LoopbackServer::Answer answer;
        const char* error;
        std::chrono::milliseconds time = 30s; // a busy machine can take a second for 20 redirects
    };
    // In "/slowly-around" each answer takes 400 ms, less than the limit of 1 s, so only a limit
    // over all redirects together can end it, during the third answer.
    for (const Case& c :
         {Case{"/silent", {.body = "late", .delay = 1500ms}, "timed out", 1s},
          {"/endless", {.body = much, .isEndless = true}, "too large"},
          {"/packed", {.body = packed, .headers = "Content-Encoding: gzip, gzip\r\n"}, "too large"},
          {"/header", {.body = much, .headers = "A: " + std::string(20'000, 'x') + "\r\n"}, "too large"},
          {"/half", {.body = "half", .missing = 4}, "4 bytes"},
          {"/around", {.status = "302 Found", .headers = "Location: /around\r\n"}, "redirects"},
          {"/slowly-around", {.status = "302 Found", .headers = "Location: /slowly-around\r\n", .delay = 400ms}, "timed out", 1s},
          {"/endlessly-around",
           {.body = much, .status = "302 Found", .headers = "Location: /silent\r\n", .isEndless = true},
           "timed out",
           1s}})
    {
        // Limits belong to the client here, so each case makes its own.
        HttpClient strict({.time = c.time, .size = 100'000});
        server.Set(c.path, c.answer);
        const Request request = strict.Get(server.Address(c.path));
        for (int i = 0; i < 5000 && !request->IsDone(); ++i)
        {
            strict.Update();
            std::this_thread::sleep_for(1ms);
        }
        EXPECT_NE(request->Error().find(c.error), std::string::npos) << c.path << ": " << request->Error();
        // What had arrived before the failure must not be mistaken for an answer.
        EXPECT_TRUE(request->Body().empty()) << c.path;
    }
}

TEST_F(HttpClientTest, AFewBytesAtATimeAreAsGoodAsNone)
{
    using namespace std::chrono_literals;
    server.Set("/", {.body = std::string(5000, 'x'), .pause = 10ms});
    // These limits hold for this request alone. Ten minutes are out of reach, so the limit for
    // silence has to end it, although a few bytes keep coming.
    const Request request = client.Get(server.Address("/"), HttpLimits{.time = 10min, .silence = 1s});
    Wait(request);
    EXPECT_NE(request->Error().find("too slow"), std::string::npos) << request->Error();
}

TEST_F(HttpClientTest, GivesUpWhenTold)
{
    server.Set("/endless", {.body = "x", .isEndless = true}); // the server's destructor waits until nobody reads
    const Request request = client.Get(server.Address("/endless"));
    client.Get(server.Address("/endless")); // dropped
    // Waits for the headers, so that Cancel meets an answer that is already arriving.
    while (request->Headers().empty())
        client.Update();
    // The request is done only after the next Update, as the first check in Wait requires.
    request->Cancel();
    Wait(request);
    EXPECT_EQ(request->Error(), "Cancelled");
}

// Uses the client that belongs to the world: no Update is called here, so the frames have to do
// it.
TEST(Http, GoesOnWithTheWorldsFrames)
{
    // Made first, so that it outlives the world and the requests in it.
    LoopbackServer server;
    server.Set("/", {"text"});
    TestWorld world;
    const Request request = Http().Get(server.Address("/"));
    EXPECT_FALSE(request->IsDone());
    for (int i = 0; i < 2000 && !request->IsDone(); ++i)
    {
        world.Frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(request->Text(), "text");
}
}
