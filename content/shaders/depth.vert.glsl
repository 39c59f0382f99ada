// Into a depth map: where things are, nothing else.
in vec4 vertex;

uniform mat4 worldViewProjection;

void main() { gl_Position = worldViewProjection * vertex; }
