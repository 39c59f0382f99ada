/*
 * Gives a test a folder under a fresh name and removes it with all its contents at the end.
 */
#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

namespace engine
{
/// An empty temporary folder, deleted together with this object.
class TestFolder
{
public:
    TestFolder()
    {
        path = (std::filesystem::temp_directory_path() / "test-XXXXXX").string();
        path = mkdtemp(path.data());
    }
    ~TestFolder() { std::filesystem::remove_all(path); }
    // A copy would delete the folder while the other object still uses it.
    TestFolder(const TestFolder&) = delete;
    TestFolder& operator=(const TestFolder&) = delete;

    std::string operator/(const std::string& name) const { return path + "/" + name; }

    std::string path;
};
}
