/*
 * Checks that Json keeps what it reads: the order of members, the difference between whole and
 * decimal numbers, and that between null and missing. Reading with the wrong kind gives the
 * fallback, and a broken text gives a missing value plus the place of the error.
 */
#include "engine/data/Json.h"

#include "engine/data/ParseError.h"

#include <gtest/gtest.h>

#include <limits>

namespace engine
{
TEST(Json, WritesWhatItReads)
{
    // 9007199254740993 is 2^53 + 1, which a double can't hold, so whole numbers must not pass
    // through one.
    for (const char* text : {R"({"z":1,"a":[true,null,-2.5,{}],"m":{"x":"ż\"\\\n\u0001"}})", "[]", "3.0", "9007199254740993",
                             "-9223372036854775808", "1e+300", R"("")"})
        EXPECT_EQ(Json::Parse(text).Write(), text);
    EXPECT_EQ(Json(0.1f).Write(), "0.1");
    EXPECT_EQ(Json(std::numeric_limits<double>::infinity()).Write(), "null");
    // A byte that isn't valid UTF-8 is replaced on writing, so the output can be parsed again.
    EXPECT_EQ(Json::Parse(Json("a\xff").Write()).Text(), "a\uFFFD");
}

TEST(Json, KindsStayApart)
{
    const Json json = Json::Parse(R"({"i": 3, "d": 3.0, "t": "3", "n": null, "big": 5000000000})");
    EXPECT_EQ(json["i"].Int(), 3);
    EXPECT_EQ(json["i"].Float(), 3);
    EXPECT_EQ(json["d"].Int(-1), -1);
    EXPECT_EQ(json["t"].Int(-1), -1);
    // Five billion is beyond the range of an int, so the fallback is returned instead of a
    // truncated number.
    EXPECT_EQ(json["big"].Int(-1), -1);
    EXPECT_EQ(json["big"].Long(), 5000000000);
    EXPECT_TRUE(json["n"].IsNull() && !json["n"].IsMissing());
    EXPECT_TRUE(json["none"]["of"][2]["these"].IsMissing());
    EXPECT_EQ(json["i"].ScalarText(), "3");
    EXPECT_EQ(json["t"].ScalarText(), "3");
    EXPECT_EQ(json["n"].ScalarText(), std::nullopt);
}

TEST(Json, BuildsValues)
{
    Json json;
    json.Set("ids", Json::Array()).Add("a");
    json.Set("n", 1);
    json.Set("yes", true);
    // Setting a name again replaces its value but keeps its place before "yes".
    json.Set("n", 2.5);
    json.Set("gone", nullptr);
    json.Remove("gone");
    json.Set("none", json["no such"]);
    EXPECT_EQ(json.Write(), R"({"ids":["a"],"n":2.5,"yes":true,"none":null})");
}

TEST(Json, OfEqualNamesTheLastValueCounts)
{
    EXPECT_EQ(Json::Parse(R"({"a":1,"b":2,"a":3,"a":4,"c":5})").Write(), R"({"a":4,"b":2,"c":5})");
    std::string many = "{", expected = "{";
    // The names 0 to 9 occur twice, the second time with a value 30 higher: 3 is first 3 and then
    // 33, and stays in fourth place.
    for (int i = 0; i < 40; ++i)
        many += "\"" + std::to_string(i % 30) + "\":" + std::to_string(i) + (i < 39 ? "," : "}");
    for (int i = 0; i < 30; ++i)
        expected += "\"" + std::to_string(i) + "\":" + std::to_string(i < 10 ? i + 30 : i) + (i < 29 ? "," : "}");
    EXPECT_EQ(Json::Parse(many).Write(), expected);
}

TEST(Json, SaysWhereATextIsBroken)
{
    ParseError error;
    EXPECT_TRUE(Json::ParseWithComments("{ // car\n  \"a\": 1,\n  \"b\": x }", &error).IsMissing());
    EXPECT_EQ(error.line, 3);
    // Lines and columns count from 1: on the third line the x comes after seven other characters.
    EXPECT_EQ(error.column, 8);
    EXPECT_NE(error.Text().find("line 3, column 8: syntax error"), std::string::npos) << error.Text();
    // Plain Parse() refuses comments. The many brackets must end in an error too, not in an
    // exhausted stack.
    for (const std::string& text : {std::string(), std::string("{"), std::string("[1] 2"), std::string("// a\n1"), std::string("\"\xff\""),
                                    std::string(100000, '['), std::string("{\"a\":") + "1e999}"})
        EXPECT_TRUE(Json::Parse(text, &error).IsMissing()) << text.substr(0, 20);
}
}
