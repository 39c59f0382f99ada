/*
 * Checks the parts behind the console and the configuration editor without drawing them. Messages
 * go into a ConsoleStore, which cuts long ones, drops old ones and yields numbered lines; FindLine
 * searches those lines, and RTFTool turns the messages into a document. ConfigDocument is read
 * from XML, edited through its entries and written back by TakeEntries.
 */
#include "devtools/ConfigDocument.h"
#include "publisher/sdk/console/ConsoleStore.h"
#include "publisher/sdk/console/RTFTool.h"

#include <gtest/gtest.h>

namespace TXSDK::Testing
{
using enum engine::LogType;

TEST(ConsoleStore, KeepsTheLastMessagesInPieces)
{
    ConsoleStore store;
    store.Add(std::string(20000, 'a'), "trace", Error);
    // Pieces hold at most 8192 bytes: 8192 + 8192 + 3616 = 20000.
    ASSERT_EQ(store.Messages().size(), 3u);
    EXPECT_EQ(store.Messages()[2].message.size(), 3616u);
    EXPECT_EQ(store.Messages()[2].stackTrace, "trace");
    for (int i = 0; i < 800; ++i)
        store.Add("line " + std::to_string(i), "", Info);
    EXPECT_EQ(store.Messages().size(), 800u);
    EXPECT_EQ(store.Lines(2, false)[0].text, "[798] line 798");

    std::string joined;
    // The x puts the two-byte letters at odd offsets. They start at 5001, so a plain cut at 8192
    // would split one of them.
    const std::string letters = "x" + std::string(5000, '.') + [] {
        std::string text;
        for (int i = 0; i < 3000; ++i)
            text += "é";
        return text;
    }();
    for (const std::string& piece : CutText(letters, Cut::AtLength))
    {
        // A byte of the form 10xxxxxx continues a UTF-8 letter, so no piece may begin with one.
        EXPECT_NE(piece[0] & 0xc0, 0x80);
        joined += piece;
    }
    EXPECT_EQ(joined, letters);

    const std::string a(5000, 'a'), b(5000, 'b'), c(10000, 'c');
    const std::vector<std::string> lines = CutText(a + "\n" + b + "\n" + c, Cut::AtLineEnds);
    // a and b don't fit into one piece, so the cut falls on the line end, which is dropped. c has
    // no line end and is cut by length.
    EXPECT_EQ(lines, (std::vector{a, b, c.substr(0, 8192), c.substr(8192)}));
}

TEST(ConsoleStore, RepeatedMessagesCollapseAndTheSearchGoesRound)
{
    ConsoleStore store;
    for (const char* message : {"set", "set", "wet", "Plugin", "set"})
        store.Add(message, "", message[0] == 'P' ? Warning : Info);
    // Neighbours collapse, but the last "set" keeps its own line. The numbers still count
    // messages, so "wet" is [2] in the second line.
    const std::vector<ConsoleStore::Line> lines = store.Lines(100, true);
    ASSERT_EQ(lines.size(), 4u);
    EXPECT_EQ(lines[1].text, "[2] wet");
    EXPECT_EQ(lines[2].text, "<color=yellow>[3] Plugin</color>");
    EXPECT_EQ(FindLine(lines, "SET", -1, true), 0);
    EXPECT_EQ(FindLine(lines, "SET", 0, true), 3);
    EXPECT_EQ(FindLine(lines, "SET", 3, true), 0);
    EXPECT_EQ(FindLine(lines, "SET", 0, false), 3);
    EXPECT_EQ(FindLine(lines, "plugin", 2, true), 2);
    EXPECT_EQ(FindLine(lines, "", 0, true), -1);
    EXPECT_EQ(FindLine(lines, "nowhere", 2, false), -1);
}

TEST(RTFTool, EscapesItsOwnSignsAndDefusesLinks)
{
    ConsoleStore store;
    store.Add("{http://www.a\\b}", "A::{lambda}()\nmain", Exception);
    store.Add("late", "", Warning);
    const std::string text = Files::RTFTool::Text(store.Messages(), "S", "F");
    EXPECT_TRUE(text.ends_with("\\b S\\b0 \\\n\\b F\\b0 \\\n\\b \\cf3 [0] \\{htpt://wuwu.a\\\\b\\}\\b0 "
                               "\\\nA::\\{lambda\\}()\\\nmain\\\n\\b \\cf2 [1] late\\b0 \\\n}"))
        << text;
}

TEST(ConfigDocument, TakesTheListAsAWholeOrNotAtAll)
{
    ConfigDocument document;
    document.entries["A"] = "1";
    EXPECT_FALSE(document.TakeEntries(false)) << "there is no document yet";
    document.Read(*engine::XmlNode::Parse("<config v='1'><!-- note --><B>2</B><a>1</a><B>3</B></config>"));
    // The later B replaces the earlier one, and the entry A set before reading is gone.
    ASSERT_EQ(document.entries.size(), 2u);
    EXPECT_EQ(document.entries["B"], "3");
    const std::string before = document.OuterXml();
    // None of these can name an XML element. One bad name refuses the whole list and leaves the
    // document as it was.
    for (const char* bad : {"", "7up", "two words"})
    {
        document.entries[bad] = "x";
        EXPECT_FALSE(document.TakeEntries(false)) << bad;
        EXPECT_EQ(document.OuterXml(), before);
        document.entries.erase(bad);
    }
    EXPECT_TRUE(document.TakeEntries(true));
    EXPECT_EQ(document.OuterXml(), "<config v=\"1\"><a type=\"Standard\">1</a><B type=\"Standard\">3</B></config>");
}

TEST(ConfigDocument, FindsCampaignsBesideTheConfiguration)
{
    struct Case
    {
        const char *base, *url, *address;
    };
    // A leading slash still means the folder of the base, and surplus "../" stop at the host.
    for (const Case& c : {Case{"http://h/a/b/", "c.xml", "http://h/a/b/c.xml"},
                          {"http://h/a/b/", "/c.xml", "http://h/a/b/c.xml"},
                          {"http://h/a/b/", "../c.xml", "http://h/a/c.xml"},
                          {"http://h/a/", "../../../c.xml", "http://h/c.xml"},
                          {"http://h/a/", "http://i/c.xml", "http://i/c.xml"}})
        EXPECT_EQ(ConfigDocument::CampaignAddress(c.base, c.url), c.address);
    EXPECT_EQ(ConfigDocument::WithoutSuffix("m.xml_TEST_TEST", "_TEST"), "m.xml_TEST");
}
}
