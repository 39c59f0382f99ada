// Painted surfaces in the sun. Light is calculated here, at the vertices, since pixels are expensive without a graphics card. They only
// choose between sun and shadow, and glossy ones mirror the sky.
#include "frame.glsl"
#ifdef SHADOWS
#include "shadow.glsl"
#endif

in vec4 vertex;
in vec3 normal;
in vec4 colour; // sRGB
in vec2 uv0;

uniform mat4 worldViewProjection;
uniform mat4 world;
uniform vec4 tint;
uniform vec4 surface;  // glossiness, metallic, opacity below which nothing is drawn
uniform vec4 emission; // light, and how strong it is
uniform vec4 textureShift; // offset, scale

out vec4 paint; // in the sun; opacity
#ifdef SHADOWS
out vec3 shade; // out of it
out vec3 inSun;
#endif
#ifdef GLOSS
out vec3 facing;
out vec3 toEye;
out float shine;
#endif
#ifdef TEXTURE
out vec2 uv;
#endif
#ifdef GROUND
out vec3 place; // in the world: east, north; metres above the sea where it slopes into it, or how much is seen of a hill's woods
#endif
#if defined(GRASS) || defined(SAND)
out float clear; // how much the haze leaves
#endif

#ifdef GAPS
out float covers; // -1: a tree, 0: a wall or a post, 1: a level surface, 2: a roof

/// Pulls a vertex that belongs to the tree down to its stump. Its opacity holds its direction from its own trunk, in sixteenths of a circle:
/// it differs for a tree beside this one whose crown reaches into it.
vec3 WithoutCrown(vec4 tree, vec3 at)
{
    vec3 inward = tree.xzy - at;
    float aside = dot(inward.xz, inward.xz), angle = (1.0 - colour.a) * 255.0 * 0.3927 - 0.3927;
    float outward = -dot(inward.xz, vec2(cos(angle), sin(angle)));
    bool isTrunk = aside < 0.1;
    bool isOfTree = colour.a < 0.998 && aside < 16.0 && (isTrunk || outward > 0.7 * sqrt(aside));
    if (isTrunk && colour.g < 1.6 * colour.b) // no leaves
        inward.xz = vec2(0.0);                // it stays as thick as it is
    return at.y > 1.6 && isOfTree ? inward * tree.w : vec3(0.0);
}
#endif

void main()
{
    gl_Position = worldViewProjection * vertex;
    vec3 at = (world * vertex).xyz;
    vec3 n = normalize(mat3(world) * normal);
#ifdef GAPS
    bool isScenery = world[3].xz == vec2(0.0), isOfTree = isScenery && colour.a < 0.998; // all of it stands at the world's origin
    covers = isOfTree && at.y > 1.6 ? -1.0 : abs(n.y) < 0.7 ? 0.0 : isScenery && at.y > roofs.y ? 2.0 : 1.0;
    // By far the most vertices aren't near a tree that fades.
    if (hidingTree.w > 0.0 && isOfTree)
    {
        vec3 inward = WithoutCrown(hidingTree, at);
        gl_Position += worldViewProjection * vec4(inward * mat3(world), 0.0);
    }
    if (bentHedge.w > 0.0 && isScenery && at.y > 0.6 && at.y < 1.2 && colour.g > 1.35 * colour.b && colour.r < 1.3 * colour.g)
    {
        vec2 aside = (at.xz - bentHedge.xy) / bentHedge.z;
        gl_Position -= worldViewProjection * vec4(0.0, 0.7 * bentHedge.w * max(1.0 - dot(aside, aside), 0.0), 0.0, 0.0);
    }
#endif
    vec3 color = Linear(colour.rgb) * tint.rgb;
    float fog = Fog(at);
#ifdef COUNTRY
    // Haze lies in the valleys, so that each row of hills stands out against the foot of the next one.
    // From the air, the view goes through it.
    float away = distance(at, cameraPosition.xyz), through = clamp(1.0 - 2.5 * (cameraPosition.y - at.y) / away, 0.0, 1.0);
    fog += (1.0 - fog) * 0.6 * clamp(1.0 - at.y * 0.035, 0.0, 1.0) * clamp(away * 0.006 - 1.0, 0.0, 1.0) * fogRange.z * through;
#endif
    vec3 ambient = mix(color * Ambient(n.y) + emission.rgb * emission.w, fogColor.rgb, fog);
    vec3 sunlit = color * sunColor.rgb * (max(dot(n, sunDirection.xyz), 0.0) * (1.0 - fog));
    paint = vec4(Srgb(ambient + sunlit), min(colour.a * 1.07, 1.0) * tint.a); // the last part only marks trees
#ifdef SHADOWS
    shade = Srgb(ambient);
    inSun = InSunSpace(at, n);
#endif
#ifdef GLOSS
    facing = n;
    toEye = cameraPosition.xyz - at;
    shine = surface.x * (1.0 - fog);
#endif
#ifdef TEXTURE
    uv = uv0 * textureShift.zw + textureShift.xy;
#endif
#ifdef COUNTRY
    place = vec3(at.xz, (1.0 - fog) * clamp(at.y * 0.12 - 0.5, 0.0, 1.0) * clamp(6.0 - at.y * 0.07, 0.0, 1.0));
#elif defined(GROUND)
    place = vec3(at.xz, (dot(n.xz, n.xz) > 0.0001 ? at.y - clock.y : 9.0) + fog); // nothing looks damp through the haze
#endif
#if defined(GRASS) || defined(SAND)
    clear = 1.0 - fog;
#endif
}
