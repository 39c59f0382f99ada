#include "frame.glsl"
#include "swell.glsl"

in vec3 toEye;
in vec2 place;
in float strength;
flat in vec2 road;

out vec4 pixel;

void main()
{
    // Drops make it tremble.
    vec4 wave = Wave(place.xxxx * vec4(1.9, -1.3, 2.7, 0.7) + place.yyyy * vec4(0.8, 2.3, -1.8, 3.1) + clock.x * vec4(1.6, 2.0, 2.5, 2.9));
    vec3 view = normalize(toEye);
    vec3 way = vec3(-view.x, view.y, -view.z) + vec3(wave.x + wave.y, 0.0, wave.z + wave.w) * 0.012;
    vec3 sky = mix(fogColor.rgb * 0.8, ambientSky.rgb, clamp(way.y * 1.5, 0.0, 1.0));
    // Not the houses that stand there, but some as far away and as high: in so little water nobody can tell.
    float aside = dot(way.xz, vec2(-road.y, road.x)), far = 9.0 / max(abs(aside), 0.01), high = way.y * far;
    float run = (dot(place, road) + dot(way.xz, road) * far) * 0.12 + (aside > 0.0 ? 0.4 : 0.0), number = floor(run);
    float roof = fract(run) < 0.1 ? 2.0 : 7.0 + 3.0 * fract(number * 0.618);
    vec3 wall = ambientEquator.rgb * (0.35 + 0.3 * fract(number * 0.381));
    vec2 window = abs(fract(vec2(run * 3.0, high * 0.33)) - 0.5);
    if (max(window.x, window.y) < 0.22 && fract(number * 0.73 + floor(run * 3.0) * 0.41 + floor(high * 0.33) * 0.27) < 0.35)
        wall = vec3(0.55, 0.30, 0.11);
    wall = mix(wall, fogColor.rgb, clamp(far * 0.008, 0.0, 0.85));
    vec3 color = mix(wall, sky, clamp((high - roof) * 3.0, 0.0, 1.0));
    float slant = 1.0 - view.y;
    pixel = vec4(Srgb(color), strength * (0.35 + 0.6 * slant));
}
