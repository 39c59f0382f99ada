// Pictures and texts of the HUD and the menus.
in vec4 vertex;
in vec4 colour;
in vec2 uv0;

uniform mat4 worldViewProjection;
uniform mat4 world;
uniform vec4 tint;
uniform vec4 textureShift; // offset, scale

out vec4 paint;
out vec2 uv;
out vec2 place;

void main()
{
    gl_Position = worldViewProjection * vertex;
    paint = colour * tint;
    uv = uv0 * textureShift.zw + textureShift.xy;
    place = (world * vertex).xy;
}
