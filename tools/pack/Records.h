#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A record that people wrote as "name.binary.json" or "name.xml.json": { "record": class, "value": members }.
struct PackedRecord
{
    std::string file; ///< "name.bytes" or "name.xml"
    std::vector<std::byte> bytes;
};

bool IsRecord(std::string_view file);
/// In the form that the game reads. None, with lines on standard error, after a mistake.
std::optional<PackedRecord> PackRecord(const std::string& file, std::string_view text);
