#include "frame.glsl"

in vec4 paint;
in float haze;
#ifdef TEXTURE
in vec2 uv;
uniform sampler2D mainTexture;
#endif

out vec4 pixel;

void main()
{
    vec4 color = paint;
#ifdef TEXTURE
    color *= texture(mainTexture, uv);
#endif
#ifdef ADD
    color.a *= 1.0 - haze; // glow drowns in the haze
#else
    color.rgb = mix(color.rgb, Srgb(fogColor.rgb), haze);
#endif
    pixel = color;
}
