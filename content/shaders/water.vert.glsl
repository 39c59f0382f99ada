// Open water: mirrors the sky, and lets its texture drift.
#include "frame.glsl"

in vec4 vertex;
in vec4 colour;
in vec2 uv0;

uniform mat4 worldViewProjection;
uniform mat4 world;
uniform vec4 tint;
uniform vec4 textureShift;

out vec4 paint;
out vec3 place;
out vec2 uv;

void main()
{
    gl_Position = worldViewProjection * vertex;
    place = (world * vertex).xyz;
    paint = vec4(Linear(colour.rgb) * tint.rgb, Fog(place));
    uv = uv0 * textureShift.zw + textureShift.xy;
}
