/*
 * Builds the same level twice, as described structs and as a JSON tree, and times writing and
 * reading each in its binary format. Level, Element and Pose list their members in Describe, while
 * MakeJson spells out the same structure by hand. A field added to one side has to be added to the
 * other, or the comparison no longer covers equal content.
 */
#include "base/records/Serializer.h"
#include "engine/data/OrderedMap.h"
#include "engine/object/Any.h"
#include "engine/object/Fields.h"

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

#include <vector>

/// A level of 2,000 elements with 6 parameters each, compared with the binary format of a widely used JSON library.
using DataManagement::Serializer;

namespace
{
constexpr int elementCount = 2000;

struct Pose
{
    std::vector<float> position{0, 0, 0}, rotation{0, 0, 0}, scale{1, 1, 1};

    static void Describe(engine::Fields<Pose>& fields) { fields.Add<&Pose::position, &Pose::rotation, &Pose::scale>(); }
};

struct Element
{
    Pose pose;
    engine::OrderedMap<engine::Any, engine::Any> parameters;

    static void Describe(engine::Fields<Element>& fields) { fields.Add<&Element::pose, &Element::parameters>(); }
};

struct Level
{
    std::string name = "level01";
    engine::OrderedMap<std::string, std::vector<Element>> elements;

    static void Describe(engine::Fields<Level>& fields) { fields.Add<&Level::name, &Level::elements>(); }
};

Level MakeLevel()
{
    Level level;
    for (int i = 0; i < elementCount; ++i)
    {
        // Spreads the elements evenly over 20 lists of 100. Element 25 goes to "Waypoints/Kind5"
        // with groupID 2, isActive false, radius 12.5 and next 26.
        Element& element = level.elements["Waypoints/Kind" + std::to_string(i % 20)].emplace_back();
        element.pose.position = {float(i), 0, i * 0.37f};
        element.parameters = {
            {"index", i},   {"groupID", i / 10}, {"isActive", i % 2 == 0}, {"radius", i * 0.5f}, {"title", "point " + std::to_string(i)},
            {"next", i + 1}};
    }
    return level;
}

nlohmann::json MakeJson()
{
    // The library turns a braced list into an object only if all its entries are pairs that start
    // with a string; other lists, such as the positions, become arrays. Hence the double braces
    // around a single pair.
    nlohmann::json level = {{"name", "level01"}};
    for (int i = 0; i < elementCount; ++i)
        level["elements"]["Waypoints/Kind" + std::to_string(i % 20)].push_back(
            {{"pose", {{"position", {float(i), 0, i * 0.37f}}, {"rotation", {0.0f, 0.0f, 0.0f}}, {"scale", {1.0f, 1.0f, 1.0f}}}},
             {"parameters",
              {{"index", i},
               {"groupID", i / 10},
               {"isActive", i % 2 == 0},
               {"radius", i * 0.5f},
               {"title", "point " + std::to_string(i)},
               {"next", i + 1}}}});
    return level;
}

void LevelWrite(benchmark::State& state)
{
    const auto level = Serializer::Deserialize<Level>(Serializer::Serialize(MakeLevel())); // as it is in memory after loading
    for (auto _ : state)
        benchmark::DoNotOptimize(Serializer::Serialize(level));
}

void LevelRead(benchmark::State& state)
{
    const DataManagement::Bytes bytes = Serializer::Serialize(MakeLevel());
    for (auto _ : state)
        if (!Serializer::Deserialize<Level>(bytes))
            state.SkipWithError("unreadable");
}

void LevelWriteCbor(benchmark::State& state)
{
    // Makes the same round trip as LevelWrite, so both writers start from decoded data.
    const nlohmann::json level = nlohmann::json::from_cbor(nlohmann::json::to_cbor(MakeJson()));
    for (auto _ : state)
        benchmark::DoNotOptimize(nlohmann::json::to_cbor(level));
}

void LevelReadCbor(benchmark::State& state)
{
    const std::vector<std::uint8_t> bytes = nlohmann::json::to_cbor(MakeJson());
    // Needs no check of the result, as from_cbor throws on malformed input by default. The time
    // includes destroying the decoded tree.
    for (auto _ : state)
        benchmark::DoNotOptimize(nlohmann::json::from_cbor(bytes));
}

// Registered in pairs, so the report shows both formats of an operation next to each other.
BENCHMARK(LevelWrite)->Unit(benchmark::kMillisecond);
BENCHMARK(LevelWriteCbor)->Unit(benchmark::kMillisecond);
BENCHMARK(LevelRead)->Unit(benchmark::kMillisecond);
BENCHMARK(LevelReadCbor)->Unit(benchmark::kMillisecond);
}
