/*
 * Checks that a texture's pixels survive being written as PNG and read back, that unusable files
 * are refused, that pixels handed out for later stay as they were, and that a texture can tell
 * which rows have changed since a given version.
 */
#include "engine/render/Texture.h"

#include "engine/TestServices.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(Texture, ComesBackFromItsPng)
{
    TestServices services;
    Texture texture(3, 2);
    texture.SetPixel(0, 0, {1, 0, 0, 0.2f}); // lower left
    texture.SetPixel(2, 1, {0, 1, 0, 1});
    texture.SetPixel(3, 0, {0, 0, 0, 1}); // outside: nothing happens
    const std::vector<std::byte> file = texture.EncodePng();
    const std::shared_ptr<Texture> read = Texture::Decode(file);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->Width(), 3);
    EXPECT_EQ(read->Bytes(), texture.Bytes());
    // The first 20 bytes of a PNG end in the middle of its header, right after the width.
    EXPECT_FALSE(Texture::Decode(std::span(file).first(20)));
    EXPECT_FALSE(Texture::Decode({}));
    std::vector<std::byte> damaged = file;
    damaged[50] ^= std::byte(0xff);
    EXPECT_EQ(Texture::DecodeLater([&] { return ContentBytes{damaged, nullptr}; })->Pixel(0, 0), Color(1, 1, 1)); // damaged: stays white
}

TEST(Texture, HandsOnItsPixelsAsTheyWere)
{
    Texture painted(2, 1);
    painted.SetPixel(0, 0, {1, 0, 0, 1});
    const std::shared_ptr<Texture> read = Texture::Decode(painted.EncodePng());
    for (Texture* picture : {&painted, read.get()})
    {
        const std::function<Texture::Pixels()> later = picture->LaterBytes();
        const Texture::Pixels before = picture->Bytes();
        picture->SetPixel(1, 0, {0, 1, 0, 1});
        // Called only after the change, it must still give the pixels of the moment when it was
        // made.
        EXPECT_EQ(later(), before);
    }
}

TEST(Texture, CopiesOnlyWhatHasChanged)
{
    Texture texture(4, 8);
    const auto changed = [&](std::uint32_t before) {
        const Texture::Rows rows = texture.ChangedSince(before);
        return std::pair(rows.begin, rows.end);
    };
    texture.Apply({2, 3});
    EXPECT_EQ(changed(0), std::pair(0, 8)); // nothing has been copied yet
    const std::uint32_t shown = texture.Version();
    texture.Release();
    texture.Apply({5, 6});
    texture.Apply({2, 3});
    // Both changes are joined into one range, so rows 3 and 4 are copied too. The end is
    // exclusive.
    EXPECT_EQ(changed(shown), std::pair(2, 6));
    EXPECT_EQ(changed(shown - 1), std::pair(0, 8));
    texture.Apply();
    EXPECT_EQ(changed(shown), std::pair(0, 8));
}

TEST(Texture, TakesOnlySafeKindsOfASaneSize)
{
    using namespace std::string_view_literals;
    const std::string_view other = "P6 1 1 255\nabc"sv;
    EXPECT_FALSE(Texture::Decode(std::as_bytes(std::span(other))));
    std::vector<std::byte> huge = Texture(1, 1).EncodePng();
    // PNG stores width and height as four bytes each, highest first, from byte 16 on. 0x40 in the
    // third byte adds 64 × 256 = 16384 to the 1.
    huge[18] = huge[22] = std::byte(0x40); // 16385 x 16385
    EXPECT_FALSE(Texture::Decode(huge));
}
}
