/*
 * Checks that resources are found by path and type, alike in a folder and in a pack. SetUp()
 * writes a few files and, for the second run of each parameterised test, packs them and opens the
 * pack in place of the folder. The store gets either one as Content, so the tests themselves don't
 * know the difference. A last test cuts a pack short and expects it to be refused.
 */
#include "engine/data/ResourceStore.h"

#include "engine/TestServices.h"
#include "engine/data/File.h"
#include "engine/data/Pack.h"

#include <gtest/gtest.h>

namespace engine
{
namespace
{
struct Number
{
    int value;
};
// Creating the loader is what makes the store able to load Number from files with this ending.
// Returning null tells it that the file is damaged.
const ResourceLoader<Number> loader({".number"}, [](const ResourceFile& file) {
    return file.bytes.empty() ? nullptr : std::make_shared<Number>(int(file.bytes[0]) - '0');
});

/// Every test runs on the folder and on the pack made from it.
class ResourceStoreTest : public testing::TestWithParam<bool>
{
protected:
    // Not a constructor, because the ASSERT macros return from the function and so can't be used
    // in one.
    void SetUp() override
    {
        CreateFolder(folder / "levels/city");
        for (const auto& [name, text] : {std::pair{"levels/a.xml", "<a/>"},
                                         {"levels/a.number", "7"},
                                         {"levels/A 1.5.txt", "\xef\xbb\xbftext"},
                                         {"levels/city/b.txt", "b"},
                                         {"levels2.txt", ""},
                                         {"levels/broken.number", ""}})
            WriteFile(folder / name, text);
        std::shared_ptr<const Content> content = std::make_shared<ContentFolder>(folder.path);
        if (GetParam())
        {
            PackWriter writer;
            for (const std::string& file : content->Files())
                writer.Add(file, content->Read(file).bytes);
            ASSERT_TRUE(writer.Write(folder / "pack"));
            content = PackReader::Open(folder / "pack");
            ASSERT_TRUE(content);
        }
        resources = std::make_unique<ResourceStore>(content);
    }

    // Must come before the reference to its folder.
    TestServices services;
    const TestFolder& folder = services.folder;
    std::unique_ptr<ResourceStore> resources;
};
INSTANTIATE_TEST_SUITE_P(FolderAndPack, ResourceStoreTest, testing::Bool());
}

TEST_P(ResourceStoreTest, LoadsByPathAndKind)
{
    const std::shared_ptr<const Number> number = resources->Load<Number>("levels/a");
    ASSERT_TRUE(number);
    EXPECT_EQ(number->value, 7);
    EXPECT_EQ(resources->Load<Number>("levels/a"), number) << "shared while in use";
    // The same path gives another file here: the type decides which endings are looked for, .xml
    // instead of .number.
    EXPECT_EQ(*resources->Load<std::string>("levels/a"), "<a/>");
    // The file starts with a UTF-8 byte order mark, which is not part of the text. The ".5"
    // belongs to the name and must not be taken for an ending.
    EXPECT_EQ(*resources->Load<std::string>("levels/A 1.5"), "text");
    EXPECT_EQ(resources->Load<std::vector<std::byte>>("levels/a")->size(), 4u);
    EXPECT_FALSE(resources->Load<Number>("levels/A 1.5"));
    EXPECT_FALSE(resources->Load<std::string>("levels/none"));
    EXPECT_FALSE(resources->Load<float>("levels/a"));
    // A missing file or a type without a loader is no error worth a log line; only a damaged file
    // is.
    EXPECT_TRUE(services.log->lines.empty());
    EXPECT_FALSE(resources->Load<Number>("levels/broken"));
    EXPECT_TRUE(services.log->Has("error: The file \"levels/broken.number\" is damaged."));
}

TEST_P(ResourceStoreTest, ListsAFolder)
{
    // Names come without endings, and "a" only once although two files have it. Neither the file
    // in the subfolder nor levels2.txt, which merely starts alike, belongs to the folder.
    const std::vector<std::string> names = {"A 1.5", "a", "broken"};
    EXPECT_EQ(resources->Names("levels"), names);
    EXPECT_EQ(resources->Names("levels/"), names);
    EXPECT_TRUE(resources->Names("none").empty());
}

TEST(PackReader, RefusesDamagedPacks)
{
    const TestFolder folder;
    PackWriter writer;
    writer.Add("a.txt", std::as_bytes(std::span("text")));
    writer.Write(folder / "pack");
    const std::string whole = *ReadText(folder / "pack");
    // The whole pack must open, or the refusals below would prove nothing.
    ASSERT_TRUE(PackReader::Open(folder / "pack"));
    // Tries every fifth length from the empty file on, always short of the whole.
    for (std::size_t size = 0; size < whole.size(); size += 5)
    {
        WriteFile(folder / "pack", whole.substr(0, size));
        EXPECT_FALSE(PackReader::Open(folder / "pack")) << size;
    }
}
}
