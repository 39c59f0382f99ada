#pragma once

#include "engine/data/Content.h"
#include "engine/math/Color.h"

#include <cstdint>
#include <functional>
#include <future>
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
    bool smooth = true;   ///< blends between pixels
    bool shrinks = false; ///< has mipmaps

    using Pixels = std::vector<std::uint8_t>;

    /// Opaque white. Allocates memory only when its pixels are asked for, which never happens to a camera's target.
    Texture(int width, int height) : width(width), height(height) {}

    /// Takes PNG, JPEG and what EncodeQuick() makes. Null when the bytes are no such picture.
    static std::shared_ptr<Texture> Decode(std::span<const std::byte> file);
    using Source = std::function<ContentBytes()>;
    /// Reads the size at once, but decodes the picture only when its pixels are first asked for.
    static std::shared_ptr<Texture> DecodeLater(Source file);
    /// Starts decoding on another thread, so that the first use hardly has to wait. Does nothing once the texture has been shown.
    void UnpackAside();
    std::vector<std::byte> EncodePng() const;
    /// As small as a PNG, and read ten times as fast.
    std::vector<std::byte> EncodeQuick() const;

    int Width() const { return width; }
    int Height() const { return height; }
    const Pixels& Bytes() const { return OwnBytes(); }
    /// The present pixels, for use on another thread, which then also decodes them.
    std::function<Pixels()> LaterBytes() const;
    /// The length has to stay the same. Needs no Apply().
    void SetBytes(Pixels value);

    /// None outside the picture.
    std::optional<Color> Pixel(int x, int y) const;
    /// Shows after Apply(). Outside the picture nothing happens.
    void SetPixel(int x, int y, const Color& color);
    void Fill(const Color& color);
    void Apply() { Apply({0, height}); }
    /// A range of rows, so that a small change copies little to the graphics card.
    struct Rows
    {
        int begin, end;
    };
    void Apply(const Rows& changed);
    /// The rows that have changed since a version.
    Rows ChangedSince(std::uint32_t before) const;
    /// Called once the graphics card has the pixels: frees their memory, if they can be read from the file again.
    void Release();

    /// Grows whenever there is something new to show.
    std::uint32_t Version() const { return version; }

private:
    Pixels& OwnBytes() const;
    Pixels& ChangedBytes();
    std::size_t Size() const { return std::size_t(width) * std::size_t(height) * 4; }

    int width;
    int height;
    mutable Pixels bytes;
    mutable std::future<Pixels> unpacked; ///< result of UnpackAside() until it is first used
    Source file;                          ///< where the pixels come from; null once they have been changed
    std::uint32_t version = 1;
    std::uint32_t shown = 0; ///< the last version that a graphics card had; 0: none
    Rows fresh{0, 0};        ///< rows changed since then
};
}
