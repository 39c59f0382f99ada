/*
 * Reads scenes from JSON texts in memory and checks the objects that come out. The types below
 * describe their fields, and the registered class can then be named in a file. One test goes the
 * whole way, from a content store through the scene manager and the next frame to live objects.
 * The other hands a faulty text straight to the reader and compares its list of errors.
 */
#include "engine/scene/SceneReader.h"
#include "engine/TestWorld.h"
#include "engine/data/ResourceStore.h"
#include "engine/math/Color.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneManager.h"
#include "engine/scene/Template.h"

#include <gtest/gtest.h>

#include <map>

namespace engine
{
namespace
{
enum class Mood
{
    Calm,
    Wild = 7,
};
// Files give a mood by its name. "Wild" has to become 7, which is not its place in the list.
void Describe(Names<Mood>& names) { names.Add<Mood::Calm, Mood::Wild>(); }

struct Seat
{
    std::string row;
    int number = 0;
    static void Describe(Fields<Seat>& fields) { fields.Add<&Seat::row, &Seat::number>(); }
};

// Has a field of each kind that the tests fill from a file: number, name, colour, list, map, links
// to an object and to a component, and a template.
class Bus : public Component
{
public:
    float speed = 1;
    Mood mood = Mood::Calm;
    Color paint;
    std::vector<Seat> seats;
    std::map<std::string, int> fares;
    Handle<SceneObject> door;
    Handle<Bus> next;
    std::shared_ptr<Template> passenger;

    static void Describe(Fields<Bus>& fields)
    {
        fields.Add<&Bus::speed, &Bus::mood, &Bus::paint, &Bus::seats, &Bus::fares, &Bus::door, &Bus::next, &Bus::passenger>();
    }
};
// Nothing refers to this object; creating it is what makes "Bus" known to the reader before the
// tests run.
const Registered<Bus> registered;

/// Content whose files the test provides as text.
class TestContent : public Content
{
public:
    explicit TestContent(std::map<std::string, std::string> texts) : texts(std::move(texts))
    {
        // Needs the member: the parameter of the same name has already been moved from.
        for (const auto& [name, text] : this->texts)
            files.push_back(name);
    }
    // The bytes point into the stored text and are valid only as long as this content lives. An
    // unknown file name makes at() throw.
    ContentBytes Read(std::string_view file) const override { return {std::as_bytes(std::span(texts.at(std::string(file)))), nullptr}; }

private:
    std::map<std::string, std::string> texts;
};

const char* const busFile = R"({
    // one bus with a door
    "name": "bus", "Bus": { "speed": 20, "door": "bus/door" },
    "children": [{ "name": "door", "position": [1, 0, 0] }]
})";

// The two buses name each other, so a link must also work when its target comes later in the file.
// Speed and door are not given here and come from the template.
const char* const depotFile = R"({ "objects": [
    { "template": "bus", "name": "first", "position": [0, 0, 5], "rotation": [0, 90, 0], "tag": "Line 1", "layer": "Bus lane",
      "Bus": { "mood": "Wild", "paint": "#FF000080", "next": "second", "seats": [{ "row": "A", "number": 3 }],
               "fares": { "adult": 4 } },
      "parts": { "door": { "scale": 2 } } },
    { "template": "bus", "name": "second", "active": false, "Bus": { "next": "first" } }
] })";
}

TEST(SceneReader, BuildsWhatTheFileSays)
{
    TestWorld world;
    world.Get<Layers>().SetName(20, "Bus lane");
    // Replaces the resources for all code that asks for them, which is why the test takes them
    // away again at its end.
    Services::Current().resources = std::make_shared<ResourceStore>(
        std::make_shared<TestContent>(std::map<std::string, std::string>{{"bus.json", busFile}, {"scenes/depot.json", depotFile}}));
    const std::shared_ptr<SceneRequest> request = Scenes().Load("depot");
    // Loading only makes a request; the scene changes in the next frame.
    EXPECT_EQ(Scenes().ActiveName(), "");
    world.Frame();
    EXPECT_TRUE(request->IsDone());
    EXPECT_EQ(Scenes().ActiveName(), "depot");

    const Handle<Bus> first = world.Find("first")->Get<Bus>();
    EXPECT_EQ(first->speed, 20);
    EXPECT_EQ(first->mood, Mood::Wild);
    // The last two digits are the alpha: 0x80 is 128, and 128 / 255 is about 0.502.
    EXPECT_NEAR(first->paint.a, 0.5f, 0.01f);
    EXPECT_EQ(first->seats.at(0).number, 3);
    EXPECT_EQ(first->fares.at("adult"), 4);
    EXPECT_EQ(first->Object().Layer(), 20);
    EXPECT_EQ(first->door, first->Object().FindChild("door")); // its own, not the template's
    EXPECT_EQ(first->door->LocalScale(), Vector3::One() * 2);
    // The door is 1 to the right of its bus. The bus's turn by 90 degrees makes that (0, 0, -1),
    // and its position adds 5 to z.
    EXPECT_LT(Distance(first->door->Position(), {0, 0, 4}), 1e-4f);
    EXPECT_EQ(first->next->next, first);
    EXPECT_FALSE(first->next->Object().IsActive());

    world.NewObject("stays")->SurviveSceneLoads();
    Scenes().Load("nowhere");
    world.Frame();
    // A scene that does not exist leaves the present one untouched.
    EXPECT_TRUE(first);
    Scenes().Reload();
    world.Frame();
    // The old handle is empty although a new object with the same name exists: reloading builds
    // new objects and does not revive the old ones.
    EXPECT_FALSE(first);
    EXPECT_TRUE(world.Find("stays") && world.Find("first"));
    Services::Current().resources = nullptr;
}

TEST(SceneReader, TellsMistakesWithTheirPlace)
{
    TestWorld world;
    SceneReader reader("bad.json");
    const Tree tree = reader.Read(R"({ "objects": [ { "name": "a", "colour": 1, "Buss": {},
        "Bus": { "speed": "fast", "wheels": 4, "mood": "Sad", "paint": [1, 2], "door": "b", "passenger": "nobody", "seats": [{ "number": 1.5 }] } },
        { "name": "c" } ] })");
    // The errors come in the order of the text. A mistake costs only its own value, and reading
    // goes on behind it.
    EXPECT_EQ(reader.Errors(), (std::vector<std::string>{
                                   "bad.json: a: an object has no \"colour\"",
                                   "bad.json: a: Buss: there is no such class",
                                   "bad.json: a: Bus.speed: expected a number, found a text",
                                   "bad.json: a: Bus.wheels: there is no such field",
                                   "bad.json: a: Bus.mood: \"Sad\" is no engine.Mood",
                                   "bad.json: a: Bus.paint: expected 4 numbers in a list, found an array",
                                   "bad.json: a: Bus.door: there is no engine.SceneObject at \"b\"",
                                   "bad.json: a: Bus.passenger: there is no engine.Template at \"nobody\"",
                                   "bad.json: a: Bus.seats[0].number: expected a whole number, found a number",
                               }));
    EXPECT_EQ(tree.Roots().size(), 2u);
    EXPECT_TRUE(tree.Roots()[0]->Get<Bus>()->passenger->Copy()); // copying a missing template without a check must not crash
    SceneReader broken("broken.json");
    // Text that breaks off is no JSON at all, so it gives no objects and one error instead of a
    // list.
    EXPECT_TRUE(broken.Read("{ \"objects\": [").Roots().empty());
    EXPECT_EQ(broken.Errors().size(), 1u);
}
}
