// A grid that fills the picture, behind everything else. The colours are calculated at its vertices.
#include "frame.glsl"

in vec4 vertex;

uniform vec4 tint;
uniform vec4 extra;   // exposure
uniform vec4 horizon; // colours by height
uniform vec4 middle;
uniform vec4 top;

out vec3 paint;

void main()
{
    gl_Position = vec4(vertex.x, vertex.y, 1.0, 1.0);
    vec3 way = cameraForward.xyz + cameraRight.xyz * (vertex.x * cameraSpread.x) + cameraUp.xyz * (vertex.y * cameraSpread.y);
    float up = normalize(way).y; // sine of the elevation
    vec3 color = mix(horizon.rgb, middle.rgb, smoothstep(0.0, 0.156, up));  // 9 degrees
    color = mix(color, top.rgb, smoothstep(0.156, 0.545, up));              // 33 degrees
    color = mix(fogColor.rgb, color * tint.rgb * extra.x, clamp(up * 25.0, 0.0, 1.0)); // land and sea end in the haze
    if (roofs.x > 0.0)
        color *= 1.0 - 0.98 * smoothstep(0.2, 0.3, -up); // below a roof that fades: houses have no floor
    paint = Srgb(color);
}
