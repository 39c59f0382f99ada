// Values of the frame that all shaders share. Light is calculated in linear values, pictures are stored as sRGB.

// Filled in engine/render/ogre/FrameValues.cpp.
uniform vec4 cameraPosition;
uniform vec4 cameraRight;
uniform vec4 cameraUp;
uniform vec4 cameraForward;
uniform vec4 cameraSpread;   // how far the edges of the picture lie to the right and up, one metre ahead
uniform vec4 sunDirection; // towards the sun
uniform vec4 sunColor; // linear, like all lights here
uniform vec4 ambientSky;
uniform vec4 ambientEquator;
uniform vec4 ambientGround;
uniform vec4 fogColor;
uniform vec4 fogRange; // start, 1 / (end - start), the most it hides, 4 / the end of the view
uniform vec4 hidingTree; // x and z of its trunk, height of its stump, how far the rest has faded
uniform vec4 treesAtEye; // x and z of the camera among them, 0, how far they have faded
uniform vec4 bentHedge;  // x and z of the place, its radius in metres, how far it is bent
uniform vec4 kept; // what nothing may hide: its centre in pixels; its squared radius in pixels at one metre; 1 / its distance
uniform vec4 roofs; // those in front of the vehicle: how far they have faded; their least height; 1 / distance of the farthest
uniform vec4 clock; // seconds of game time, metres that the sea stands above 0, height of its waves, 1 where marks lie on them

vec3 Linear(vec3 c) { return c * (c * (c * 0.3145 + 0.6724) + 0.0147); }

// A close fit that needs one square root: powers are slow without a graphics card.
vec3 Srgb(vec3 c) { return 1.1405 * sqrt(max(c, 0.0)) - 0.1412 * c; }

vec3 Ambient(float up)
{
    return mix(ambientEquator.rgb, up > 0.0 ? ambientSky.rgb : ambientGround.rgb, abs(up));
}

float Fog(vec3 at)
{
    float away = distance(at, cameraPosition.xyz);
    float haze = clamp((away - fogRange.x) * fogRange.y, 0.0, fogRange.z);
    return max(haze, clamp(away * fogRange.w - 3.0, 0.0, 1.0)); // closes over the last quarter of the view
}
