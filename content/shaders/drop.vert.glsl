// A drop of rain on the lens or the windscreen.
in vec4 vertex;
in vec2 uv0;

uniform mat4 worldViewProjection;
uniform vec4 extra; // which picture, distortion (384 to 511), how many pictures there are side by side

out vec2 uv;
out vec2 place;

void main()
{
    gl_Position = worldViewProjection * vertex;
    uv = vec2((uv0.x + extra.x) / max(extra.z, 1.0), uv0.y);
    place = uv0 * 2.0 - 1.0;
}
