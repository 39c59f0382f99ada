#include "frame.glsl"
#ifdef SHADOWS
#include "shadow.glsl"
#include "sunlit.glsl"
#endif

in vec4 paint;
in vec4 haze;
#ifdef PIXEL_LIGHT
in vec3 facing;
in vec3 place;
#endif
#ifdef SHADOWS
in vec3 inSun;
#endif
#ifdef TEXTURE
in vec2 uv;
uniform sampler2D mainTexture;
#endif

uniform vec4 surface; // glossiness, metallic, below which opacity nothing is drawn

out vec4 pixel;

void main()
{
    vec4 color = paint;
#ifdef PIXEL_LIGHT
    float sun = max(dot(facing, sunDirection.xyz), 0.0);
#ifdef SHADOWS
    sun *= Sunlit(inSun);
#endif
    vec3 light = paint.rgb + haze.rgb * sun;
#ifdef GLOSS
    // A soft image of the sky, clearer at a slant, and the sun's highlight.
    vec3 n = normalize(facing);
    vec3 view = normalize(cameraPosition.xyz - place);
    vec3 mirrored = reflect(-view, n);
    float slant = 1.0 - max(dot(n, view), 0.0);
    slant *= slant;
    float mirror = surface.x * mix(0.04 + 0.35 * slant * slant, 0.6, surface.y);
    float highlight = max(dot(mirrored, sunDirection.xyz), 0.0);
    highlight *= highlight;
    highlight *= highlight;
    highlight *= highlight;
    highlight *= highlight;
    highlight *= highlight;
    vec3 sky = Ambient(clamp(mirrored.y * 2.0, -1.0, 1.0));
    light = mix(light, sky, mirror) + sunColor.rgb * highlight * surface.x * 0.5 * min(sun * 4.0, 1.0);
    color.a = min(color.a + mirror, 1.0);
#endif
    color.rgb = Srgb(mix(light, fogColor.rgb, haze.a));
#endif
#ifdef TEXTURE
    color *= texture(mainTexture, uv);
    if (color.a < surface.z)
        discard;
#endif
    pixel = color;
}
