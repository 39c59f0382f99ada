/*
 * Checks the XML tree in both directions: text is parsed into nodes, searched and written again,
 * and trees built by hand are written out. Parse and Element return an optional, which is empty
 * for a broken text or an impossible name. Parse can also fill in a ParseError that says where and
 * why it gave up.
 */
#include "engine/data/Xml.h"

#include "engine/data/ParseError.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(Xml, ReadsAndWritesWholeDocuments)
{
    const std::string text = R"(<?xml version="1.0"?><!DOCTYPE plist SYSTEM "file:///etc/passwd"><!--new--><plist version="1">)"
                             "\n <key>a &amp; b</key>  <string><![CDATA[<ż>]]> end</string><!--old--><true/></plist>";
    const std::optional<XmlNode> document = XmlNode::Parse(text);
    ASSERT_TRUE(document);
    std::string names;
    for (const XmlNode& node : document->children)
        names += node.name + " ";
    EXPECT_EQ(names, "xml #doctype #comment plist ");

    const XmlNode& plist = *document->Root();
    EXPECT_EQ(*plist.Attribute("version"), "1");
    EXPECT_EQ(plist.Attribute("none"), nullptr);
    // The white space between the elements gives no nodes, but the comment counts as a child.
    ASSERT_EQ(plist.children.size(), 4u);
    EXPECT_EQ(plist.children[2].name, "#comment");
    EXPECT_EQ(plist.Child("string")->InnerText(), "<ż> end");
    // Joins the text of all elements below without a separator and leaves the comment out.
    EXPECT_EQ(plist.InnerText(), "a & b<ż> end");
    EXPECT_EQ(document->FindAll("key").size(), 1u);
    EXPECT_EQ(plist.children[0].OuterXml(), "<key>a &amp; b</key>");
    EXPECT_EQ(XmlNode::Parse(document->Write()), document);
}

TEST(Xml, BuildsDocuments)
{
    XmlNode root = *XmlNode::Element("config");
    root.children.push_back(*XmlNode::Element("speed", "<5"));
    root.children[0].SetAttribute("type", "Standard");
    EXPECT_EQ(root.OuterXml(), R"(<config><speed type="Standard">&lt;5</speed></config>)");
    // Write puts elements on lines of their own, indented by two spaces, while OuterXml adds
    // nothing.
    EXPECT_EQ(root.Write(), "<config>\n  <speed type=\"Standard\">&lt;5</speed>\n</config>\n");
    for (const char* name : {"", "1a", "a b", "<", "-a", "a\n"})
        EXPECT_FALSE(XmlNode::Element(name)) << name;
    for (const char* name : {"a-1.b", "_x", "żółw"})
        EXPECT_TRUE(XmlNode::Element(name)) << name;
}

TEST(Xml, SaysWhereATextIsBroken)
{
    ParseError error;
    EXPECT_FALSE(XmlNode::Parse("<a>\n  <b></c>\n</a>", &error));
    EXPECT_EQ(error.line, 2);
    // Well-formed, so only its depth can be the reason to refuse it. It stands last in the list
    // below because the final check reads the message that it left.
    std::string deep;
    for (int i = 0; i < 100000; ++i)
        deep += "<a>";
    for (int i = 0; i < 100000; ++i)
        deep += "</a>";
    for (const std::string& text : {std::string(), std::string("text"), std::string("<a>"), std::string("{}"), deep})
        EXPECT_FALSE(XmlNode::Parse(text, &error)) << text.substr(0, 20);
    EXPECT_EQ(error.message, "nested too deeply");
}
}
