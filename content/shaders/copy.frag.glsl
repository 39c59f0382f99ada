// A finished 3D picture, on its way to the window; or a map of depths, to its twin.
in vec2 uv;

uniform sampler2D mainTexture;

#ifndef DEPTH
out vec4 pixel;
#endif

#ifdef SMOOTH
// Blends along edges. The four diagonal neighbours tell an edge's direction; green stands for brightness.
vec3 Smoothed()
{
    vec2 size = vec2(textureSize(mainTexture, 0));
    ivec2 at = ivec2(uv * size);
    float a = texelFetch(mainTexture, at + ivec2(-1, 1), 0).g;
    float b = texelFetch(mainTexture, at + ivec2(1, 1), 0).g;
    float c = texelFetch(mainTexture, at + ivec2(-1, -1), 0).g;
    float d = texelFetch(mainTexture, at + ivec2(1, -1), 0).g;
    vec2 along = vec2(c + d - a - b, a + c - b - d);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + 0.06), -4.0, 4.0) * 0.3 / size;
    return 0.5 * (texture(mainTexture, uv + along).rgb + texture(mainTexture, uv - along).rgb);
}
#endif

void main()
{
#ifdef DEPTH
    gl_FragDepth = texelFetch(mainTexture, ivec2(gl_FragCoord.xy), 0).r;
#elif defined(SMOOTH)
    pixel = vec4(Smoothed(), 1.0);
#else
    pixel = vec4(texture(mainTexture, uv).rgb, 1.0);
#endif
}
