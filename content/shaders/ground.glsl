// Patterns on the ground, by its place in the world. Grass and sand come from a texture, 16 metres wide, and vary once more in wide
// patches, so that its repetition doesn't show. Small details fade with the distance. Each addition counts: this runs for every
// pixel of the ground.

in vec3 place;
#if defined(GRASS) || defined(SAND)
in float clear;
uniform sampler2D groundTexture; // tufts, ripples, patches
#endif

vec4 Waves(vec4 east, vec4 north) { return abs(fract(place.x * east + place.y * north) - 0.5); }

vec3 Ground()
{
#ifdef STONES
    float near = gl_FragCoord.w * gl_FragCoord.w; // 1 / squared distance ahead
#endif
#ifdef COUNTRY
    vec4 wave = Waves(vec4(0.0063, -0.0141, 0.0219, 0.0114), vec4(0.0132, 0.0087, -0.0093, 0.0201));
    float woods = clamp((wave.x + wave.y - wave.z - wave.w - 0.08) * 14.0, 0.0, 1.0);
    return 1.0 - place.z * woods * vec3(0.26, 0.15, 0.22);
#endif
#if defined(GRASS) || defined(SAND)
    float patches = texture(groundTexture, vec2(0.0071, -0.0033) * place.x + vec2(0.0033, 0.0071) * place.y).b - 0.5;
    patches *= clear;
#endif
#ifdef GRASS
    vec3 color = vec3(1.0) + vec3(0.34, 0.15, 0.22) * patches;
#ifndef PLAIN
    color += vec3(0.2, 0.18, 0.18) * (texture(groundTexture, place.xy * 0.0625).r - 0.5);
#endif
    return color;
#endif
#ifdef SAND
    float light = 1.0 + 0.14 * patches;
#ifndef PLAIN
    light += 0.16 * (texture(groundTexture, place.xy * 0.0625).g - 0.5) 
        - 0.21 * clamp(2.8 - 6.0 * place.z + 3.0 * patches, 0.0, 1.0) * clamp(1.0 + 2.0 * place.z, 0.0, 1.0); // damp around the water's edge
#endif
    return vec3(light);
#endif
#ifdef STONES
#ifdef PLAIN
    vec2 rim = abs(fract(place.xy * 0.4) - 0.5);
    return vec3(1.0 - clamp(max(rim.x, rim.y) * 60.0 - 29.0, 0.0, 1.0) * min(40.0 * near, 0.12));
#else
    // Rows of stones, each shifted by half of one.
    vec2 at = place.xy * vec2(0.8, 1.6);
    at.x += 0.5 * floor(at.y);
    vec2 rim = abs(fract(at) - 0.5) * vec2(1.25, 0.625) - vec2(0.59, 0.2775); // metres into the joints
    return vec3(1.0 - clamp(max(rim.x, rim.y) * 50.0, 0.0, 1.0) * min(30.0 * near, 0.2));
#endif
#endif
}
