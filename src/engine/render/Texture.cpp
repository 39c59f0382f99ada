/*
 * Turns PNG, JPEG and a zstd-packed format of its own into pixels, as late as possible.
 * DecodeLater() checks the header and keeps a source that can deliver the bytes again; OwnBytes()
 * makes the pixels on first use. It prefers what is in `bytes`, then the result of UnpackAside(),
 * then the source, and else makes them white. A change drops the source, since the file no longer
 * matches, and Apply() then raises the version and widens the range of changed rows. Release()
 * closes that cycle: it notes the version as shown and frees pixels that the source can bring
 * back.
 */
#include "Texture.h"

#include "engine/data/Aside.h"
#include "engine/data/Log.h"
#include "engine/data/ResourceStore.h"
#include "engine/math/Approach.h"

#include <cstring>
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#include <zstd.h>

namespace engine
{
namespace
{
constexpr int bigPicture = 1'500'000; ///< pixels; unpacking more than that would be seen as a hitch
constexpr int largestSide = 8192;     ///< pixels; a damaged header can claim any size

/// Header of the format that EncodeQuick() writes.
struct QuickHeader
{
    char mark[8] = {'P', 'I', 'X', 'E', 'L', 'S', '0', '1'};
    std::int32_t width, height;
};

const ResourceLoader<Texture> loader({".pixels", ".png", ".jpg", ".jpeg"}, [](const ResourceFile& file) {
    std::shared_ptr<Texture> texture = Texture::DecodeLater(file.readAgain);
    if (!texture)
        return texture;
    // Without a slash rfind() gives npos, and npos + 1 is 0, so the whole path becomes the name.
    texture->name = file.path.substr(file.path.rfind('/') + 1);
    // SizeOf() limits both sides to 8192, so the product is at most 67,108,864 and fits an int. A
    // picture of 1225 x 1225 pixels is just above the limit.
    if (file.ending != ".pixels" && texture->Width() * texture->Height() > bigPicture)
        texture->UnpackAside();
    return texture;
});

const stbi_uc* Data(std::span<const std::byte> file) { return reinterpret_cast<const stbi_uc*>(file.data()); }

/// Checks the length of each chunk, since stb_image allocates whatever the file claims.
bool PngPartsFit(std::string_view file)
{
    // Starts behind the signature of 8 bytes. A chunk has 12 bytes besides its data: length, type
    // and checksum. One with 13 bytes of data at 8 therefore leads to the next at 33.
    for (std::size_t at = 8; at + 12 <= file.size() && file.substr(at + 4, 4) != "IEND";)
    {
        std::size_t length = 0;
        // The length is stored with its highest byte first: 0, 0, 1, 2 gives 258.
        for (const unsigned char byte : file.substr(at, 4))
            length = length << 8 | byte;
        // The loop's condition ensures at + 12 <= size, so this subtraction can't wrap around.
        if (length > file.size() - at - 12)
            return false;
        at += 12 + length;
    }
    return true;
}

/// stb_image also reads other formats, some of them not safely.
bool IsPngOrJpeg(std::span<const std::byte> file)
{
    const std::string_view text(reinterpret_cast<const char*>(file.data()), file.size());
    return (text.starts_with("\x89PNG\r\n\x1a\n") && PngPartsFit(text)) || text.starts_with("\xff\xd8\xff");
}

std::optional<QuickHeader> QuickHeaderOf(std::span<const std::byte> file)
{
    QuickHeader header;
    // The size has to be tested first, or memcmp could read past the end of a short file.
    if (file.size() < sizeof header || std::memcmp(file.data(), header.mark, sizeof header.mark) != 0)
        return std::nullopt;
    // Copied instead of cast, since the bytes needn't be aligned for a QuickHeader. The two
    // numbers are in the machine's own byte order, as EncodeQuick() writes them.
    std::memcpy(&header, file.data(), sizeof header);
    return header;
}

/// Width and height; none when the bytes are no picture of a sane size.
std::optional<std::pair<int, int>> SizeOf(std::span<const std::byte> file)
{
    int width = 0, height = 0, channels = 0;
    if (const auto quick = QuickHeaderOf(file))
        std::tie(width, height) = std::pair(quick->width, quick->height);
    else if (!IsPngOrJpeg(file) || !stbi_info_from_memory(Data(file), int(file.size()), &width, &height, &channels))
        return std::nullopt;
    return std::min(width, height) > 0 && std::max(width, height) <= largestSide ? std::optional(std::pair(width, height)) : std::nullopt;
}

/// Empty when the bytes are no picture.
Texture::Pixels Unpack(std::span<const std::byte> file)
{
    if (const auto quick = QuickHeaderOf(file))
    {
        Texture::Pixels pixels(std::size_t(quick->width) * std::size_t(quick->height) * 4);
        const auto packed = file.subspan(sizeof *quick);
        // On failure zstd returns an error code, which is a huge number and so differs from the
        // size too. One comparison thus covers both damaged data and a picture that is too short.
        if (ZSTD_decompress(pixels.data(), pixels.size(), packed.data(), packed.size()) != pixels.size())
            pixels.clear();
        return pixels;
    }
    int width = 0, height = 0, channels = 0;
    // Files have the top row first, a Texture the lowest. The setting belongs to the calling
    // thread, so it is made here on whichever thread unpacks. The quick format needs none, as its
    // rows are stored in our order.
    stbi_set_flip_vertically_on_load_thread(true);
    const std::unique_ptr<stbi_uc, void (*)(void*)> pixels(
        stbi_load_from_memory(Data(file), int(file.size()), &width, &height, &channels, 4), stbi_image_free);
    return pixels ? Texture::Pixels(pixels.get(), pixels.get() + std::size_t(width) * height * 4) : Texture::Pixels();
}

// Rounds to the nearest step: 0.5 * 255 = 127.5 becomes 128.
std::uint8_t Byte(float value) { return std::uint8_t(std::lround(Clamp01(value) * 255)); }
}

std::shared_ptr<Texture> Texture::DecodeLater(Source file)
{
    const auto size = SizeOf(file().bytes);
    if (!size)
        return nullptr;
    const auto texture = std::make_shared<Texture>(size->first, size->second);
    texture->file = std::move(file);
    return texture;
}

void Texture::UnpackAside()
{
    // Starts only if there is a source, no pixels yet, and no earlier result still waiting. The
    // task gets its own copy of the source and doesn't touch the texture, which may change or go
    // away meanwhile.
    if (file && bytes.empty() && shown == 0 && !unpacked.valid())
        unpacked = Aside([file = file] { return Unpack(file().bytes); });
}

std::shared_ptr<Texture> Texture::Decode(std::span<const std::byte> file)
{
    // The caller's bytes may be gone when the source is called again after Release(), so the
    // source shares ownership of a copy.
    const auto copy = std::make_shared<const std::vector<std::byte>>(file.begin(), file.end());
    const std::shared_ptr<Texture> texture = DecodeLater([copy] { return ContentBytes{*copy, copy}; });
    if (texture)
        texture->bytes = Unpack(file);
    // A damaged picture gives null here, whereas OwnBytes() would log an error and turn it white.
    return texture && texture->bytes.size() == texture->Size() ? texture : nullptr;
}

std::function<Texture::Pixels()> Texture::LaterBytes() const
{
    // While there is a source the pixels are unchanged, so the other thread can decode them
    // itself. Otherwise the function carries a copy, which later changes don't affect.
    if (file)
        return [file = file] { return Unpack(file().bytes); };
    return [pixels = OwnBytes()] { return pixels; };
}

// Fills mutable members although it is const, so even two readers on different threads must not
// call it at the same time.
Texture::Pixels& Texture::OwnBytes() const
{
    if (!bytes.empty())
        return bytes;
    // get() waits for the other thread if necessary and leaves the future invalid, so the result
    // is taken once.
    if (unpacked.valid())
        bytes = unpacked.get();
    else if (file)
        bytes = Unpack(file().bytes);
    else
        bytes.assign(Size(), 255);
    if (bytes.size() != Size())
    {
        Log().Error("The picture \"" + name + "\" is damaged.");
        bytes.assign(Size(), 255);
    }
    return bytes;
}

Texture::Pixels& Texture::ChangedBytes()
{
    // The pixels have to be fetched before the source is dropped, or a picture not yet decoded
    // would turn white. Without a source Release() keeps them, as nothing could restore the
    // change.
    Pixels& all = OwnBytes();
    file = nullptr;
    return all;
}

void Texture::Apply(const Rows& changed)
{
    ++version;
    // An empty range must not take part in the union, or its 0 would pull the beginning down. Rows
    // 2 to 5 and then 10 to 12 give 2 to 12.
    const bool isFirst = fresh.begin == fresh.end;
    fresh = isFirst ? changed : Rows{std::min(fresh.begin, changed.begin), std::max(fresh.end, changed.end)};
}

// `fresh` only counts from the version last released. Whoever has another one, or none, needs all
// rows.
Texture::Rows Texture::ChangedSince(std::uint32_t before) const { return before == shown && shown != 0 ? fresh : Rows{0, height}; }

void Texture::Release()
{
    shown = version;
    fresh = {0, 0};
    if (file && !unpacked.valid())
        bytes = Pixels(); // {} would keep the memory
}

std::vector<std::byte> Texture::EncodeQuick() const
{
    constexpr int effort = 12;
    const Pixels& pixels = OwnBytes();
    const QuickHeader header{.width = width, .height = height};
    std::vector<std::byte> file(sizeof header + ZSTD_compressBound(pixels.size()));
    std::memcpy(file.data(), &header, sizeof header);
    // The buffer was made for zstd's worst case; now it is cut to the header and what was really
    // written.
    file.resize(sizeof header + ZSTD_compress(&file[sizeof header], file.size() - sizeof header, pixels.data(), pixels.size(), effort));
    return file;
}

std::vector<std::byte> Texture::EncodePng() const
{
    std::vector<std::byte> file;
    const auto append = [](void* target, void* data, int size) {
        auto* first = static_cast<const std::byte*>(data);
        static_cast<std::vector<std::byte>*>(target)->insert(static_cast<std::vector<std::byte>*>(target)->end(), first, first + size);
    };
    // The last row comes first in the file: start there and walk back.
    const int row = width * 4;
    // With a width of 2 and a height of 3 a row has 8 bytes: the rows are read from 16, 8 and 0.
    stbi_write_png_to_func(append, &file, width, height, 4, OwnBytes().data() + std::size_t(row) * (height - 1), -row);
    return file;
}

void Texture::SetBytes(std::vector<std::uint8_t> value)
{
    if (value.size() != Size())
        return;
    // A result still under way belongs to the old picture, as does the source.
    unpacked = {};
    file = nullptr;
    bytes = std::move(value);
    Apply();
}

std::optional<Color> Texture::Pixel(int x, int y) const
{
    if (x < 0 || y < 0 || x >= width || y >= height)
        return {};
    const std::uint8_t* p = &OwnBytes()[(std::size_t(y) * width + x) * 4];
    return Color{float(p[0]) / 255, float(p[1]) / 255, float(p[2]) / 255, float(p[3]) / 255};
}

void Texture::SetPixel(int x, int y, const Color& color)
{
    if (x < 0 || y < 0 || x >= width || y >= height)
        return;
    // The version stays the same until Apply(), so many pixels can be set for one upload.
    std::uint8_t* p = &ChangedBytes()[(std::size_t(y) * width + x) * 4];
    p[0] = Byte(color.r);
    p[1] = Byte(color.g);
    p[2] = Byte(color.b);
    p[3] = Byte(color.a);
}

void Texture::Fill(const Color& color)
{
    const std::uint8_t pixel[] = {Byte(color.r), Byte(color.g), Byte(color.b), Byte(color.a)};
    Pixels& all = ChangedBytes();
    for (std::size_t i = 0; i < all.size(); i += 4)
        std::memcpy(&all[i], pixel, 4);
}
}
