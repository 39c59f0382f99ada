// The sun's depth maps: squares side by side in one texture, each covering more of the world than the one before.
// Sun space: metres across the sun's rays, and the depth along them.

uniform vec4 sunRight;
uniform vec4 sunUp;
uniform vec4 sunDepth;     // 0 to 1 over the maps' depth, but for each map's own start
uniform vec4 shadowMap0;   // from sun space to map widths from its middle: offset, scale; start of its depth
uniform vec4 shadowMap1;
uniform vec4 shadowMap2;
uniform vec4 shadowPixels; // one pixel in the texture; the part of it that is one map, and the middle of the last

// A little off the surface, or it would shade itself where the light comes at a slant.
vec3 InSunSpace(vec3 at, vec3 normal)
{
    vec3 p = at + normal * 0.03;
    return vec3(dot(p, sunRight.xyz), dot(p, sunUp.xyz), dot(p, sunDepth.xyz));
}
