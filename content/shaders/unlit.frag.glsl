in vec4 paint;
#ifdef TEXTURE
in vec3 veil;
in vec2 uv;
uniform sampler2D mainTexture;
#endif

out vec4 pixel;

void main()
{
    pixel = paint;
#ifdef TEXTURE
    pixel *= texture(mainTexture, uv);
    pixel.rgb += veil;
#else
    // Grain of one step of colour, or wide fades would show stripes in the dark.
    float grain = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))) - 0.5;
    pixel.rgb += grain / (255.0 * max(pixel.a, 0.1));
#endif
}
