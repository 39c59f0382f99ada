#pragma once

#include <cstddef>
#include <string>
#include <vector>

namespace engine
{
/// A form as a web page sends it: URL-encoded, or multipart if it contains files.
struct HttpForm
{
    struct Field
    {
        std::string name;
        std::string text;
    };
    struct File
    {
        std::string name;
        std::vector<std::byte> bytes;
        std::string fileName;
        std::string contentType;
    };

    std::vector<Field> fields;
    std::vector<File> files;
};
}
