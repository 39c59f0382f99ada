/*
 * Checks the size, look and hits of sprites, frames, texts and hit boxes. Hardly any test runs a
 * frame: whoever asks for a rectangle, bounds, a mesh or a hit must get an answer that includes
 * all changes made so far. Pictures come from a small atlas made here or from the content's own,
 * and fonts are read from the content folder.
 */
#include "engine/sprite/Sprite.h"
#include "engine/TestWorld.h"
#include "engine/data/ResourceStore.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/sprite/Atlas.h"
#include "engine/sprite/Font.h"
#include "engine/sprite/Frame.h"
#include "engine/sprite/HitBox.h"
#include "engine/sprite/TextSprite.h"

#include <gtest/gtest.h>

#include <fstream>

namespace engine
{
namespace
{
std::shared_ptr<Atlas> TwoPictures()
{
    return std::make_shared<Atlas>(std::make_shared<Texture>(64, 64),
                                   std::vector<Picture>{{"small", 0, 0, 24, 12}, {"frame", 32, 0, 24, 24, {6, 6, 6, 6}}});
}

std::shared_ptr<Font> TestFont(const char* file)
{
    std::ifstream stream(std::string(CONTENT_FOLDER "/fonts/") + file, std::ios::binary);
    // Read as char first and then copied, because a stream does not deliver std::byte.
    const std::vector<char> bytes((std::istreambuf_iterator<char>(stream)), {});
    std::vector<std::byte> data(bytes.size());
    std::memcpy(data.data(), bytes.data(), bytes.size());
    return Font::Load(std::move(data));
}
}

TEST(Sprite, BoundsFollowEveryChangeAtOnce)
{
    TestWorld world;
    const Handle<Sprite> sprite = world.New<Sprite>("sprite");
    // Named before there is an atlas to find it in; the order of the two calls must not matter.
    sprite->SetPictureName("small");
    sprite->SetAtlas(TwoPictures());
    // Twelve pixels make one unit, so 24 × 12 pixels become 2 × 1.
    EXPECT_EQ(sprite->WorldBounds().Size(), (Vector3{2, 1, 0}));
    sprite->SetScale({2, 2});
    sprite->SetAnchor(Anchor::LowerLeft);
    sprite->Object().SetPosition({10, 0, 0});
    EXPECT_EQ(sprite->WorldBounds().Min(), (Vector3{10, 0, 0}));
    // Doubled to 4 × 2 and growing from its lower left corner at x = 10, the sprite ends at 14.
    EXPECT_EQ(sprite->WorldBounds().Max(), (Vector3{14, 2, 0}));
}

TEST(Sprite, LargePictureIsInMemoryWhileItIsShown)
{
    TestWorld world;
    const auto atlas = Resources().Load<Atlas>("atlases/ui");
    const Handle<Sprite> sprite = world.New<Sprite>("sprite");
    sprite->SetAtlas(atlas);
    sprite->SetPictureName("wheel");
    EXPECT_GT(sprite->LocalRect().width, 40);
    // A weak pointer, since the test itself must not keep the texture in memory.
    const std::weak_ptr<Texture> texture = sprite->SharedMaterial()->Texture();
    ASSERT_FALSE(texture.expired());
    EXPECT_NE(texture.lock(), atlas->SharedTexture());
    sprite->SetPictureName("coin");
    // Called for its effect: the sprite takes up the new picture when it is asked for its size,
    // and lets go of the old texture.
    sprite->LocalRect();
    EXPECT_TRUE(texture.expired());
}

TEST(Frame, CountsTenthsAndKeepsItsBorders)
{
    TestWorld world;
    const Handle<Frame> frame = world.New<Frame>("frame");
    frame->SetAtlas(TwoPictures());
    frame->SetPictureName("frame");
    frame->SetWidth(100);
    frame->SetHeight(40);
    // Width and height are given in tenths of a unit.
    EXPECT_EQ(frame->WorldBounds().Size(), (Vector3{10, 4, 0}));
    const std::vector<Vector3>& vertices = frame->DrawnMesh()->Vertices();
    // Nine parts with four corners each: the corners, the edges and the middle are stretched
    // separately.
    ASSERT_EQ(vertices.size(), 36u);
    // The border of 6 pixels stays 6 / 12 = 0.5 units wide, however large the frame is.
    EXPECT_NEAR(vertices[2].x - vertices[0].x, 0.5f, 1e-5f);
}

TEST(TextSprite, MeasuresItsLetters)
{
    TestWorld world;
    const Handle<TextSprite> text = world.New<TextSprite>("text");
    text->SetFont(TestFont("Lato-Bold.ttf"));
    ASSERT_TRUE(text->Font());
    text->SetSize(10);
    text->SetText("1:07");
    // The digits 1 and 7 take the same width, so a running clock does not shift.
    EXPECT_EQ(text->LetterWidth(0), text->LetterWidth(3));
    const float one = text->LocalRect().height;
    text->SetText("1:07\nŻółć");
    EXPECT_GT(text->LocalRect().height, one + 8);
    // Letter 4 is the line break, which takes no room.
    EXPECT_EQ(text->LetterWidth(4), 0);
    text->SetMultiLine(false);
    EXPECT_LT(text->LocalRect().height, one + 8);
    const float wide = text->LocalRect().width;
    text->Font()->fallback = TestFont("fallback.otf");
    text->SetText("停车");
    // These letters come from the fallback font and are about as wide as the text size.
    EXPECT_NEAR(text->LetterWidth(0), 10, 0.5f);
    EXPECT_LT(text->LocalRect().width, wide);
}

TEST(TextSprite, IsSharpAgainWhenTheWindowHasGrown)
{
    TestWorld world;
    Screen::Current() = {300, 200};
    const Handle<TextSprite> text = world.New<TextSprite>("text");
    text->SetFont(TestFont("Lato-Bold.ttf"));
    text->SetText("1");
    // Corners 0 and 2 of a letter lie opposite each other. Their distance in the font's texture
    // shows how finely the letter was drawn, not how large it appears.
    const auto lettersWidth = [&] { return std::abs(text->DrawnMesh()->Uv()[2].x - text->DrawnMesh()->Uv()[0].x); };
    const float before = lettersWidth();
    Screen::Current() = {};
    EXPECT_GT(lettersWidth(), 2 * before);
}

TEST(TextSprite, HasOneColorUnlessAnotherIsSetBelow)
{
    TestWorld world;
    TextSprite& text = *world.New<TextSprite>();
    const Color red{1, 0, 0, 1}, blue{0, 0, 1, 1};
    text.SetColor(red);
    EXPECT_EQ(text.BottomColor(), red);
    text.SetBottomColor(blue);
    // Setting the main colour again must not overwrite a lower colour that was chosen on its own.
    text.SetColor({});
    EXPECT_EQ(text.BottomColor(), blue);
}

TEST(TextSprite, DrawsItsLettersOverAllOutlinesWhereTheyStandOnTwoPages)
{
    TestWorld world;
    const Handle<TextSprite> text = world.New<TextSprite>("text");
    text->SetFont(TestFont("Lato-Black.ttf"));
    text->SetOutline(true);
    text->SetOutlineColor({0, 0, 0, 1});
    text->SetText("A17");
    bool stoodOnTwo = false;
    // Where the letters land on the font's pages depends on the size, so sizes are tried until the
    // text is spread over two.
    for (float size = 20; size < 60 && !stoodOnTwo; size += 0.2f)
    {
        text->SetSize(size);
        const Mesh& mesh = *text->DrawnMesh();
        ASSERT_LE(mesh.SubmeshCount(), text->SharedMaterials().size());
        bool hasLetters = false;
        int parts = 0;
        for (int i = 0; i < int(mesh.SubmeshCount()); ++i)
            for (const std::uint32_t corner : mesh.Triangles(i))
            {
                // The outline is black, so a corner with any red belongs to a letter.
                const bool isLetter = mesh.PackedColors()[corner][0] > 0;
                // Parts are drawn in order: after the first letter no outline may follow, or it
                // would cover a letter from another page.
                ASSERT_TRUE(isLetter || !hasLetters) << "an outline over a letter at size " << size;
                hasLetters = hasLetters || isLetter;
            }
        for (int i = 0; i < int(mesh.SubmeshCount()); ++i)
            parts += !mesh.Triangles(i).empty();
        // On a single page, outlines and letters need two parts at most; a third shows that a
        // second page is in use.
        stoodOnTwo = parts > 2;
    }
    // Without this, the test would pass even if the case it is about never came up.
    EXPECT_TRUE(stoodOnTwo);
}

TEST(HitBox, IsHitWhereItStandsNow)
{
    TestWorld world;
    const Handle<HitBox> back = world.New<HitBox>("back");
    back->size = {10, 10, 0};
    back->Object().SetPosition({0, 0, 5});
    const Handle<HitBox> front = world.New<HitBox>("front");
    front->Object().SetLayer(3);
    front->Object().SetLocalScale({4, 4, 0});
    const Ray ray{{1.5f, 0, -10}, {0, 0, 1}};
    EXPECT_EQ(HitBox::CastAll(ray, 100, ~0u).size(), 2u);
    EXPECT_EQ(HitBox::Cast(ray, 100, ~0u)->box, front);
    // The mask 1 contains only layer 0, and the front box is in layer 3.
    EXPECT_EQ(HitBox::Cast(ray, 100, 1)->box, back);
    // The box at z = 5 is 15 away from the ray's start at z = -10, beyond the reach of 12.
    EXPECT_FALSE(HitBox::Cast(ray, 12, 1));
    front->Object().SetPosition({4, 0, 0});
    // No frame has run since the front box moved aside, yet the ray already passes it.
    EXPECT_EQ(HitBox::Cast(ray, 100, ~0u)->box, back);
}
}
