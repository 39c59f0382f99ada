#pragma once

#include "engine/math/Color.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
/// A picture in memory, four bytes a pixel (red, green, blue, opacity), the lowest row first.
class Texture
{
public:
    enum class Wrap
    {
        Repeat,
        Clamp,
    };

    std::string name;
    Wrap wrap = Wrap::Repeat;
    bool smooth = true; ///< blends between pixels

    /// Opaque white.
    Texture(int width, int height);

    /// PNG, JPEG and a few others. None when the bytes are no picture.
    static std::shared_ptr<Texture> Decode(std::span<const std::byte> file);
    std::vector<std::byte> EncodePng() const;

    int Width() const { return width; }
    int Height() const { return height; }
    const std::vector<std::uint8_t>& Bytes() const { return bytes; }
    /// Has to be as long as before. Shows at once.
    void SetBytes(std::vector<std::uint8_t> value);

    /// None outside the picture.
    std::optional<Color> Pixel(int x, int y) const;
    /// Shows after Apply(). Outside the picture nothing happens.
    void SetPixel(int x, int y, const Color& color);
    void Fill(const Color& color);
    void Apply() { ++version; }

    /// Grows whenever there is something new to show.
    std::uint32_t Version() const { return version; }

private:
    int width;
    int height;
    std::vector<std::uint8_t> bytes;
    std::uint32_t version = 1;
};
}
