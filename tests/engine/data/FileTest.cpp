/*
 * Checks file access, the joining of paths and the user's folders on a real file system. The file
 * and folder tests work inside a TestFolder, while the path test only compares texts.
 */
#include "engine/data/File.h"

#include "engine/TestFolder.h"
#include "engine/data/FileStore.h"
#include "engine/data/Path.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(File, ReplacesWholeFiles)
{
    const TestFolder folder;
    const std::string file = folder / "a/b/text";
    std::string error;
    // Writing doesn't create missing folders; that is left to CreateFolder(), which makes all
    // levels at once.
    EXPECT_FALSE(WriteFile(file, "x", &error));
    EXPECT_NE(error.find("No such file"), std::string::npos) << error;
    ASSERT_TRUE(CreateFolder(ParentFolder(file)));
    EXPECT_TRUE(WriteFile(file, "a long first text"));
    EXPECT_TRUE(WriteFile(file, "żółw"));
    EXPECT_EQ(ReadText(file), "żółw");
    // Counted in bytes: three letters of two bytes each and one of a single byte. The longer first
    // text must leave no tail behind.
    EXPECT_EQ(FileSize(file), 7);
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder / "a/b"), {}), 1) << "nothing left over";

    EXPECT_FALSE(CreateFolder(file + "/c", &error));
    // Deleting a file that is already gone counts as success.
    EXPECT_TRUE(DeleteFile(file) && DeleteFile(file));
    EXPECT_EQ(ReadText(file), std::nullopt);
    EXPECT_EQ(ReadBytes(folder.path), std::nullopt);
    EXPECT_EQ(FileSize(file), 0);
}

TEST(Path, StaysInsideItsFolder)
{
    struct Case
    {
        const char* name;
        std::optional<std::string> path;
    };
    // ".." is resolved within the text, and a leading slash doesn't leave the folder. A name that
    // leads out of the folder or to the folder itself gives no path, while "..a" is an ordinary
    // name.
    for (const Case& c : {Case{"a/b.png", "/data/a/b.png"},
                          {"/a", "/data/a"},
                          {"a/../b", "/data/b"},
                          {"..a", "/data/..a"},
                          {"../a", {}},
                          {"a/../../b", {}},
                          {"..", {}},
                          {".", {}},
                          {"", {}},
                          {"a/..", {}}})
        EXPECT_EQ(PathInside("/data", c.name), c.path) << c.name;
    EXPECT_EQ(PathInside("/data", std::string_view("a\0b", 3)), std::nullopt);
    EXPECT_EQ(JoinPath("/data/", "a"), "/data/a");
}

TEST(FileStore, MakesTheUsersFolders)
{
    const TestFolder home;
    // Must be set before OfUser() looks for the folders, and is removed right after it.
    setenv("XDG_DATA_HOME", home.path.c_str(), 1);
    setenv("XDG_CACHE_HOME", (home / "cache").c_str(), 1);
    const FileStore store = FileStore::OfUser("game");
    unsetenv("XDG_DATA_HOME");
    unsetenv("XDG_CACHE_HOME");
    EXPECT_EQ(store.persistentData, home / "game");
    EXPECT_TRUE(FolderExists(home / "game") && FolderExists(home / "cache/game"));
}
}
