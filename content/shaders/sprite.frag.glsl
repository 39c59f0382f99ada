in vec4 paint;
in vec2 uv;
#ifdef CLIP
in vec2 place;
uniform vec4 clip; // middle and size in world units
#endif
#ifdef TEXTURE
uniform sampler2D mainTexture;
#endif
#ifdef ALPHA_TEXTURE
uniform sampler2D alphaTexture;
#endif

out vec4 pixel;

void main()
{
#ifdef CLIP
    vec2 beyond = abs(place - clip.xy) - clip.zw * 0.5;
    if (max(beyond.x, beyond.y) > 0.0)
        discard;
#endif
    vec4 color = paint;
#ifdef TEXTURE
    color *= texture(mainTexture, uv);
#endif
#ifdef ALPHA_TEXTURE
    color.a = paint.a * texture(alphaTexture, uv).r;
#endif
    pixel = color;
}
