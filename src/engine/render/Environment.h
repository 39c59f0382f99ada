#pragma once

#include "engine/math/Color.h"
#include "engine/math/Vector4.h"

#include <memory>
#include <vector>

namespace engine
{
class Material;
class Texture;

/// The surroundings of a scene: the light from above, from the sides and from below, the haze, the sky.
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
    float fogMost = 0.7f; ///< how much it hides at `fogEnd` and beyond, 0 to 1

    Vector4 hidingTree;   ///< tree that would hide something: x and z of its trunk, height of the remaining stump, how far the rest has
                          ///< faded, 0 to 1
    Vector4 treesAtEye;   ///< trees close to the camera: its x and z, 0, how far they have faded, 0 to 1
    Vector4 bentHedge;    ///< hedge that is being driven through: x and z of the place, radius in which it bends, how far, 0 to 1
    Vector4 keptInSight;  ///< sphere that nothing may hide from the camera `watcher`: centre and radius, metres; radius 0: off
    float keptLength = 0; ///< metres from its centre to the end nearest to the camera
    float keptFoot = 0;   ///< height, metres; things that end below it hide nothing
    Vector4 openRoofs;    ///< roofs between `watcher` and the vehicle: how far they have faded, 0 to 1; their least height, metres;
                          ///< 1 / metres from the camera to the farthest
    const class Camera* watcher = nullptr;
    float seaLevel = 0;      ///< metres; height of the water, its foam and its reflections
    float swell = 1;         ///< height of the waves, relative to a calm day
    bool marksFloat = false; ///< marks lie on the waves, not on the ground

    std::shared_ptr<Material> sky; ///< uses the shader "Sky"; none: a sunny afternoon
    /// Not drawn, only kept for scenes that have some; our models have their light in the vertex colours.
    std::vector<std::shared_ptr<Texture>> lightmaps;
    bool directionalLightmaps = true;

    static Environment& Current();
};
}
