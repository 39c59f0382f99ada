// A square that fills the picture, behind everything else.
#include "frame.glsl"

in vec4 vertex;

uniform float upsideDown; // −1 where OGRE draws textures so

out vec3 way;

void main()
{
    gl_Position = vec4(vertex.x, vertex.y * upsideDown, 1.0, 1.0);
    way = cameraForward.xyz + cameraRight.xyz * (vertex.x * cameraSpread.x) + cameraUp.xyz * (vertex.y * cameraSpread.y);
}
