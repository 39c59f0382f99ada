#include "frame.glsl"

in vec2 uv;
in vec2 place;

uniform vec4 tint;
uniform vec4 extra;
#ifdef TEXTURE
uniform sampler2D mainTexture;
#endif

out vec4 pixel;

void main()
{
    // Like a small lens: the sky below, the dark ground above. The stronger the distortion, the steeper.
    float bend = (extra.y - 384.0) / 127.0 + 0.6;
    vec3 seen = mix(Srgb(ambientSky.rgb), Srgb(ambientGround.rgb) * 0.6, clamp(place.y * bend + 0.5, 0.0, 1.0));
#ifdef TEXTURE
    float shape = texture(mainTexture, uv).a;
#else
    float shape = clamp(3.0 - 3.0 * dot(place, place), 0.0, 1.0);
#endif
    float glint = clamp(1.0 - 8.0 * distance(place, vec2(-0.35, 0.4)), 0.0, 1.0);
    // Clear in the middle: only its rim is seen.
    float rim = dot(place, place);
    pixel = vec4(seen * tint.rgb + glint, shape * tint.a * clamp(0.25 + 1.5 * rim * rim + glint, 0.0, 0.95));
}
