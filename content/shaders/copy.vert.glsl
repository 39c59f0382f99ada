// A finished picture, stretched over the window.
in vec4 vertex;
in vec2 uv0;

out vec2 uv;

#ifdef DEPTH
uniform mat4 worldViewProjection;
#endif

void main()
{
#ifdef DEPTH
    gl_Position = worldViewProjection * vertex; // a part of the map
#else
    gl_Position = vertex;
#endif
    uv = uv0;
}
