#pragma once

#include "engine/math/Color.h"
#include "engine/math/Vector4.h"

#include <memory>
#include <vector>

namespace engine
{
class Material;
class Texture;

/// What surrounds a scene: the light from above, from the sides and from below, the haze, the sky.
struct Environment
{
    Color ambientSky = Color::Hex(0xADCCEA);
    Color ambientEquator = Color::Hex(0x90A4B1);
    Color ambientGround = Color::Hex(0x959186);
    float ambientIntensity = 1;

    bool fog = true;
    Color fogColor = Color::Hex(0xC9DCE6);
    float fogStart = 45; ///< metres
    float fogEnd = 560;
    float fogMost = 0.7f; ///< what it hides at its end and beyond

    Vector4 hidingTree;   ///< one that would hide something: x and z of its trunk, height of its stump, how far the rest is gone
    Vector4 treeAtEye;    ///< another one, in whose crown the camera would be
    Vector4 bentHedge;    ///< x and z where one is driven through, how many metres around there bend, how far from 0 to 1
    Vector4 keptInSight;  ///< nothing hides what is there from the camera `watcher`: its middle and its radius, metres; 0: off
    float keptLength = 0; ///< metres from its middle to its nearest end
    float keptFoot = 0;   ///< height; what ends below hides nothing
    const class Camera* watcher = nullptr;
    float seaLevel = 0;      ///< metres; water, foam and what the sea mirrors are drawn that high
    float swell = 1;         ///< how many times higher its waves are than on a calm day
    bool marksFloat = false; ///< marks lie on its waves, not on the ground

    std::shared_ptr<Material> sky; ///< with the shader "Sky"; none: the friendly afternoon that it comes with
    /// Kept for scenes that bring some; what we draw has its light in the vertex colours.
    std::vector<std::shared_ptr<Texture>> lightmaps;
    bool directionalLightmaps = true;

    static Environment& Current();
};
}
