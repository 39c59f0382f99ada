#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A record written by hand as "name.binary.json" or "name.xml.json": { "record": class, "value": members }.
struct PackedRecord
{
    std::string file; ///< "name.bytes" or "name.xml"
    std::vector<std::byte> bytes;
};

bool IsRecord(std::string_view file);
/// Converts a record to the game's format. Empty after an error, which is printed to standard error.
std::optional<PackedRecord> PackRecord(const std::string& file, std::string_view text);
