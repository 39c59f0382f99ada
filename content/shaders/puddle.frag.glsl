#include "frame.glsl"
#include "swell.glsl"

in vec3 toEye;
in vec2 place;
in float strength;
in float clear;
flat in vec2 road;

out vec4 pixel;

void main()
{
    // Drops make it tremble.
    vec4 wave = Wave(place.xxxx * vec4(1.9, -1.3, 2.7, 0.7) + place.yyyy * vec4(0.8, 2.3, -1.8, 3.1) + clock.x * vec4(1.6, 2.0, 2.5, 2.9));
    vec3 view = normalize(toEye);
    vec3 way = vec3(-view.x, view.y, -view.z) + vec3(wave.x + wave.y, 0.0, wave.z + wave.w) * 0.003;
    vec3 sky = mix(fogColor.rgb, ambientSky.rgb * 1.2, clamp(way.y * 1.5, 0.0, 1.0)) * (1.3 - view.y); // from above, the ground is seen
    // Mirrors not the houses that stand there, but some of the same height around a small yard: in so little water nobody can tell.
    // Sky alone, as it would be mirrored along the road and from high above, would look like spilt paint.
    vec2 across = vec2(-road.y, road.x);
    float ahead = abs(dot(way.xz, road)), aside = abs(dot(way.xz, across)), far = 9.0 / max(max(ahead * 0.8, aside), 0.01), high = 0.55 * way.y * far;
    float run = 0.12 * dot(place + way.xz * far, aside > ahead * 0.8 ? road : across) + 0.3, number = floor(run);
    float roof = fract(run) < 0.12 ? 1.5 : 5.0 + 2.5 * fract(number * 0.618);
    vec3 wall = ambientEquator.rgb * mix(vec3(0.13, 0.15, 0.19), vec3(0.08, 0.12, 0.17), fract(number * 0.381));
    vec2 panes = vec2(run * 3.0, high * 0.4), pane = fract(panes) - 0.5; // a few are lit, and blurred by the drops
    if (fract((floor(panes.x) + 3.0 * floor(panes.y)) * 0.618) < 0.3)
        wall += vec3(0.5, 0.27, 0.11) * min(20.0 * gl_FragCoord.w, 1.0) * clamp(0.8 - 12.0 * pane.x * pane.x - 4.0 * pane.y * pane.y, 0.0, 1.0);
    wall = mix(wall, fogColor.rgb, clamp(far * 0.008, 0.0, 0.85));
    vec3 color = Srgb(mix(wall, sky, clamp(high - roof + 0.5, 0.0, 1.0)));
#ifndef PLAIN
    // Each drop draws a ring, now here, now there.
    vec2 cell = floor(place * 1.6);
    float chance = fract(52.98 * fract(dot(cell, vec2(0.0671, 0.00584)))), age = clock.x * 1.3 + chance;
    vec2 drop = fract(place * 1.6) - 0.5 - 0.4 * (fract(floor(age) * vec2(0.618, 0.381) + chance * vec2(7.0, 13.0)) - 0.5);
    age = fract(age);
    float ring = clamp(1.0 - 22.0 * abs(length(drop) - 0.3 * age), -0.4, 1.0) + 0.4;
    color += ring * (1.0 - age) * 0.16 * clamp(40.0 * gl_FragCoord.w - 0.8, 0.0, 1.0);
#endif
    // Its rim is only wet, and darker than the road.
    float water = clamp(strength * 5.0 - 1.5, 0.0, 1.0);
    pixel = vec4(color * water, mix(strength * 1.2, clear * (0.88 - 0.4 * view.y), water));
}
