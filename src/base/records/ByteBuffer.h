#pragma once

#include <cstddef>
#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <new>

namespace DataManagement
{
/// A buffer for very many small appends.
class ByteBuffer
{
public:
    const std::byte* Data() const { return data.get(); }
    std::size_t Size() const { return size; }

    /// Returns room for up to `count` bytes. Use() then takes the end of what was written.
    std::byte* Room(std::size_t count)
    {
        if (count > capacity - size)
            Grow(count);
        return data.get() + size;
    }
    void Use(const std::byte* end) { size = end - data.get(); }

    void Add(const void* from, std::size_t count)
    {
        std::memcpy(Room(count), from, count);
        size += count;
    }
    void AddByte(int value)
    {
        *Room(1) = std::byte(value);
        ++size;
    }
    void AddNumber(std::int32_t value) { Use(PutNumber(Room(5), value)); }

    /// Writes the number's size in bytes, then the number itself. Returns the end.
    static std::byte* PutNumber(std::byte* to, std::int32_t value)
    {
        if (value > 0 && value <= 255)
        {
            to[0] = std::byte(1);
            to[1] = std::byte(value);
            return to + 2;
        }
        const int length = value == 0 ? 0 : value >= INT16_MIN && value <= INT16_MAX ? 2 : 4;
        to[0] = std::byte(length);
        std::memcpy(to + 1, &value, sizeof value);
        return to + 1 + length;
    }

private:
    void Grow(std::size_t count)
    {
        capacity = capacity * 2 + count + 4096;
        void* const larger = std::realloc(data.get(), capacity); // moves big blocks without copying them
        if (!larger)
            throw std::bad_alloc();
        (void)data.release();
        data.reset(static_cast<std::byte*>(larger));
    }

    struct Free
    {
        void operator()(std::byte* block) const { std::free(block); }
    };
    std::unique_ptr<std::byte, Free> data;
    std::size_t size = 0;
    std::size_t capacity = 0;
};
}
