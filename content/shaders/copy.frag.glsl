// A finished 3D picture, on its way to the window.
in vec2 uv;

uniform sampler2D mainTexture;

out vec4 pixel;

#ifdef SMOOTH
float Brightness(vec3 c) { return dot(c, vec3(0.3, 0.6, 0.1)); }

// Blends along edges, as far as the four neighbours at the corners tell their direction.
vec3 Smoothed()
{
    vec2 size = vec2(textureSize(mainTexture, 0));
    ivec2 at = ivec2(uv * size);
    vec3 middle = texelFetch(mainTexture, at, 0).rgb;
    float here = Brightness(middle);
    float a = Brightness(texelFetch(mainTexture, at + ivec2(-1, 1), 0).rgb);
    float b = Brightness(texelFetch(mainTexture, at + ivec2(1, 1), 0).rgb);
    float c = Brightness(texelFetch(mainTexture, at + ivec2(-1, -1), 0).rgb);
    float d = Brightness(texelFetch(mainTexture, at + ivec2(1, -1), 0).rgb);
    float least = min(here, min(min(a, b), min(c, d)));
    float most = max(here, max(max(a, b), max(c, d)));

    vec2 along = vec2(c + d - a - b, a + c - b - d);
    float shorter = min(abs(along.x), abs(along.y)) + 0.03;
    along = clamp(along / shorter, -4.0, 4.0) / size;
    vec3 close = 0.5 * (texture(mainTexture, uv + along * 0.17).rgb + texture(mainTexture, uv - along * 0.17).rgb);
    vec3 wide = 0.5 * close + 0.25 * (texture(mainTexture, uv + along * 0.5).rgb + texture(mainTexture, uv - along * 0.5).rgb);
    float found = Brightness(wide);
    vec3 smoothed = found < least || found > most ? close : wide;
    return most - least < 0.06 ? middle : smoothed;
}
#endif

void main()
{
#ifdef SMOOTH
    pixel = vec4(Smoothed(), 1.0);
#else
    pixel = vec4(texture(mainTexture, uv).rgb, 1.0);
#endif
}
