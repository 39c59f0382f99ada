uniform highp sampler2DShadow shadowMaps;

bool Covers(vec4 map, vec3 at)
{
    vec2 away = abs(at.xy - map.xy);
    return max(away.x, away.y) < map.z * 0.97;
}

// 1 in the sun, 0 in shadow.
float Sunlit(vec3 at)
{
    float count = shadowPixels.z;
    vec4 map = count > 2.0 ? shadowMap2 : shadowMap1;
    float square = count - 1.0;
    if (Covers(shadowMap1, at))
    {
        map = shadowMap1;
        square = 1.0;
    }
    if (Covers(shadowMap0, at))
    {
        map = shadowMap0;
        square = 0.0;
    }
    vec2 spot = (at.xy - map.xy) / map.z * 0.5;
    vec3 where = vec3((spot.x + 0.5 + square) / count, spot.y + 0.5, at.z - map.w);

    // Two looks, each blended from four pixels.
    vec2 near = shadowPixels.xy * 0.5;
    float light = texture(shadowMaps, where + vec3(near.x, near.y, 0.0)) + texture(shadowMaps, where - vec3(near.x, near.y, 0.0));
    // Where the last map ends, the shadows fade.
    float edge = max(abs(spot.x), abs(spot.y));
    return mix(light * 0.5, 1.0, clamp(edge * 20.0 - 8.8, 0.0, 1.0));
}
