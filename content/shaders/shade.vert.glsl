// Painted shadows on the ground: only the light of the sky is left.
#include "frame.glsl"

in vec4 vertex;

uniform mat4 worldViewProjection;
uniform mat4 world;

out vec3 paint;

void main()
{
    gl_Position = worldViewProjection * vertex;
    vec3 sun = sunColor.rgb * max(sunDirection.y, 0.0);
    paint = mix(Srgb(ambientSky.rgb / (ambientSky.rgb + sun)), vec3(1.0), Fog((world * vertex).xyz));
}
