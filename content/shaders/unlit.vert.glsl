// Surfaces that no light changes: marks on the road, ribbons, smoke. A BILLBOARD's vertices are given by the middle of
// their square, which turns to the camera. Those of a GLEAM lie on the wet road, where the eye sees their middle mirrored.
#include "frame.glsl"
#ifdef MARK
#include "swell.glsl"
#endif

in vec4 vertex;
in vec4 colour;
in vec2 uv0;
in vec2 uv1; // of a billboard: size, turn

uniform mat4 worldViewProjection;
uniform mat4 world;
uniform vec4 tint;
uniform vec4 textureShift; // offset, scale

out vec4 paint;
#ifdef TEXTURE
out vec3 veil; // of the haze
out vec2 uv;
#endif

void main()
{
    vec4 at = vertex;
#ifdef BILLBOARD
    vec2 corner = (uv0 - 0.5) * uv1.x;
    corner = corner * cos(uv1.y) + vec2(-corner.y, corner.x) * sin(uv1.y);
    vec3 side = cameraRight.xyz * corner.x + cameraUp.xyz * corner.y;
    at.xyz += side * mat3(world) / dot(world[0], world[0]); // turned back into the object's space
#endif
#ifdef GLEAM
    vec3 lamp = (world * vertex).xyz, eye = cameraPosition.xyz;
    vec2 way = eye.xz - lamp.xz;
    float far = length(way) + 0.01, part = lamp.y / (lamp.y + max(eye.y, 0.5));
    vec2 ahead = way / far, corner = (uv0 - 0.5) * uv1.x * vec2(1.0, 3.0 + 0.22 * far); // the road's roughness draws it out
    vec2 spot = lamp.xz + way * part + ahead * corner.y + vec2(-ahead.y, ahead.x) * corner.x;
    at.xyz += (vec3(spot.x, 0.16, spot.y) - lamp) * mat3(world);
#endif
#ifdef MARK
    vec3 spot = (world * vertex).xyz;
    at.y += clock.w * Swell(spot.xz).x / length(world[1]);
#endif
    gl_Position = worldViewProjection * at;
#ifdef MARK
    // From afar its depth is that of a higher place, or crests between its vertices would cut it. Nearby it would then be seen through decks.
    float lift = clock.w * clock.z * 0.04 * smoothstep(25.0, 45.0, gl_Position.w);
    float nearer = min(lift / max(cameraPosition.y - spot.y, 0.1), 0.5);
    gl_Position.z -= (gl_Position.w - gl_Position.z) * nearer / (1.0 - nearer);
#endif
    paint = colour * tint;
#ifdef DAYLIGHT
    paint.rgb *= Srgb(clamp(ambientSky.rgb * 1.3 + sunColor.rgb * max(sunDirection.y, 0.0), 0.0, 1.0));
    float clear = min(3.5 * uv1.x, 14.0); // large puffs thin out before the eye, or they would hide the way
    paint.a *= smoothstep(0.3 * clear, clear, distance((world * vertex).xyz, cameraPosition.xyz));
#endif
#if defined(ADD) && defined(BILLBOARD)
    paint.a *= smoothstep(0.5, 2.0, distance((world * vertex).xyz, cameraPosition.xyz) / max(uv1.x, 0.01)); // a lamp never fills the picture
#endif
    float fog = Fog((world * at).xyz);
#ifdef ADD
    paint.a *= 1.0 - fog; // glow drowns in the haze
    vec3 haze = vec3(0.0);
#else
    paint.rgb *= 1.0 - fog;
    vec3 haze = Srgb(fogColor.rgb) * fog;
#endif
#ifndef TEXTURE
    paint.rgb += haze;
#else
    veil = haze;
    uv = uv0 * textureShift.zw + textureShift.xy;
#endif
}
