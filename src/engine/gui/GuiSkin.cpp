/*
 * Builds the default skin. Its backgrounds are textures of a single pixel, the one that PaintGui
 * reads as the colour.
 */
#include "GuiSkin.h"

#include "engine/render/Texture.h"

namespace engine
{
std::shared_ptr<GuiSkin> GuiSkin::Default()
{
    const auto plain = [](unsigned rgb, float alpha) {
        auto texture = std::make_shared<Texture>(1, 1);
        texture->Fill(Color::Hex(rgb, alpha));
        return texture;
    };
    auto skin = std::make_shared<GuiSkin>();
    skin->box = {.background = plain(0x0D1B29, 0.85f), .alignment = Anchor::UpperCenter};
    // Has no background, so PaintGui draws just the text.
    skin->label = {.alignment = Anchor::UpperLeft, .wordWrap = true};
    skin->button = {.background = plain(0x2B4A66, 1), .onBackground = plain(0x1D3449, 1)};
    skin->textField = {.background = plain(0x14273A, 1), .alignment = Anchor::MiddleLeft};
    return skin;
}
}
