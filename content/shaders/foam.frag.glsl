#include "frame.glsl"
#include "swell.glsl"

in vec4 paint;
in float strength;
in vec2 place;
#ifdef RIBBON
in vec2 uv;
#endif

out vec4 pixel;

void main()
{
    float t = clock.x;
    vec4 wave = Wave(place.xxxx * vec4(0.9, -0.5, 1.7, 0.6) + place.yyyy * vec4(0.5, 1.1, -0.9, 1.9) + t * vec4(0.25, 0.3, -0.35, 0.28));
    wave = Wave(wave.yzwx * 0.2 + place.xyxy * vec4(1.0, 1.8, -2.6, 3.1) + t * 0.2);
    float thick = paint.a;
#ifdef RIBBON
    // Two arms run aside from the bow, between them the water that the propeller churned.
    float aside = abs(uv.y * 2.0 - 1.0);
    float arm = clamp(1.15 - abs(aside - 0.80) * (4.0 + 2.0 * uv.x), 0.0, 1.0);
    float churned = clamp(1.2 - aside * (1.6 + 3.0 * uv.x), 0.0, 1.0) * (1.0 - 0.5 * uv.x);
    thick *= max(arm, churned);
#endif
    float lace = clamp((thick - 0.52 - 0.15 * (wave.x + wave.y + wave.z)) * 5.0, 0.0, 1.0);
    // Below the lace the water is full of air, or of the hull's colour.
    pixel = vec4(paint.rgb * mix(vec3(0.50, 0.80, 0.86), vec3(1.0), lace), max(lace, thick * 0.45) * strength);
}
