/*
 * Translates engine materials into OGRE materials that are shared as widely as possible. LookOf()
 * collects what needs a material of its own (programs, switches, blending, textures),
 * MaterialFor() finds or makes the material for that look, and ValuesOf() gathers the numbers and
 * colours that each drawn object passes separately. Get() caches the result for each material and
 * rebuilds it when the version or the light level changes. Override() then works on a surface's
 * values. SetShadowMaps() and Purge() drop cached materials, also from OGRE's manager.
 */
#include "MaterialMirror.h"

#include "engine/data/ResourceStore.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"

#include <OgreMaterialManager.h>
#include <OgrePass.h>
#include <OgreTechnique.h>

#include <cstring>
#include <set>

namespace engine
{
namespace
{
// Each value is an index into MaterialValues and also the number of the custom parameter that
// Make() binds to the uniform of the same position. A new place needs a name in `uniforms` and a
// larger array.
enum Place
{
    Tint,
    Emission,
    // x is gloss, y metallic, z the cutoff and w the mode.
    Surface,
    // The offset is in x and y, the scale in z and w.
    TextureShift,
    Clip,
    // x is the offset or the exposure, which share the slot, y the distortion, z the frames and w
    // the alpha flag.
    Extra,
    Horizon,
    Middle,
    Top,
};
// The space at the end belongs to the switch: erasing the whole text leaves the other switches
// properly separated.
constexpr const char* shadowSwitch = "SHADOWS ";
// In the order of Place, since Make() uses the position as the parameter's number.
constexpr const char* uniforms[] = {"tint", "emission", "surface", "textureShift", "clip", "extra", "horizon", "middle", "top"};

/// Writes one property to its place among the shader values.
void Put(MaterialValues& values, const Properties::Entry& entry, bool linear)
{
    // Static, so the names are turned into ids once and not for each property.
    static const PropertyId color = "_Color", tintColor = "_TintColor", skyTint = "_Tint", emission = "_EmissionColor",
                            intensity = "_Intensity", gloss = "_Glossiness", metallic = "_Metallic", cutoff = "_Cutoff", mode = "_Mode",
                            mainTexture = "_MainTex", clipRect = "_ClipRect", offset = "_Offset", distortion = "_Distortion",
                            frames = "_Frames", hasAlpha = "_HasAlphaChannel", exposure = "_Exposure", horizon = "_HorizonColor",
                            middle = "_MiddleColor", top = "_TopColor";
    // Read only in the branch that matches the id, because std::get throws if the value holds
    // another type.
    const auto number = [&] { return std::get<float>(entry.value); };
    const auto light = [&] {
        const Color c = std::get<Color>(entry.value);
        return linear ? ToLinear(c) : Vector4{c.r, c.g, c.b, c.a};
    };
    const PropertyId id = entry.id;
    // Later entries win over earlier ones. A colour fills all four components, so an emission
    // colour put after an intensity replaces the intensity in w. Ids that match no branch are
    // ignored.
    if (id == color || id == tintColor || id == skyTint)
        values[Tint] = light();
    else if (id == emission)
        values[Emission] = light();
    else if (id == intensity)
        values[Emission].w = number();
    else if (id == gloss)
        values[Surface].x = number();
    else if (id == metallic)
        values[Surface].y = number();
    else if (id == cutoff)
        values[Surface].z = number();
    else if (id == mode)
        values[Surface].w = number();
    else if (id == mainTexture)
        values[TextureShift] = {entry.offset.x, entry.offset.y, entry.scale.x, entry.scale.y};
    else if (id == clipRect)
        values[Clip] = std::get<Vector4>(entry.value);
    else if (id == offset || id == exposure)
        values[Extra].x = number();
    else if (id == distortion)
        values[Extra].y = number();
    else if (id == frames)
        values[Extra].z = number();
    else if (id == hasAlpha)
        values[Extra].w = number();
    else if (id == horizon)
        values[Horizon] = light();
    else if (id == middle)
        values[Middle] = light();
    else if (id == top)
        values[Top] = light();
}

// Colours for these two programs are passed on as they are; for all others ValuesOf() converts
// them to linear light.
bool IsLinear(const Shader& shader) { return shader.program != "sprite" && shader.program != "unlit"; }

// The shader's defaults go in first and the material's own entries second, so the material wins
// where both have a value.
MaterialValues ValuesOf(const Material& material)
{
    MaterialValues values{};
    // A scale of 0 would stretch a single texel over everything, so a material without a main
    // texture entry needs a scale of 1.
    values[TextureShift] = {0, 0, 1, 1};
    for (const Properties::Entry& entry : material.Shader().properties)
        Put(values, entry, IsLinear(material.Shader()));
    for (const Properties::Entry& entry : material.All())
        if (material.HasProperty(entry.id))
            Put(values, entry, IsLinear(material.Shader()));
    return values;
}
}

// Values that `perDraw` doesn't name stay as they are. The surface is changed in place, so callers
// need a copy of what Get() returns, or they would need to alter the cache.
void MaterialMirror::Override(Surface& surface, const Properties& perDraw)
{
    for (const Properties::Entry& entry : perDraw.All())
        Put(surface.values, entry, false);
    // Only sprites have a clipping variant. A clip rectangle of {10, 20, 100, 50} switches to it,
    // while {10, 20, 0, 0} keeps the present material.
    if (surface.clipping && surface.values[Clip].z > 0)
        surface.material = surface.clipping;
}

// The reference points into the cache. It lasts until the entry is purged or the shadow maps are
// set, and its content changes when the same material is asked for with another light.
const MaterialMirror::Surface& MaterialMirror::Get(const std::shared_ptr<Material>& material, Light light)
{
    Entry& entry = entries[material.get()];
    // A new material can get the address of a destroyed one. The expired weak pointer reveals
    // this, and also an entry that was only just added, and the entry starts afresh.
    if (entry.material.expired())
        entry = {.material = material};
    if (entry.version != material->Version() || entry.light != light)
    {
        entry.version = material->Version();
        entry.light = light;
        Look look = LookOf(*material, light);
        entry.surface = {.material = MaterialFor(look), .values = ValuesOf(*material), .renderQueue = material->RenderQueue()};
        entry.surface.isAlive = look.program == "water" || look.program == "image" || look.program == "foam" || look.program == "rain";
        // Zeroing them lets LooksLike() match surfaces that differ only here: {0.5, 0.2, 0.3, 0}
        // and {0.1, 0, 0.3, 0} both become {0, 0, 0.3, 0}. The cutoff stays because it still
        // counts.
        if (look.program == "lit" && look.switches.find("GLOSS") == std::string::npos)
            entry.surface.values[Place::Surface] = {0, 0, entry.surface.values[Place::Surface].z, 0}; // unused without gloss
        if (look.program == "lit" && look.switches.find("GROUND") == std::string::npos)
        {
            // A copy, because `look` is changed below; the variant with gaps keeps its shadows
            // this way.
            Look gappy = look;
            gappy.switches += "GAPS ";
            entry.surface.withGaps = MaterialFor(gappy);
        }
        if (const std::size_t at = look.switches.find(shadowSwitch); at != std::string::npos)
        {
            // "GLOSS SHADOWS " becomes "GLOSS ", which is the same look that a material gets with
            // Light::Gloss, so both share one OGRE material.
            look.switches.erase(at, std::strlen(shadowSwitch));
            entry.surface.shadeless = MaterialFor(look);
        }
        if (look.program == "sprite")
        {
            look.switches += "CLIP ";
            entry.surface.clipping = MaterialFor(look);
            // Nothing is overridden here. The call only picks the clipping variant if the material
            // itself brings a clip rectangle.
            Override(entry.surface, {});
        }
    }
    // Done on each call, even if the material is unchanged, since a texture has a version of its
    // own.
    if (const std::shared_ptr<Texture> texture = material->Texture())
    {
        textures.Get(texture); // its pixels may have changed
        entry.surface.texture = texture->Version();
    }
    return entry.surface;
}

// An empty pointer means that the look is new. References into a std::map survive later
// insertions, so the result is valid until its look is erased.
const Ogre::MaterialPtr& MaterialMirror::MaterialFor(const Look& look)
{
    Ogre::MaterialPtr& shared = looks[look];
    if (!shared)
        shared = Make(look);
    return shared;
}

// Switches are appended in a fixed order, each with a space at its end. As the text is part of the
// key in `looks`, another order would give equal materials separate OGRE materials.
MaterialMirror::Look MaterialMirror::LookOf(const Material& material, Light light)
{
    const Shader& shader = material.Shader();
    Look look{.program = shader.program,
              .switches = shader.switches,
              .blend = shader.blend,
              .writesDepth = shader.writesDepth,
              .testsDepth = shader.testsDepth,
              .twoSided = shader.twoSided};
    if (const std::shared_ptr<Texture> texture = material.Texture())
    {
        look.texture = textures.Get(texture);
        look.clamps = texture->wrap == Texture::Wrap::Clamp;
        look.smooth = texture->smooth;
    }
    if (const std::shared_ptr<Texture> texture = material.Texture("_AlphaTex"))
        look.alphaTexture = textures.Get(texture);
    if (shader.name == "Ground grass" || shader.name == "Ground sand")
    {
        const std::shared_ptr<Texture> ground = Resources().Load<Texture>("textures/ground");
        // The flag has to be set before the texture goes to the mirror in the next line.
        ground->shrinks = true;
        look.ground = textures.Get(ground);
    }
    if (light == Light::Plain && (!shader.switches.empty() || shader.program == "puddle"))
        look.switches += "PLAIN ";
    if (shader.billboard)
        look.switches += "BILLBOARD ";
    if (shader.name == "Particles/In Daylight")
        look.switches += "DAYLIGHT ";
    if (shader.blend == Shader::Blend::Add)
        look.switches += "ADD ";
    if (look.texture)
        look.switches += "TEXTURE ";
    if (look.alphaTexture)
        look.switches += "ALPHA_TEXTURE ";
    // A material without the property counts as one with 0.
    if (material.HasProperty("_Smooth") && material.Float("_Smooth") > 0)
        look.switches += "SMOOTH ";
    // Calm water takes the first branch and so gets no GLOSS here, whatever the light.
    if (shader.name == "Water Plain" || shader.name == "Water Shore Plain")
        look.switches += "CALM ";
    else if (shader.program == "water" && light != Light::Plain)
        look.switches += "GLOSS ";
    if (shader.name == "Water Storm")
        look.switches += "STORM ";
    if (shader.program == "water" && shader.blend == Shader::Blend::Alpha)
        look.switches += "SHORE ";
    if (shader.name == "Way Marker")
        look.switches += "MARK ";
    if (shader.name == "Light Gleam")
        look.switches += "GLEAM ";
    if (shader.name == "Wake")
        look.switches += "RIBBON ";
    if (shader.name == "Water Rings")
        look.switches += "RINGS ";
    // The mode, the wetness and the shadows below concern lit surfaces alone.
    if (shader.program != "lit")
        return look;

    const auto mode = SurfaceMode(material.Float("_Mode"));
    // These modes override the shader's blending. Depth isn't written, so that things behind the
    // surface can still be drawn after it.
    if (mode == SurfaceMode::Fade || mode == SurfaceMode::Transparent)
    {
        look.blend = Shader::Blend::Alpha;
        look.writesDepth = false;
    }
    // Wetness counts only together with gloss. A glossiness of 0.5 and a wetness of 1 under
    // Light::Shadows append "GLOSS WET SHADOWS ".
    if (light != Light::Plain && material.Float("_Glossiness") > 0)
        look.switches += material.Float("_Wet") > 0 ? "GLOSS WET " : "GLOSS ";
    if (light == Light::Shadows)
        look.switches += shadowSwitch;
    return look;
}

Ogre::MaterialPtr MaterialMirror::Make(const Look& look)
{
    // OGRE refuses a second material of the same name, so the number only grows and isn't reused
    // after a removal.
    static int count = 0;
    const Ogre::MaterialPtr made = Ogre::MaterialManager::getSingleton().create("material " + std::to_string(++count), Ogre::RGN_INTERNAL);
    Ogre::Pass& pass = *made->getTechnique(0)->getPass(0);
    pass.setLightingEnabled(false);
    // Alpha has its own factors so that coverage adds up in the target: 0.5 over 0.5 gives 0.5 +
    // 0.5 * 0.5 = 0.75. With the colour's factors it would be 0.5.
    if (look.blend == Shader::Blend::Alpha)
        pass.setSeparateSceneBlending(Ogre::SBF_SOURCE_ALPHA, Ogre::SBF_ONE_MINUS_SOURCE_ALPHA, Ogre::SBF_ONE,
                                      Ogre::SBF_ONE_MINUS_SOURCE_ALPHA);
    else if (look.blend == Shader::Blend::Add)
        pass.setSceneBlending(Ogre::SBF_SOURCE_ALPHA, Ogre::SBF_ONE);
    else if (look.blend == Shader::Blend::Multiply)
        pass.setSceneBlending(Ogre::SBT_MODULATE);
    pass.setDepthWriteEnabled(look.writesDepth);
    pass.setDepthCheckEnabled(look.testsDepth);
    if (look.blend != Shader::Blend::None && look.testsDepth)
        pass.setDepthBias(1, 1); // keeps marks from z-fighting with the road
    // Our front faces run clockwise, OGRE's counterclockwise.
    pass.setCullingMode(look.twoSided ? Ogre::CULL_NONE : Ogre::CULL_ANTICLOCKWISE);

    const Ogre::GpuProgramPtr vertex = programs.Get(look.program + ".vert", look.switches);
    const Ogre::GpuProgramPtr fragment = programs.Get(look.program + ".frag", look.switches);
    pass.setVertexProgram(vertex->getName());
    pass.setFragmentProgram(fragment->getName());

    // Samplers are numbered in the order in which their units are created, without holes: with a
    // main texture and no alpha or ground texture, the shadow maps get unit 1.
    int unit = 0;
    // Needs the fragment program to be set already, as the parameters belong to it.
    const auto addTexture = [&](const char* sampler, const Ogre::TexturePtr& texture) {
        Ogre::TextureUnitState& state = *pass.createTextureUnitState();
        state.setTexture(texture);
        pass.getFragmentProgramParameters()->setNamedConstant(sampler, unit++);
        return &state;
    };
    if (look.texture)
    {
        Ogre::TextureUnitState& state = *addTexture("mainTexture", look.texture);
        state.setTextureAddressingMode(look.clamps ? Ogre::TAM_CLAMP : Ogre::TAM_WRAP);
        state.setTextureFiltering(look.smooth ? Ogre::TFO_BILINEAR : Ogre::TFO_NONE);
    }
    if (look.alphaTexture)
        addTexture("alphaTexture", look.alphaTexture);
    // Smooth within a mipmap level, but only the nearest level is read.
    if (look.ground)
        addTexture("groundTexture", look.ground)->setTextureFiltering(Ogre::FO_LINEAR, Ogre::FO_LINEAR, Ogre::FO_POINT);
    if (look.switches.find(shadowSwitch) != std::string::npos)
    {
        Ogre::TextureUnitState& state = *addTexture("shadowMaps", shadowMaps);
        state.setTextureAddressingMode(Ogre::TAM_CLAMP);
        // With the comparison below, linear filtering blends the results of neighbouring depth
        // tests and not the depths themselves, which softens the shadow's edge.
        state.setTextureFiltering(Ogre::FO_LINEAR, Ogre::FO_LINEAR, Ogre::FO_NONE);
        state.setTextureCompareEnabled(true);
        state.setTextureCompareFunction(Ogre::CMPF_LESS_EQUAL);
    }

    for (const Ogre::GpuProgramParametersSharedPtr& parameters : {pass.getVertexProgramParameters(), pass.getFragmentProgramParameters()})
    {
        // Few programs would use all these names, and OGRE throws on an unknown one unless told
        // otherwise.
        parameters->setIgnoreMissingParams(true);
        parameters->setNamedAutoConstant("worldViewProjection", Ogre::GpuProgramParameters::ACT_WORLDVIEWPROJ_MATRIX);
        parameters->setNamedAutoConstant("world", Ogre::GpuProgramParameters::ACT_WORLD_MATRIX);
        // A custom parameter is fetched from the object being drawn, which is how objects with
        // different colours can share this material.
        for (std::size_t i = 0; i < std::size(uniforms); ++i)
            parameters->setNamedAutoConstant(uniforms[i], Ogre::GpuProgramParameters::ACT_CUSTOM, i);
        frame.AddTo(*parameters);
    }
    made->load();
    return made;
}

// Made on first use and kept outside `looks`, so neither Purge() nor SetShadowMaps() removes it.
const Ogre::MaterialPtr& MaterialMirror::Depth()
{
    if (!depth)
    {
        depth = Make({.program = "depth"});
        Ogre::Pass& pass = *depth->getTechnique(0)->getPass(0);
        pass.setColourWriteEnabled(false);
        pass.setDepthBias(-1, -2); // away from the sun, or slanted surfaces would shadow themselves
    }
    return depth;
}

// Each call makes a new material that isn't entered in `looks`, so it is neither shared nor purged
// here. Filtering is off because a mixture of two depths would belong to neither surface.
Ogre::MaterialPtr MaterialMirror::DepthFrom(const Ogre::TexturePtr& map)
{
    const Ogre::MaterialPtr made = Make({.program = "copy", .switches = "DEPTH ", .twoSided = true, .texture = map, .smooth = false});
    Ogre::Pass& pass = *made->getTechnique(0)->getPass(0);
    pass.setColourWriteEnabled(false);
    // The depth check stays on but lets everything pass: graphics hardware writes no depth while
    // the check is off.
    pass.setDepthFunction(Ogre::CMPF_ALWAYS_PASS);
    return made;
}

void MaterialMirror::SetShadowMaps(const Ogre::TexturePtr& maps)
{
    shadowMaps = maps;
    // The entries hold materials that are removed below, so they must all be rebuilt by the next
    // Get().
    entries.clear();
    std::erase_if(looks, [](const auto& item) {
        const bool looksIntoOldOnes = item.first.switches.find(shadowSwitch) != std::string::npos;
        // The manager holds a reference too, so erasing the item alone would keep the material and
        // its old maps in memory.
        if (looksIntoOldOnes)
            Ogre::MaterialManager::getSingleton().remove(item.second);
        return looksIntoOldOnes;
    });
}

void MaterialMirror::Purge()
{
    // Comes first, so that looks used only by dead materials count as unused below.
    std::erase_if(entries, [](const auto& item) { return item.second.material.expired(); });
    std::set<Ogre::MaterialPtr> used;
    // All variants count as used, or one could be removed while its entry still points to it.
    // Missing variants add a null pointer, which matches no look.
    for (const auto& [material, entry] : entries)
        used.insert({entry.surface.material, entry.surface.clipping, entry.surface.withGaps, entry.surface.shadeless});
    std::erase_if(looks, [&](const auto& item) {
        // Only looks with a texture can become many; the others stay.
        const bool gone = item.first.texture && !used.contains(item.second);
        if (gone)
            Ogre::MaterialManager::getSingleton().remove(item.second);
        return gone;
    });
}
}
