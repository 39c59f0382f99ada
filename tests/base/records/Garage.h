/*
 * Supplies sample records for the serialiser tests. Each record's static Describe lists its
 * members to the engine, and MakeDepot fills a Depot with values that are easily lost on the way:
 * shared and cyclic references, an empty text, negative and large numbers, keys of mixed types.
 */
#pragma once

#include "engine/data/Array.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Guid.h"
#include "engine/data/OrderedMap.h"
#include "engine/math/Color.h"
#include "engine/math/Vector3.h"
#include "engine/object/Any.h"
#include "engine/object/Fields.h"

/// Records with one member of every kind that can be serialised.
namespace Garage
{
// 300 doesn't fit into one byte, and zero is none of the named paints.
enum class Paint
{
    White = 7,
    Red = 300,
};
inline void Describe(engine::Names<Paint>& names) { names.Add<Paint::White, Paint::Red>(); }

struct Size
{
    int Key = 0;
    float Value = 0;

    static void Describe(engine::Fields<Size>& fields) { fields.Add<&Size::Key, &Size::Value>(); }
};

struct Vehicle
{
    std::string Name = "none";
    // Weak, because the depot owns its vehicles and a shared pointer back would keep both alive
    // for ever.
    std::weak_ptr<struct Depot> Home;

    virtual ~Vehicle() = default;
    static void Describe(engine::Fields<Vehicle>& fields) { fields.Add<&Vehicle::Name, &Vehicle::Home>(); }
};

struct Truck : Vehicle
{
    int Wheels = 6;

    // Base brings in Name and Home; without it the truck's own list would hold Wheels alone.
    static void Describe(engine::Fields<Truck>& fields) { fields.Base<Vehicle>().Add<&Truck::Wheels>(); }
};
inline const engine::KnownValue<Truck> knownTruck;

struct Depot
{
    std::shared_ptr<Vehicle> First;
    std::shared_ptr<Vehicle> Second;
    std::shared_ptr<Vehicle> Missing;
    std::vector<Size> Places;
    engine::Array<std::string> Names;
    engine::Grid<float, 2> Curve;
    // This default and those of the two vectors below aren't empty or zero, so a reader that
    // leaves a member alone can be told from one that overwrites it.
    std::vector<std::byte> Stamp{std::byte(9)};
    engine::Vector3 Door{1, 2, 3};
    engine::Vector3 Gate{1, 2, 3};
    engine::Color Wall;
    Paint Roof = Paint::White;
    std::int64_t Number = 0;
    char16_t Letter = u' ';
    engine::DateTime Built;
    engine::TimeSpan Open;
    engine::Guid Key;
    engine::Decimal Price;
    const engine::ValueType* Kind = nullptr;
    engine::OrderedMap<engine::Any, engine::Any> Parameters;

    static void Describe(engine::Fields<Depot>& fields)
    {
        fields.Add<&Depot::First, &Depot::Second, &Depot::Missing, &Depot::Places, &Depot::Names, &Depot::Curve, &Depot::Stamp,
                   &Depot::Door, &Depot::Gate, &Depot::Wall, &Depot::Roof, &Depot::Number, &Depot::Letter, &Depot::Built, &Depot::Open,
                   &Depot::Key, &Depot::Price, &Depot::Kind, &Depot::Parameters>();
    }
};

inline std::shared_ptr<Depot> MakeDepot()
{
    auto depot = std::make_shared<Depot>();
    auto truck = std::make_shared<Truck>();
    truck->Name = "Big Čenda";
    truck->Wheels = 8;
    truck->Home = depot;
    // One object under two members, and once more in Parameters, so a reader must restore its
    // identity instead of making copies.
    depot->First = depot->Second = truck;
    depot->Places = {{1, 0.5f}, {2, -3}};
    depot->Names = {"", "a", "b"};
    // Unequal lengths, with the last cell filled, would reveal swapped dimensions.
    depot->Curve = engine::Grid<float, 2>(2, 3);
    depot->Curve(1, 2) = 5;
    depot->Stamp.clear();
    depot->Wall = {0.1f, 0.2f, 0.3f, 0.4f};
    depot->Roof = Paint::Red;
    depot->Number = -1'000'000'000'000;
    depot->Letter = u'Č';
    depot->Built = engine::DateTime::Of(2021, 3, 5, 9, 7);
    // Negative, longer than a day, and 5 ticks off the full hour.
    depot->Open = {-(engine::TimeSpan::FromHours(30).ticks + 5)};
    depot->Key = *engine::Guid::Parse("0f8fad5b-d9cb-469f-a165-70867728950e");
    depot->Price = *engine::Decimal::Parse("-12.50");
    depot->Kind = &engine::ValueTypeOf<Size>();
    depot->Parameters = {{"zone", 3},      {"area", Size{4, 5}},    {Paint::Red, "painted"},
                         {"truck", truck}, {"none", engine::Any()}, {"half", 0.5f}};
    return depot;
}

}
