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
    bool shrinks = false; ///< has smaller copies, for where it is seen from afar

    using Pixels = std::vector<std::uint8_t>;

    /// Opaque white. Takes memory once somebody asks for pixels: what a camera draws into never does.
    Texture(int width, int height) : width(width), height(height) {}

    /// PNG, JPEG and what EncodeQuick() makes. None when the bytes are no such picture.
    static std::shared_ptr<Texture> Decode(std::span<const std::byte> file);
    using Source = std::function<ContentBytes()>;
    /// Knows its size at once, and is unpacked when somebody first asks for pixels.
    static std::shared_ptr<Texture> DecodeLater(Source file);
    /// Begins now, beside the game, so that who asks hardly waits. Does nothing once it has been shown.
    void UnpackAside();
    std::vector<std::byte> EncodePng() const;
    /// As small as a PNG, and read ten times as fast.
    std::vector<std::byte> EncodeQuick() const;

    int Width() const { return width; }
    int Height() const { return height; }
    const Pixels& Bytes() const { return OwnBytes(); }
    /// The same, as they are now, for who works beside the game: there they are unpacked, too.
    std::function<Pixels()> LaterBytes() const;
    /// Has to be as long as before. Shows at once.
    void SetBytes(Pixels value);

    /// None outside the picture.
    std::optional<Color> Pixel(int x, int y) const;
    /// Shows after Apply(). Outside the picture nothing happens.
    void SetPixel(int x, int y, const Color& color);
    void Fill(const Color& color);
    void Apply() { Apply({0, height}); }
    /// Where little has changed, little is copied.
    struct Rows
    {
        int begin, end;
    };
    void Apply(const Rows& changed);
    /// What differs from how it was at a version.
    Rows ChangedSince(std::uint32_t before) const;
    /// Frees the memory of a picture that is as its file has it; who asks for pixels later waits while they are read again.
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
    mutable std::future<Pixels> unpacked; ///< taken over by the first who needs them
    Source file;                          ///< until the picture is changed
    std::uint32_t version = 1;
    std::uint32_t shown = 0; ///< the last version that a graphics card had; 0: none
    Rows fresh{0, 0};        ///< changed since
};
}
