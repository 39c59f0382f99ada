// Painted surfaces in the sun. Without PIXEL_LIGHT everything is reckoned here, at the corners of the triangles.
#include "frame.glsl"
#ifdef SHADOWS
#include "shadow.glsl"
#endif

in vec4 vertex;
in vec3 normal;
in vec4 colour; // sRGB
in vec2 uv0;

uniform mat4 worldViewProjection;
uniform mat4 world;
uniform vec4 tint;
uniform vec4 emission; // light, and how strong it is
uniform vec4 textureShift; // offset, scale

out vec4 paint;   // what the sky's light makes of it, or the finished colour; opacity
out vec4 haze;    // the sun's share; how much fog
#ifdef PIXEL_LIGHT
out vec3 facing;
out vec3 place;
#endif
#ifdef SHADOWS
out vec3 inSun;
#endif
#ifdef TEXTURE
out vec2 uv;
#endif

void main()
{
    gl_Position = worldViewProjection * vertex;
    vec3 at = (world * vertex).xyz;
    vec3 n = normalize(mat3(world) * normal);
    vec3 color = Linear(colour.rgb) * tint.rgb;
    vec3 sunlit = color * sunColor.rgb;
    vec3 ambient = color * Ambient(n.y) + emission.rgb * emission.w;
    float fog = Fog(at);
#ifdef TEXTURE
    uv = uv0 * textureShift.zw + textureShift.xy;
#endif
#ifdef PIXEL_LIGHT
    paint = vec4(ambient, colour.a * tint.a);
    haze = vec4(sunlit, fog);
    facing = n;
    place = at;
#ifdef SHADOWS
    inSun = InSunSpace(at, n);
#endif
#else
    vec3 light = ambient + sunlit * max(dot(n, sunDirection.xyz), 0.0);
    paint = vec4(Srgb(mix(light, fogColor.rgb, fog)), colour.a * tint.a);
    haze = vec4(0.0, 0.0, 0.0, fog);
#endif
}
