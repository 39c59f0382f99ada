#pragma once

#include "Properties.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{
/// Drawing order of materials, lowest first. Numbers in between are valid, too.
namespace RenderQueue
{
constexpr int opaque = 2000;
constexpr int cutout = 2450;
constexpr int sky = 2500; ///< only where nothing solid is
constexpr int transparent = 3000;
constexpr int overlay = 4000;
}

/// How "_Mode" of a lit material treats opacity.
enum class SurfaceMode
{
    Opaque = 0,
    Cutout = 1,
    Fade = 2,        ///< highlights fade with the rest
    Transparent = 3, ///< highlights stay: glass
};

/// One of the fixed ways to draw a surface. The programs are in content/shaders.
struct Shader
{
    enum class Blend
    {
        None,
        Alpha,
        Add,
        Multiply, ///< darkens what is there
    };

    std::string name;
    std::string program;  ///< file in content/shaders, without its ending
    std::string switches; ///< preprocessor switches for its programs, each followed by a space
    int renderQueue = RenderQueue::opaque;
    Blend blend = Blend::None;
    bool writesDepth = true;
    bool testsDepth = true;
    bool twoSided = false;
    bool billboard = false;                    ///< squares that turn to the camera; see content/shaders/unlit.vert.glsl
    std::vector<Properties::Entry> properties; ///< with their default values

    /// Null if there is no such shader.
    static const Shader* Find(std::string_view name);
};
}
