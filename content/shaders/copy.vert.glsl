// A finished picture, stretched over the window.
in vec4 vertex;
in vec2 uv0;

out vec2 uv;

void main()
{
    gl_Position = vertex;
    uv = uv0;
}
