#pragma once

#include <cstddef>
#include <string>
#include <vector>

namespace engine
{
/// What a web page's form would send: URL-encoded, or in several parts once a file is among the fields.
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
