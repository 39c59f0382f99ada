// The immediate-mode GUI.
in vec4 vertex;
in vec4 colour;
in vec2 uv0;

uniform mat4 worldViewProjection;

out vec4 paint;
out vec2 uv;

void main()
{
    gl_Position = worldViewProjection * vertex;
    paint = colour;
    uv = uv0;
}
