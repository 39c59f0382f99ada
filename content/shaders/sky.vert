// A square that fills the picture, behind everything else.
#include "frame.glsl"

in vec4 vertex;

uniform mat4 cameraToWorld; // with the projection undone

out vec3 way;

void main()
{
    gl_Position = vec4(vertex.xy, 1.0, 1.0);
    vec4 far = cameraToWorld * vec4(vertex.xy, 1.0, 1.0);
    way = far.xyz / far.w - cameraPosition.xyz;
}
