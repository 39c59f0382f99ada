// What every program knows of the frame. Light is reckoned in linear values, pictures are stored as sRGB.

// Filled in engine/render/ogre/FrameValues.cpp, in this order.
uniform vec4 frame[11];
#define cameraPosition frame[0]
#define cameraRight frame[1]
#define cameraUp frame[2]
#define sunDirection frame[3] // towards the sun
#define sunColor frame[4] // linear, like all lights here
#define ambientSky frame[5]
#define ambientEquator frame[6]
#define ambientGround frame[7]
#define fogColor frame[8]
#define fogRange frame[9] // start, 1 / (end - start), the most it hides
#define clock frame[10] // seconds of game time

vec3 Linear(vec3 c) { return c * (c * (c * 0.3145 + 0.6724) + 0.0147); }

// A close fit that needs one square root: powers are slow without a graphics card.
vec3 Srgb(vec3 c) { return 1.1405 * sqrt(max(c, 0.0)) - 0.1412 * c; }

vec3 Ambient(float up)
{
    return mix(ambientEquator.rgb, up > 0.0 ? ambientSky.rgb : ambientGround.rgb, abs(up));
}

float Fog(vec3 at)
{
    return clamp((distance(at, cameraPosition.xyz) - fogRange.x) * fogRange.y, 0.0, fogRange.z);
}
