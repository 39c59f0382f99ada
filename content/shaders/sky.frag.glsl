#include "frame.glsl"

in vec3 way;

uniform vec4 tint;
uniform vec4 extra;   // exposure
uniform vec4 horizon; // colours by height
uniform vec4 middle;
uniform vec4 top;

out vec4 pixel;

void main()
{
    float up = way.y * inversesqrt(dot(way, way)); // sine of the height
    vec3 color = mix(horizon.rgb, middle.rgb, smoothstep(0.0, 0.156, up));  // 9 degrees
    color = mix(color, top.rgb, smoothstep(0.156, 0.545, up));              // 33 degrees
    pixel = vec4(Srgb(color * tint.rgb * extra.x), 1.0);
}
