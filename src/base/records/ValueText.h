#pragma once

#include <string>
#include <string_view>

namespace engine
{
struct ValueType;
}

namespace DataManagement
{
/// A simple value as it stands in the XML form.
std::string ValueToText(const engine::ValueType& type, const void* value);
/// False if the text isn't a value of this type.
bool ValueFromText(const engine::ValueType& type, std::string_view text, void* to);
}
