uniform highp sampler2DShadow shadowMaps;

// 1 in the sun, 0 in shadow.
float Sunlit(vec3 at)
{
    // The finest map that covers the spot, counted from its middle to 0.5 at its edges.
    vec2 spot = at.xy * shadowMap2.z + shadowMap2.xy;
    float fade = max(abs(spot.x), abs(spot.y)) * 20.0 - 8.8; // where the last map ends
    vec2 square = vec2(shadowPixels.w, shadowMap2.w);
    vec2 finer = at.xy * shadowMap1.z + shadowMap1.xy;
    if (max(abs(finer.x), abs(finer.y)) < 0.49)
    {
        spot = finer;
        square = vec2(1.5 * shadowPixels.z, shadowMap1.w);
    }
    finer = at.xy * shadowMap0.z + shadowMap0.xy;
    if (max(abs(finer.x), abs(finer.y)) < 0.49)
    {
        spot = finer;
        square = vec2(0.5 * shadowPixels.z, shadowMap0.w);
    }
    vec3 where = vec3(spot.x * shadowPixels.z + square.x, spot.y + 0.5, at.z - square.y);
    return max(texture(shadowMaps, where), clamp(fade, 0.0, 1.0)); // blended from four pixels
}
