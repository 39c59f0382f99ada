/*
 * Checks the serializer's binary form byte by byte, then a full round trip in binary and XML, and
 * last the reading of data by a type with other members. The Garage types list their members in
 * Describe, under the names that the data carries. MakeDepot fills a Depot with many kinds of
 * value, and ExpectSame compares what was read with the same constants, so the two must be changed
 * together.
 */
#include "core/data/Serializer.h"

#include "core/data/BinaryOutput.h"
#include "engine/TestWorld.h"
#include "engine/data/Array.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Guid.h"
#include "engine/data/OrderedMap.h"
#include "engine/math/Color.h"
#include "engine/math/Vector3.h"
#include "engine/object/Any.h"
#include "engine/object/Fields.h"

#include <gtest/gtest.h>

using DataManagement::Bytes;
using DataManagement::Serializer;
using engine::Any;

namespace Garage
{
enum class Paint
{
    // Neither value equals its position in the list, and 300 does not fit in one byte, so a stored
    // position or a cut number would not come back as Red.
    White = 7,
    Red = 300,
};
void Describe(engine::Names<Paint>& names) { names.Add("White", Paint::White).Add("Red", Paint::Red); }

struct Size
{
    int Key = 0;
    float Value = 0;

    static void Describe(engine::Fields<Size>& fields) { fields.Add("Key", &Size::Key).Add("Value", &Size::Value); }
};

struct Vehicle
{
    std::string Name = "none";
    // Weak, because a depot owns its vehicles: with shared pointers both ways, neither would ever
    // be freed.
    std::weak_ptr<struct Depot> Home;

    // Also makes the type polymorphic, which the dynamic_cast in ExpectSame needs.
    virtual ~Vehicle() = default;
    static void Describe(engine::Fields<Vehicle>& fields)
    {
        fields.Add("Name", &Vehicle::Name).Add("Home", &Vehicle::Home);
    }
};

struct Truck : Vehicle
{
    int Wheels = 6;

    static void Describe(engine::Fields<Truck>& fields) { fields.Base<Vehicle>().Add("Wheels", &Truck::Wheels); }
};
// Depot's members mention only Vehicle, so Truck is made known here for a Vehicle pointer to come
// back as a Truck.
const engine::KnownValue<Truck> knownTruck;

struct Depot
{
    std::shared_ptr<Vehicle> First;
    std::shared_ptr<Vehicle> Second;
    std::shared_ptr<Vehicle> Missing;
    std::vector<Size> Places;
    engine::Array<std::string> Names;
    engine::Grid<float, 2> Curve;
    // Not empty by default, so a reader that leaves the member alone can be told from one that
    // clears it.
    std::vector<std::byte> Stamp{std::byte(9)};
    // Not zero, and MakeDepot leaves both vectors alone. The zeros expected after reading must
    // therefore come from the reader.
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
    engine::OrderedMap<Any, Any> Parameters;

    static void Describe(engine::Fields<Depot>& fields)
    {
        // First stands before Second, so the truck they share is written in full under First and
        // Second just refers to it. The last test relies on this order.
        fields.Add("First", &Depot::First)
            .Add("Second", &Depot::Second)
            .Add("Missing", &Depot::Missing)
            .Add("Places", &Depot::Places)
            .Add("Names", &Depot::Names)
            .Add("Curve", &Depot::Curve)
            .Add("Stamp", &Depot::Stamp)
            .Add("Door", &Depot::Door)
            .Add("Gate", &Depot::Gate)
            .Add("Wall", &Depot::Wall)
            .Add("Roof", &Depot::Roof)
            .Add("Number", &Depot::Number)
            .Add("Letter", &Depot::Letter)
            .Add("Built", &Depot::Built)
            .Add("Open", &Depot::Open)
            .Add("Key", &Depot::Key)
            .Add("Price", &Depot::Price)
            .Add("Kind", &Depot::Kind)
            .Add("Parameters", &Depot::Parameters);
    }
};

std::shared_ptr<Depot> MakeDepot()
{
    auto depot = std::make_shared<Depot>();
    auto truck = std::make_shared<Truck>();
    truck->Name = "Big Čenda";
    truck->Wheels = 8;
    // Closes a circle from the depot to the truck and back, which the serializer must follow
    // without running on forever.
    truck->Home = depot;
    depot->First = depot->Second = truck;
    depot->Places = {{1, 0.5f}, {2, -3}};
    depot->Names = {"", "a", "b"};
    depot->Curve = engine::Grid<float, 2>(2, 3);
    depot->Curve(1, 2) = 5;
    depot->Stamp.clear();
    depot->Wall = {0.1f, 0.2f, 0.3f, 0.4f};
    depot->Roof = Paint::Red;
    // Too large for 32 bits, so a number cut to int would be noticed.
    depot->Number = -1'000'000'000'000;
    depot->Letter = u'Č';
    depot->Built = engine::DateTime::Of(2021, 3, 5, 9, 7);
    // Negative, longer than a day and five ticks off a full hour, so the sign, the days and the
    // smallest unit all have to survive.
    depot->Open = {-(engine::TimeSpan::FromHours(30).ticks + 5)};
    depot->Key = *engine::Guid::Parse("0f8fad5b-d9cb-469f-a165-70867728950e");
    // The final zero matters: ExpectSame compares the text, and "-12.5" would fail.
    depot->Price = *engine::Decimal::Parse("-12.50");
    depot->Kind = &engine::ValueTypeOf<Size>();
    // Mixes key types and value types, and holds the truck a third time, which must again come
    // back as the same object.
    depot->Parameters = {{"zone", 3}, {"area", Size{4, 5}}, {Paint::Red, "painted"}, {"truck", truck}, {"none", Any()}, {"half", 0.5f}};
    return depot;
}

void ExpectSame(const Depot& read)
{
    const Truck* const truck = dynamic_cast<const Truck*>(read.First.get());
    // Leaves this function only, so in ThereAndBack the XML half still runs after a failure in the
    // binary half.
    ASSERT_TRUE(truck);
    EXPECT_EQ(truck->Name, "Big Čenda");
    EXPECT_EQ(truck->Wheels, 8);
    // The way back must lead to the very depot that was read, not to a copy.
    EXPECT_EQ(truck->Home.lock().get(), &read);
    EXPECT_EQ(read.Second, read.First);
    EXPECT_FALSE(read.Missing);
    ASSERT_EQ(read.Places.size(), 2u);
    EXPECT_EQ(read.Places[1].Value, -3);
    EXPECT_EQ(read.Names, (engine::Array<std::string>{"", "a", "b"}));
    EXPECT_EQ(read.Curve.lengths, (std::array{2, 3, 0, 0}));
    EXPECT_EQ(read.Curve(1, 2), 5);
    EXPECT_EQ(read.Stamp.size(), 1u) << "an empty byte array reads as missing and keeps what was there";
    EXPECT_EQ(read.Door, engine::Vector3()) << "vectors are stored empty";
    EXPECT_EQ(read.Gate, read.Door);
    EXPECT_EQ(read.Wall, (engine::Color{0.1f, 0.2f, 0.3f, 0.4f}));
    EXPECT_EQ(read.Roof, Paint::Red);
    EXPECT_EQ(read.Number, -1'000'000'000'000);
    EXPECT_EQ(read.Letter, u'Č');
    EXPECT_EQ(read.Built, engine::DateTime::Of(2021, 3, 5, 9, 7));
    EXPECT_EQ(read.Open.ticks, -(engine::TimeSpan::FromHours(30).ticks + 5));
    EXPECT_EQ(read.Key.Text(), "0f8fad5b-d9cb-469f-a165-70867728950e");
    EXPECT_EQ(read.Price.Text(), "-12.50");
    EXPECT_EQ(read.Kind, &engine::ValueTypeOf<Size>());

    // Joins the keys in their stored order, with a star for a key that is no string. Paint::Red
    // was added third, hence the star in third place.
    std::string keys;
    for (const auto& [key, value] : read.Parameters)
        keys += key.As<std::string>() ? *key.As<std::string>() + " " : "* ";
    EXPECT_EQ(keys, "zone area * truck none half ");
    EXPECT_EQ(*read.Parameters.at("zone").As<int>(), 3);
    EXPECT_EQ(read.Parameters.at("area").As<Size>()->Value, 5);
    EXPECT_EQ(*read.Parameters.at(Paint::Red).As<std::string>(), "painted");
    EXPECT_EQ(read.Parameters.at("truck").Share<Vehicle>(), read.First);
    EXPECT_FALSE(read.Parameters.at("none"));
    EXPECT_EQ(*read.Parameters.at("half").As<float>(), 0.5f);
}

/// As a program from another time knows it.
struct Hovel
{
    std::shared_ptr<Vehicle> Second;
    // Depot has a member of this name, so 5 must be overwritten. It has no Motto, so that default
    // must stay.
    std::int64_t Number = 5;
    std::string Motto = "kept";

    static void Describe(engine::Fields<Hovel>& fields)
    {
        fields.Add("Second", &Hovel::Second).Add("Number", &Hovel::Number).Add("Motto", &Hovel::Motto);
    }
};
}

namespace
{
// Two digits a byte, the high half first: 75 becomes "4b".
std::string Hex(const Bytes& bytes)
{
    std::string text;
    for (const std::byte b : bytes)
        text += {"0123456789abcdef"[int(b) >> 4], "0123456789abcdef"[int(b) & 15]};
    return text;
}

std::string Hex(std::string_view text) { return Hex(Bytes((const std::byte*)text.data(), (const std::byte*)text.data() + text.size())); }

/// A file in which another type stands under this name.
Bytes Renamed(Bytes bytes, std::string_view from, std::string_view to)
{
    // Writes over the first match in place, so both names need the same length: the text's stored
    // length is not adjusted. "Garage.Depot" and "Garage.Hovel" have 12 characters each.
    const std::string_view all(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    std::memcpy(bytes.data() + all.find(from), to.data(), to.size());
    return bytes;
}
}

TEST(Serializer, WritesThisVeryForm)
{
    const std::string type = "Garage.Size, Trevalo, Version=1.0.0.0, Culture=neutral, PublicKeyToken=null";
    // 75 is 4b in hex, the length expected in front of the type name below.
    ASSERT_EQ(type.size(), 75u);
    // Values lie with their low byte first: 3 is 03000000, and 0.5f, which is 3f000000 as a
    // number, becomes 0000003f.
    EXPECT_EQ(Hex(Serializer::Serialize(Garage::Size{3, 0.5f})),
              "0103" "0104" + Hex("Root") + "0103" + Hex("Key") + "0105" + Hex("Value") + // names
              "0102" "014b" + Hex(type) + "00" +                                          // types
              "02" "00" "00" "0102"                                                       // the record: two members
              "06" "0101" "0101" "01" "03000000"
              "06" "0102" "0101" "01" "0000003f");
}

TEST(Serializer, Counts)
{
    struct Case { int number; const char* bytes; };
    // The first byte tells how many follow: 0, 1, 2 or 4, low byte first. One byte holds up to 255
    // without a sign, so -1 already takes two. 40000 is above 32767, the most that two signed
    // bytes hold, and takes four.
    for (const Case& c : {Case{0, "00"}, {255, "01ff"}, {256, "020001"}, {-1, "02ffff"}, {40000, "04409c0000"}, {-32769, "04ff7fffff"}})
    {
        DataManagement::BinaryOutput output;
        output.BeginItem({c.number});
        EXPECT_EQ(Hex(output.Bytes()), "0000" "0101" + std::string(c.bytes));
    }
}

TEST(Serializer, ThereAndBack)
{
    const auto depot = Garage::MakeDepot();
    const auto read = Serializer::Deserialize<Garage::Depot>(Serializer::Serialize(depot));
    ASSERT_TRUE(read);
    Garage::ExpectSame(*read);

    // The same expectations hold for XML, including the emptied vectors and the kept Stamp.
    const auto readXml = Serializer::DeserializeXML<Garage::Depot>(Serializer::SerializeXML(depot));
    ASSERT_TRUE(readXml);
    Garage::ExpectSame(*readXml);
}

TEST(Serializer, SkipsWhatTheTypeHasNot)
{
    const auto depot = Garage::MakeDepot();
    // The depot will be read as a Hovel, which a weak pointer to a Depot could not refer to.
    depot->First->Home.reset();
    const Bytes bytes = Serializer::Serialize(depot);
    const auto read = Serializer::Deserialize<Garage::Hovel>(Renamed(bytes, "Garage.Depot", "Garage.Hovel"));
    ASSERT_TRUE(read);
    EXPECT_EQ(read->Motto, "kept");
    EXPECT_EQ(read->Number, -1'000'000'000'000);
    ASSERT_TRUE(read->Second) << "written in full only in the member that is gone";
    EXPECT_EQ(read->Second->Name, "Big Čenda");
}
