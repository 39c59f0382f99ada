/*
 * Checks that the Chinese texts in the content and the source have an English translation, that
 * translated messages are not too wide, and that each language shows the right text. The first
 * test collects quoted texts from the files and looks them up in the translations. The second sets
 * the machine's language case by case and compares both the translated text and the width a text
 * sprite gives it.
 */
#include "engine/sprite/Translations.h"
#include "engine/TestContent.h"
#include "engine/TestWorld.h"
#include "engine/data/File.h"
#include "engine/data/SystemInfo.h"
#include "engine/sprite/Font.h"
#include "engine/sprite/TextSprite.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <regex>

namespace engine
{
namespace
{
/// The quoted texts with Chinese letters in a source file or a scene.
std::vector<std::string> ChineseIn(const std::string& text)
{
    // In UTF-8, letters from U+4000 to U+9FFF begin with a byte from E4 to E9, while Polish
    // letters begin with lower ones. Quotes with a backslash or a line break inside are passed
    // over.
    static const std::regex quoted("\"([^\"\\\\\n]*[\xe4-\xe9][^\"\\\\\n]*)\"");
    std::vector<std::string> found;
    for (std::sregex_iterator each(text.begin(), text.end(), quoted); each != std::sregex_iterator(); ++each)
        found.push_back((*each)[1]);
    return found;
}

/// Whether the text has a translation, alone or next to a number.
bool HasEnglish(const std::string& text)
{
    // An unknown text comes back unchanged. In the translations "#" stands for a number, so a text
    // that the code joins with a number is found as the part before or after the "#".
    return Translations::Current().Shown(text) != text || std::ranges::any_of(Translations::Current().All(), [&](const auto& each) {
               return each.first.starts_with(text + "#") || each.first.ends_with("#" + text);
           });
}
}

TEST(Translations, EveryChineseTextHasEnglishThatFitsAMessage)
{
    TestWorld world;
    TestContent::Use({});
    const ContentFolder content(ContentFolderPath());
    std::map<std::string, std::string> texts; // each text, and the file that contains it
    for (const std::string& file : content.Files())
        if (const auto read = content.Read(file); file.ends_with(".json") && file != "texts.json")
            for (const std::string& text : ChineseIn({reinterpret_cast<const char*>(read.bytes.data()), read.bytes.size()}))
                texts[text] = file;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(ContentFolderPath() + "/../src"))
        if (entry.is_regular_file())
            for (const std::string& text : ChineseIn(*ReadText(entry.path())))
                texts[text] = entry.path();
    // If the search found nothing, the loop below would have nothing to check and the test would
    // pass.
    EXPECT_GT(texts.size(), 20u);
    for (const auto& [text, place] : texts)
        EXPECT_TRUE(HasEnglish(text)) << text << " in " << place;

    const Handle<TextSprite> message = world.New<TextSprite>("message");
    message->SetFont(Resources().Load<Font>("fonts/Lato-Black"));
    message->SetSize(6.4f);
    for (const auto& [chinese, english] : Translations::Current().All())
    {
        if (chinese.starts_with("我是Lodrevo ")) // only shared with others, not shown in the game
            continue;
        // Three digits stand in for the number, so that the width is measured with a fairly long
        // one.
        message->SetText(ReplaceAll(chinese, "#", "170"));
        EXPECT_LE(message->LocalRect().width, 150) << english;
    }
}

TEST(Translations, LettersAreThoseOfThePlayersLanguage)
{
    struct Case
    {
        const char *language, *text, *shown;
    };
    // Polish gets the English text, and numbers are carried over: "任务12" becomes "Mission 12". A
    // text without a translation stays as it is, and "Msg 2" is replaced even in Chinese.
    for (const Case& c : {Case{"English", "奖励时间： +2.5 秒钟", "Extra time: +2.5 s"},
                          {"Polish", "任务12", "Mission 12"},
                          {"Chinese", "任务12", "任务12"},
                          {"English", "没有", "没有"},
                          {"English", "Msg 2", "Message 2"},
                          {"Chinese", "Msg 2", "Message 2"},
                          {"English", "Level 3", "Level 3"}})
    {
        TestWorld world;
        TestContent::Use({});
        Machine().language = c.language;
        const auto width = [&](const char* text) {
            const Handle<TextSprite> sprite = world.New<TextSprite>("text");
            sprite->SetFont(Resources().Load<Font>("fonts/Lato-Black"));
            sprite->SetText(text);
            // The sprite keeps the text it was given; only what it draws is translated.
            EXPECT_EQ(sprite->Text(), text);
            return sprite->LocalRect().width;
        };
        EXPECT_EQ(Translations::Current().Shown(c.text), c.shown);
        // Equal widths show that the sprite measures the translated letters and not those it was
        // given.
        EXPECT_EQ(width(c.text), width(c.shown));
    }
}
}
