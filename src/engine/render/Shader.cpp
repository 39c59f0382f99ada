/*
 * Defines the shaders as a table in code and finds them by name. Lit and Plain supply the default
 * properties, the lambdas in MakeAll fill in settings that several shaders share, and a last pass
 * sets flags from name prefixes. Find builds the table on its first call and then hands out
 * pointers into it.
 */
#include "Shader.h"

#include <algorithm>

namespace engine
{
namespace
{
using Entries = std::vector<Properties::Entry>;

// A typed null, so that a property's variant holds a texture rather than one of its other kinds.
const std::shared_ptr<Texture> noTexture;
const Color white;

// Defaults for the "lit" program. The mode is stored as a float because a property value has no
// integer kind: Fade becomes 2, so the numbers of SurfaceMode matter.
Entries Lit(SurfaceMode mode)
{
    // A name turns into a PropertyId right here; offset and scale keep their defaults of 0 and 1
    // unless Vector2 says otherwise for the first.
    return {{"_Color", white},
            {"_MainTex", noTexture},
            {"_Mode", float(mode)},
            {"_Cutoff", 0.5f},
            {"_Glossiness", 0.0f}, ///< 0 dull to 1 polished
            {"_Metallic", 0.0f},
            {"_Wet", 0.0f}, ///< 1: its puddles mirror the sky, as far as it is glossy
            {"_EmissionColor", Color{0, 0, 0}},
            {"_Intensity", 1.0f}}; ///< of the emission
}

// Defaults for shaders without lighting properties. The extra entries are appended without a check
// for duplicates, so a second "_Color" would stand behind the first and a search from the front
// would miss it.
Entries Plain(Entries more = {})
{
    Entries all{{"_Color", white}, {"_MainTex", noTexture}};
    all.insert(all.end(), more.begin(), more.end());
    return all;
}

std::vector<Shader> MakeAll()
{
    using Blend = Shader::Blend;
    // Base for see-through surfaces. They are tested against depth but don't write it, so one of
    // them can't hide another that is drawn later; what overlaps depends on drawing order instead.
    const auto flat = [](std::string name, std::string program, Entries more = {}, int renderQueue = RenderQueue::transparent) {
        return Shader{.name = std::move(name),
                      .program = std::move(program),
                      .renderQueue = renderQueue,
                      .blend = Blend::Alpha,
                      .writesDepth = false,
                      .twoSided = true,
                      .properties = Plain(std::move(more))};
    };
    // Same as flat except that it adds its light to the picture. The blend is changed after the
    // call, so all other settings follow flat.
    const auto glow = [&](std::string name, Entries more = {}, int renderQueue = RenderQueue::transparent) {
        Shader made = flat(std::move(name), "unlit", std::move(more), renderQueue);
        made.blend = Blend::Add;
        return made;
    };
    // One step before the other transparent things, at 2999 instead of 3000, and visible from one
    // side only.
    const auto shore = [&](std::string name) {
        Shader made = flat(std::move(name), "water", {}, RenderQueue::transparent - 1);
        made.twoSided = false;
        return made;
    };
    // Fields left out keep the defaults of Shader: queue 2000, no blending, depth written and
    // tested, one-sided. The named fields must stay in the order of their declaration, or this
    // won't compile. The ground layers depend on their queue numbers: cobbles 2001, puddles 2002,
    // gleam 2003, grass 2004, sand 2005, scenery 2006, marks 2007 and shade 2008, all below cutout
    // at 2450. A new layer has to fit into this sequence, whatever its place in the list.
    std::vector<Shader> all{
        {.name = "Standard", .program = "lit", .properties = Lit(SurfaceMode::Opaque)},
        {.name = "Standard (Specular setup)", .program = "lit", .properties = Lit(SurfaceMode::Opaque)},
        {.name = "Transparent/Diffuse", .program = "lit", .properties = Lit(SurfaceMode::Fade)},
        // The kinds of ground; see content/shaders/ground.glsl. Each is drawn in one go, after everything that hides it.
        {.name = "Ground cobbles",
         .program = "lit",
         .switches = "GROUND STONES ",
         .renderQueue = RenderQueue::opaque + 1,
         .properties = Lit(SurfaceMode::Opaque)},
        // Reflections on wet stone are drawn before the grass and sand that cover them.
        {.name = "Puddle",
         .program = "puddle",
         .renderQueue = RenderQueue::opaque + 2,
         .blend = Blend::Alpha,
         .writesDepth = false,
         .properties = Plain()},
        glow("Light Gleam", {}, RenderQueue::opaque + 3),
        {.name = "Ground grass",
         .program = "lit",
         .switches = "GROUND GRASS ",
         .renderQueue = RenderQueue::opaque + 4,
         .properties = Lit(SurfaceMode::Opaque)},
        {.name = "Ground sand",
         .program = "lit",
         .switches = "GROUND SAND ",
         .renderQueue = RenderQueue::opaque + 5,
         .properties = Lit(SurfaceMode::Opaque)},
        {.name = "Scenery",
         .program = "lit",
         .switches = "GROUND COUNTRY ",
         .renderQueue = RenderQueue::opaque + 6,
         .properties = Lit(SurfaceMode::Opaque)},
        // Marks are drawn over all of the ground, but below everything that stands on it. Shade darkens them, too.
        {.name = "Mark",
         .program = "lit",
         .renderQueue = RenderQueue::opaque + 7,
         .blend = Blend::Alpha,
         .writesDepth = false,
         .properties = Lit(SurfaceMode::Opaque)},
        {.name = "Shade",
         .program = "shade",
         .renderQueue = RenderQueue::opaque + 8,
         .blend = Blend::Multiply,
         .twoSided = true,
         .properties = Plain()},
        flat("Vertex Color", "unlit"),
        flat("Way Marker", "unlit"),
        {.name = "Vertex Color Solid", .program = "unlit", .properties = Plain()},
        flat("2D/Sprite", "sprite", {{"_AlphaTex", noTexture}, {"_HasAlphaChannel", 1.0f}, {"_ClipRect", Vector4{}}}),
        flat("2D/UnlitAlpha Opacity", "unlit"),
        flat("Particles/Blend", "unlit", {{"_TintColor", white}}),
        glow("Particles/Add", {{"_TintColor", white}}),
        flat("Particles/In Daylight", "unlit", {{"_TintColor", white}}), // lit by the time of day: water, smoke, dust
        flat("Screen Drop", "drop", {{"_Offset", 0.0f}, {"_Distortion", 448.0f}, {"_Frames", 10.0f}}),
        glow("Light Pool"),
        flat("Rain", "rain", {}, RenderQueue::overlay - 1),
        {.name = "Water", .program = "water", .properties = Plain()},
        {.name = "Water Storm", .program = "water", .properties = Plain()}, // whitecaps on high waves
        shore("Water Shore"),
        {.name = "Water Plain", .program = "water", .properties = Plain()},
        shore("Water Shore Plain"),
        {.name = "Water Image",
         .program = "image",
         .renderQueue = RenderQueue::transparent + 1,
         .blend = Blend::Alpha,
         .twoSided = true,
         .properties = Plain()},
        {.name = "Sunken",
         .program = "image",
         .switches = "SUNKEN ",
         .renderQueue = RenderQueue::transparent + 1,
         .blend = Blend::Alpha,
         .writesDepth = false,
         .properties = Plain()},
        {.name = "Foam",
         .program = "foam",
         .renderQueue = RenderQueue::transparent + 2,
         .blend = Blend::Alpha,
         .writesDepth = false,
         .twoSided = true,
         .properties = Plain()},
        flat("Wake", "foam", {}, RenderQueue::transparent + 2),
        flat("Water Rings", "foam", {}, RenderQueue::transparent + 2),
        {.name = "Sky",
         .program = "sky",
         .renderQueue = RenderQueue::sky,
         .writesDepth = false,
         .twoSided = true,
         .properties = {{"_Tint", white},
                        {"_Exposure", 1.0f},
                        {"_HorizonColor", Color::Hex(0xEFE6D4)},
                        {"_MiddleColor", Color::Hex(0xB7D6E9)},
                        {"_TopColor", Color::Hex(0x5F9FDA)}}},
        {.name = "Copy",
         .program = "copy",
         .writesDepth = false,
         .testsDepth = false,
         .twoSided = true,
         .properties = Plain({{"_Smooth", 0.0f}})},
    };
    // The prefix of a name has an effect: "Particles/Add" becomes a billboard, and "2D/Sprite" is
    // drawn without a depth test. Renaming a shader can therefore change how it is drawn.
    for (Shader& shader : all)
        if (shader.name.starts_with("Particles/"))
            shader.billboard = true;
        else if (shader.name.starts_with("2D/"))
            shader.testsDepth = false;
    return all;
}
}

// The name must match exactly, including upper and lower case. The result belongs to the table, so
// callers must not delete it.
const Shader* Shader::Find(std::string_view name)
{
    // Never changed after it is built, so the pointers stay valid until the program's statics are
    // destroyed.
    static const std::vector<Shader> all = MakeAll();
    const auto found = std::ranges::find(all, name, &Shader::name);
    return found == all.end() ? nullptr : &*found;
}
}
