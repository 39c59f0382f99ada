// A square that fills the picture, behind everything else.
#include "frame.glsl"

in vec4 vertex;

out vec3 way;

void main()
{
    gl_Position = vec4(vertex.x, vertex.y, 1.0, 1.0);
    way = cameraForward.xyz + cameraRight.xyz * (vertex.x * cameraSpread.x) + cameraUp.xyz * (vertex.y * cameraSpread.y);
}
