#include "frame.glsl"
#ifdef SHADOWS
#include "shadow.glsl"
#include "sunlit.glsl"
#endif

in vec4 paint;
#ifdef GROUND
#include "ground.glsl"
#endif
#ifdef GAPS
in float covers;
#endif
#ifdef SHADOWS
in vec3 shade;
in vec3 inSun;
#endif
#ifdef GLOSS
in vec3 facing;
in vec3 toEye;
in float shine;
#endif
#ifdef TEXTURE
in vec2 uv;
uniform sampler2D mainTexture;
#endif

uniform vec4 surface; // glossiness, metallic, opacity below which nothing is drawn

out vec4 pixel;

void main()
{
#ifdef GAPS
    // Things between the camera and the player's vehicle keep one pixel in four, and more towards the vehicle: otherwise a wall that
    // reaches out of that space would end in splinters. Only there, since a discard delays the depth test. A level surface near the camera
    // would cover the road, too. Of a wall, only the part that hides the vehicle fades, or the player would seem to be inside a house.
    vec2 off = gl_FragCoord.xy - kept.xy;
    float near = covers < 0.5 ? 0.6 * kept.w : gl_FragCoord.w;
    float left = dot(off, off) < kept.z * near * near ? max(0.9, 44.0 - 40.0 * gl_FragCoord.w / kept.w) : 4.0; // pixels in four
    if (covers < -0.5)
        left = min(left, 4.0 + treesAtEye.w * (12.0 - 60.0 * gl_FragCoord.w)); // within 5 metres of the camera
    else if (covers > 1.5 && roofs.x > 0.0)
        left = min(left, max(4.0 - 4.0 * roofs.x, 44.0 - 40.0 * gl_FragCoord.w / roofs.z));
    if (left < 4.0)
    {
        vec2 fine = floor(gl_FragCoord.xy), coarse = floor(gl_FragCoord.xy * 0.5);
        float order = mod(fine.x + 2.0 * fine.y, 4.0) + 0.25 * mod(coarse.x + 2.0 * coarse.y, 4.0);
        if (order >= left)
            discard;
    }
#endif
    vec4 color = paint;
#ifdef SHADOWS
    float sun = Sunlit(inSun);
    color.rgb = mix(shade, paint.rgb, sun);
#endif
#ifdef GROUND
    color.rgb *= Ground();
#endif
#ifdef WET
    // Level ground in the rain: dull nearby, at a slant it mirrors the sky. Its puddles have a shader of their own.
    vec3 view = normalize(toEye);
    float slant = 1.0 - view.y;
    slant *= slant;
    float mirror = shine * clamp(facing.y * 8.0 - 7.0, 0.0, 1.0) * (0.06 + 0.5 * slant * slant);
    vec3 sky = Srgb(mix(fogColor.rgb * 1.5, ambientSky.rgb * 1.3, clamp(view.y * 1.5, 0.0, 1.0))) * (0.5 + 0.5 * clamp(view.y * 5.0 - 0.4, 0.0, 1.0));
    color.rgb = mix(color.rgb, sky, mirror);
#elif defined(GLOSS)
    // A soft image of the sky, clearer at a slant, and the sun's highlight.
    vec3 n = normalize(facing);
    vec3 view = normalize(toEye);
    float ahead = dot(n, view);
    vec3 mirrored = 2.0 * ahead * n - view;
    float slant = 1.0 - max(ahead, 0.0);
    slant *= slant;
    float mirror = shine * mix(0.04 + 0.35 * slant * slant, 0.6, surface.y);
    float highlight = max(dot(mirrored, sunDirection.xyz), 0.0);
    highlight *= highlight;
    highlight *= highlight;
    highlight *= highlight;
    highlight *= highlight;
    highlight *= highlight;
#ifdef SHADOWS
    highlight *= sun;
#endif
    color.rgb = mix(color.rgb, Srgb(Ambient(clamp(mirrored.y * 2.0, -1.0, 1.0))), mirror) + sunColor.rgb * (highlight * shine * 0.35);
    color.a = min(color.a + mirror, 1.0);
#endif
#ifdef TEXTURE
    color *= texture(mainTexture, uv);
    if (color.a < surface.z)
        discard;
#endif
    pixel = color;
}
