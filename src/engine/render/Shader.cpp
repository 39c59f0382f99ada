#include "Shader.h"

#include <algorithm>

namespace engine
{
namespace
{
using Entries = std::vector<Properties::Entry>;

const std::shared_ptr<Texture> noTexture;
const Color white;

Entries Lit(SurfaceMode mode)
{
    return {{"_Color", white},
            {"_MainTex", noTexture},
            {"_Mode", float(mode)},
            {"_Cutoff", 0.5f},
            {"_Glossiness", 0.0f}, ///< 0 dull to 1 polished
            {"_Metallic", 0.0f},
            {"_EmissionColor", Color{0, 0, 0}},
            {"_Intensity", 1.0f}}; ///< of the emission
}

Entries Plain(Entries more = {})
{
    Entries all{{"_Color", white}, {"_MainTex", noTexture}};
    all.insert(all.end(), more.begin(), more.end());
    return all;
}

std::vector<Shader> MakeAll()
{
    using enum Shader::Blend;
    namespace Queue = RenderQueue;
    return {
        {"Standard", "lit", Queue::opaque, None, true, true, false, Lit(SurfaceMode::Opaque)},
        {"Standard (Specular setup)", "lit", Queue::opaque, None, true, true, false, Lit(SurfaceMode::Opaque)},
        {"Transparent/Diffuse", "lit", Queue::transparent, Alpha, false, true, false, Lit(SurfaceMode::Fade)},
        {"Vertex Color", "unlit", Queue::transparent, Alpha, false, true, true, Plain()},
        {"2D/Sprite", "sprite", Queue::transparent, Alpha, false, true, true,
         Plain({{"_AlphaTex", noTexture}, {"_HasAlphaChannel", 1.0f}, {"_ClipRect", Vector4{}}})},
        {"2D/UnlitAlpha Opacity", "unlit", Queue::transparent, Alpha, false, true, true, Plain()},
        {"Particles/Blend", "unlit", Queue::transparent, Alpha, false, true, true, Plain({{"_TintColor", white}})},
        {"Particles/Add", "unlit", Queue::transparent, Add, false, true, true, Plain({{"_TintColor", white}})},
        {"Screen Drop", "drop", Queue::transparent, Alpha, false, true, true,
         Plain({{"_Offset", 0.0f}, {"_Distortion", 448.0f}, {"_Frames", 10.0f}})},
        {"Water", "water", Queue::opaque, None, true, true, false, Plain({{"_Glossiness", 0.8f}})},
        {"Sky", "sky", Queue::sky, None, false, true, true,
         {{"_Tint", white},
          {"_Exposure", 1.0f},
          {"_HorizonColor", Color::Hex(0xF7DDB4)},
          {"_MiddleColor", Color::Hex(0xBFD6E2)},
          {"_TopColor", Color::Hex(0x6FA6D6)}}},
    };
}
}

const Shader* Shader::Find(std::string_view name)
{
    static const std::vector<Shader> all = MakeAll();
    const auto found = std::ranges::find(all, name, &Shader::name);
    return found == all.end() ? nullptr : &*found;
}
}
