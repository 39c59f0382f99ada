// What lies on the ground, by its place in the world: patches with straight edges, as if cut from paper. Sums of triangle waves
// give them, without a texture. Edges blur, and what is small fades, with the distance. Each addition counts: this is done for
// every pixel of the ground.

in vec3 place;

vec4 Waves(vec4 east, vec4 north) { return abs(fract(place.x * east + place.y * north) - 0.5); }

vec3 Ground()
{
    float near = gl_FragCoord.w * gl_FragCoord.w; // 1 / square metres ahead
#ifdef PLAIN
    // Weak machines see the broad patches alone.
#if defined(GRASS) || defined(SAND)
    vec2 wave = abs(fract(place.x * vec2(0.071, -0.097) + place.y * vec2(0.114, 0.069)) - 0.5);
    return vec3(1.0) + vec3(0.13, 0.07, 0.09) * clamp((wave.x - wave.y) * min(4000.0 * near, 9.0), -0.5, 0.5);
#elif defined(STONES)
    vec2 rim = abs(fract(place.xy * 0.4) - 0.5);
    return vec3(1.0 - clamp(max(rim.x, rim.y) * 60.0 - 29.0, 0.0, 1.0) * min(40.0 * near, 0.12));
#endif
#endif
#ifdef COUNTRY
    vec4 wave = Waves(vec4(0.0063, -0.0141, 0.0219, 0.0114), vec4(0.0132, 0.0087, -0.0093, 0.0201));
    float woods = clamp((wave.x + wave.y - wave.z - wave.w - 0.08) * 14.0, 0.0, 1.0);
    return 1.0 - place.z * woods * vec3(0.26, 0.15, 0.22);
#endif
#ifndef PLAIN
#ifdef GRASS
    vec4 wave = Waves(vec4(0.071, -0.097, 0.41, -0.53), vec4(0.114, 0.069, 0.47, 0.38));
    float clover = wave.x - wave.y;
    float tufts = clamp((clover + wave.z - wave.w) * min(3000.0 * near, 30.0), -0.5, 0.5);
    return vec3(1.0, 1.0, 0.98) + vec3(0.10, 0.09, 0.10) * tufts + vec3(0.16, 0.06, 0.10) * clover * min(12000.0 * near, 1.0); // from the air its rows would show
#endif
#ifdef SAND
    vec4 wave = Waves(vec4(0.071, -0.097, 0.12, -0.43), vec4(0.114, 0.069, 1.1, 0.58));
    float dunes = wave.x - wave.y;
    float ripple = clamp((dunes + wave.z - wave.w) * min(3000.0 * near, 12.0), -0.5, 0.5);
    float damp = clamp(3.7 - 6.0 * place.z + 2.0 * dunes, 0.0, 1.0);
    return vec3(1.0 + 0.07 * dunes + 0.08 * ripple - 0.21 * damp);
#endif
#ifdef STONES
    // Rows of stones, each shifted by half of one.
    vec2 at = place.xy * vec2(0.8, 1.6);
    at.x += 0.5 * floor(at.y);
    vec2 rim = abs(fract(at) - 0.5) * vec2(1.25, 0.625) - vec2(0.59, 0.2775); // metres into the joints
    return vec3(1.0 - clamp(max(rim.x, rim.y) * 50.0, 0.0, 1.0) * min(30.0 * near, 0.2));
#endif
#endif
}
