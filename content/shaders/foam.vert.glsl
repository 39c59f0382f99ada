// Foam, wakes and dark images along hulls and walls: strips that lie on the water, however the boat rocks. Opacity: 1 where they are
// thickest, 0 where they end.
#include "frame.glsl"
#include "swell.glsl"

in vec4 vertex;
in vec4 colour;
#ifdef RIBBON
in vec2 uv0; // how old, from side to side
#endif
#if defined(RIBBON) || defined(RINGS)
out vec2 uv;
#endif

uniform mat4 worldViewProjection;
uniform mat4 world;
uniform vec4 tint;

out vec4 paint;
out vec3 strength; // how much the haze leaves; how soft edges must be to look smooth; how well its cells can be made out
out vec2 place;

void main()
{
    vec3 at = (world * vertex).xyz;
#ifdef RIBBON
    uv = uv0;
#endif
#ifdef RINGS
    uv = vertex.xy * 2.0;
#endif
#if defined(RIBBON) || defined(RINGS)
    vec3 lifted = vec3(0.0, clock.y + Swell(at.xz).x - at.y + 0.03, 0.0);
#else
    vec3 lifted = vec3(0.0, clock.y + Swell(at.xz).x + vertex.y - at.y + 0.03, 0.0);
#endif
    mat3 back = mat3(world) / dot(world[0], world[0]); // turned and scaled back into the object's space
    gl_Position = worldViewProjection * (vertex + vec4(lifted * back, 0.0));
    // Nearer than the images of image.vert.glsl, which lie in a plane just above all waves.
    vec3 above = mix(vec3(at.x, clock.y, at.z), cameraPosition.xyz, min(0.15 / (cameraPosition.y - clock.y), 0.5));
    vec4 crossing = worldViewProjection * (vertex + vec4((above - at) * back, 0.0));
    gl_Position.z = (crossing.z / crossing.w - 1.2e-4) * gl_Position.w;
    vec3 light = ambientSky.rgb + sunColor.rgb * max(sunDirection.y, 0.0);
    float fog = Fog(at);
    paint = vec4(Srgb(mix(Linear(colour.rgb) * tint.rgb * min(light, 1.0), fogColor.rgb, fog)), colour.a);
    vec3 eye = cameraPosition.xyz - at;
    float pixel = dot(eye, eye) * 0.0014 / max(eye.y, 0.5); // metres of water per pixel, along the line of sight
    strength = vec3(tint.a * (1.0 - fog), 6.0 / (1.0 + 5.0 * pixel), 1.0 / (1.0 + 4.0 * pixel * pixel));
    place = at.xz;
}
