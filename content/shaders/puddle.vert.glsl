// Standing water on a road between two rows of houses. Opacity: 1 in its middle, 0 at its edge.
#include "frame.glsl"

in vec4 vertex;
in vec4 colour;
in vec2 uv0; // east and north along the road; the shorter, the farther away are the houses

uniform mat4 worldViewProjection;
uniform mat4 world;

out vec3 toEye;
out vec2 place;
out float strength;
out float clear; // how much the haze leaves
flat out vec2 road;

void main()
{
    gl_Position = worldViewProjection * vertex;
    vec3 at = (world * vertex).xyz;
    toEye = cameraPosition.xyz - at;
    place = at.xz;
    road = uv0;
    clear = 1.0 - Fog(at);
    strength = colour.a * clear;
}
