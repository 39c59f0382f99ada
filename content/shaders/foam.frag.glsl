#include "frame.glsl"
#include "swell.glsl"

in vec4 paint;
in vec3 strength; // how much the haze leaves; how soft edges must be to look smooth; how well its cells can be made out
in vec2 place;
#if defined(RIBBON) || defined(RINGS)
in vec2 uv;
#endif

out vec4 pixel;

void main()
{
#ifdef RINGS
    // Rings run outwards from something that moves in still water.
    float away = length(uv);
    float ring = clamp(1.6 - abs(fract(away * 2.5 - clock.x * 0.5) - 0.5) * 7.0, 0.0, 1.0);
    pixel = vec4(paint.rgb, ring * clamp(1.2 - 1.2 * away, 0.0, 0.8) * strength.x);
#else
    // Foam lies in round cells of about a metre, that come apart where it grows thin.
    vec4 turns = place.xxxx * vec4(0.61, -0.43, 0.94, 0.22) + place.yyyy * vec4(0.33, 0.74, -0.55, 1.12) + clock.x * vec4(0.05, 0.07, -0.06, 0.08);
    vec4 wave = Wave(turns + Wave(turns.yzwx * 0.4).yzwx * 0.18);
    float cells = (wave.x + wave.y + wave.z + wave.w) * strength.z;
    float thick = paint.a;
#ifdef RIBBON
    // Two arms run aside from the bow, between them the water that the propeller churned.
    float aside = abs(uv.y * 2.0 - 1.0);
    float arm = 1.1 - abs(aside - 0.84) * (5.0 + 6.0 * uv.x);
    float churned = 1.25 - aside * (1.7 + 1.3 * uv.x);
    thick *= clamp(max(arm, churned), 0.0, 1.0) * clamp(uv.x * 30.0, 0.0, 1.0); // it rises behind the stern
#else
    thick = min(thick * 1.3, 1.0);
#endif
    float lace = clamp(0.5 + (thick - 0.48 + 0.17 * cells) * strength.y * clamp(thick * thick * 2.0, 0.12, 1.0), 0.0, 1.0); // the last of it melts away
    // Around it the water is full of air, or of the hull's colour.
    float seen = max(lace * min(0.35 + thick, 0.95), thick * 0.42) * min(thick * 8.0, 1.0); // nothing is left where the strip ends
    pixel = vec4(paint.rgb * mix(vec3(0.60, 0.86, 0.92), vec3(1.0), lace), seen * strength.x);
#endif
}
