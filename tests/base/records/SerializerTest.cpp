/*
 * Pins down the binary form byte by byte and checks that a record survives the way there and back
 * in binary and in XML. ThereAndBack sends the depot from Garage.h through both forms and gives
 * each result to ExpectSame. The last test renames the type inside the bytes, so that they are
 * read into a record with other members.
 */
#include "base/records/Serializer.h"

#include "Garage.h"
#include "base/records/BinaryOutput.h"

#include <gtest/gtest.h>

using DataManagement::Bytes;
using DataManagement::Serializer;

namespace Garage
{
void ExpectSame(const Depot& read)
{
    // The member is declared as a Vehicle; the cast shows that the derived type was restored.
    const Truck* const truck = dynamic_cast<const Truck*>(read.First.get());
    ASSERT_TRUE(truck);
    EXPECT_EQ(truck->Name, "Big Čenda");
    EXPECT_EQ(truck->Wheels, 8);
    // The way back must lead to the depot just read, not to the original or a copy.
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

    std::string keys;
    // A key that isn't text appears as a star, here Paint::Red in third place, so the order of the
    // entries is checked too.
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

/// The same record as an older or newer version of the program defines it.
struct Hovel
{
    std::shared_ptr<Vehicle> Second;
    // Differs from the stored number, so the test can see that it was read.
    std::int64_t Number = 5;
    std::string Motto = "kept";

    static void Describe(engine::Fields<Hovel>& fields) { fields.Add<&Hovel::Second, &Hovel::Number, &Hovel::Motto>(); }
};
}

namespace
{
std::string Hex(const Bytes& bytes)
{
    std::string text;
    // The high half comes first: 0x4b becomes 4b.
    for (const std::byte b : bytes)
        text += {"0123456789abcdef"[int(b) >> 4], "0123456789abcdef"[int(b) & 15]};
    return text;
}

std::string Hex(std::string_view text) { return Hex(Bytes((const std::byte*)text.data(), (const std::byte*)text.data() + text.size())); }

/// Renames a type inside the serialised bytes.
Bytes Renamed(Bytes bytes, std::string_view from, std::string_view to)
{
    const std::string_view all(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    // The old name must occur in the bytes, and the new one must be just as long, because the
    // length stored before the name stays as it was. Garage.Depot and Garage.Hovel both have 12
    // characters.
    std::memcpy(bytes.data() + all.find(from), to.data(), to.size());
    return bytes;
}
}

TEST(Serializer, WritesThisVeryForm)
{
    const std::string type = "Garage.Size, Trevalo, Version=1.0.0.0, Culture=neutral, PublicKeyToken=null";
    // 75 is 0x4b, the length given before the type's name below.
    ASSERT_EQ(type.size(), 75u);
    // clang-format off
    EXPECT_EQ(Hex(Serializer::Serialize(Garage::Size{3, 0.5f})),
              "0103" "0104" + Hex("Root") + "0103" + Hex("Key") + "0105" + Hex("Value") + // names
              "0102" "014b" + Hex(type) + "00" +                                          // types
              "02" "00" "00" "0102"                                                       // the record: two members
              "06" "0101" "0101" "01" "03000000"
              "06" "0102" "0101" "01" "0000003f");
    // clang-format on
}

TEST(Serializer, Counts)
{
    struct Case
    {
        int number;
        const char* bytes;
    };
    // The number of bytes precedes the value: none for 0, one up to 255, two if it fits a signed
    // 16-bit number, otherwise four. So 40000, which is 0x9c40, takes four.
    for (const Case& c : {Case{0, "00"}, {255, "01ff"}, {256, "020001"}, {-1, "02ffff"}, {40000, "04409c0000"}, {-32769, "04ff7fffff"}})
    {
        DataManagement::BinaryOutput output;
        output.BeginItem({c.number});
        EXPECT_EQ(Hex(output.Bytes()), "00000101" + std::string(c.bytes));
    }
}

TEST(Serializer, ThereAndBack)
{
    const auto depot = Garage::MakeDepot();
    const auto read = Serializer::Deserialize<Garage::Depot>(Serializer::Serialize(depot));
    ASSERT_TRUE(read);
    Garage::ExpectSame(*read);

    const auto readXml = Serializer::DeserializeXML<Garage::Depot>(Serializer::SerializeXML(depot));
    ASSERT_TRUE(readXml);
    Garage::ExpectSame(*readXml);
}

TEST(Serializer, SkipsWhatTheTypeHasNot)
{
    const auto depot = Garage::MakeDepot();
    // After the renaming Home would lead to a Hovel, although the member can hold nothing but a
    // Depot.
    depot->First->Home.reset();
    const Bytes bytes = Serializer::Serialize(depot);
    const auto read = Serializer::Deserialize<Garage::Hovel>(Renamed(bytes, "Garage.Depot", "Garage.Hovel"));
    ASSERT_TRUE(read);
    EXPECT_EQ(read->Motto, "kept");
    EXPECT_EQ(read->Number, -1'000'000'000'000);
    ASSERT_TRUE(read->Second) << "written in full only in the member that is gone";
    EXPECT_EQ(read->Second->Name, "Big Čenda");
}
