#pragma once

#include <functional>
#include <string_view>
#include <type_traits>

namespace engine
{
/// Hash of everything that a picture depends on: while it stays the same, the picture needn't be drawn again.
class Fingerprint
{
public:
    template <class T>
        requires std::is_trivially_copyable_v<T>
    void Add(const T& value)
    {
        const std::string_view bytes(reinterpret_cast<const char*>(&value), sizeof value);
        sum = (sum ^ std::hash<std::string_view>()(bytes)) * 0x9E3779B97F4A7C15;
    }
    bool operator==(const Fingerprint&) const = default;

private:
    std::size_t sum = 0;
};
}
