// The sun's depth maps: squares side by side in one texture, each covering more of the world than the one before.

uniform highp sampler2DShadow shadowMaps;
uniform mat4 shadowMatrix;   // from the world to the first map's square, 0 to 1
uniform vec4 shadowScale[3]; // from there to that of each map: offset, scale
uniform vec4 shadowMapCount; // how many; a pixel's size in the texture

// 1 in the sun, 0 in shadow.
float Sunlit(vec3 at)
{
    return 1.0;
}
