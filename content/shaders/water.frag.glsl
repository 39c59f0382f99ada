#include "frame.glsl"

in vec4 paint;
in vec3 place;
in vec2 uv;

#ifdef TEXTURE
uniform sampler2D mainTexture;
#endif

out vec4 pixel;

void main()
{
    vec2 p = place.xz;
    float t = clock.x;
    vec2 slope = vec2(sin(p.x * 0.9 + p.y * 0.4 + t * 1.1), sin(p.y * 1.1 - p.x * 0.3 + t * 0.9)) * 0.05 +
                 vec2(sin(p.x * 2.7 - p.y * 1.9 + t * 2.3), sin(p.y * 3.1 + p.x * 1.7 + t * 1.9)) * 0.03;
    vec3 n = normalize(vec3(slope.x, 1.0, slope.y));
    vec3 view = normalize(cameraPosition.xyz - place);
    vec3 mirrored = reflect(-view, n);
    float slant = 1.0 - max(dot(n, view), 0.0);
    vec3 color = paint.rgb * (ambientSky.rgb + sunColor.rgb * max(sunDirection.y, 0.0));
#ifdef TEXTURE
    color *= texture(mainTexture, uv).rgb;
#endif
    vec3 sky = mix(fogColor.rgb, ambientSky.rgb, clamp(mirrored.y * 1.5, 0.0, 1.0));
    color = mix(color, sky, 0.06 + 0.75 * slant * slant * slant);
    float glint = max(dot(mirrored, sunDirection.xyz), 0.0);
    glint *= glint;
    glint *= glint;
    glint *= glint;
    glint *= glint;
    glint *= glint;
    glint *= glint;
    color += sunColor.rgb * glint * 0.8;
    pixel = vec4(Srgb(mix(color, fogColor.rgb, paint.a)), 1.0);
}
