// Ground that the sun doesn't reach: as much of its light is left as the sky gives.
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
