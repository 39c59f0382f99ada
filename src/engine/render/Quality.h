#pragma once

#include <span>
#include <string>
#include <string_view>

namespace engine
{
/// How much the picture may cost. The game switches between fixed levels, the cheapest first.
class Quality
{
public:
    struct Level
    {
        std::string name;
        float resolution; ///< of the 3D picture, relative to the window's
        bool smoothEdges;
        bool gloss;           ///< polished surfaces mirror the sky
        int shadowSplits;     ///< 0: no shadows
        int shadowMapSize;    ///< pixels of each split
        float shadowDistance; ///< metres
        float detail;         ///< distance up to which things keep their fine models, relative to the full one
        int glyphPage;        ///< width and height of a glyph texture, pixels
    };

    static std::span<const Level> Levels();
    static Quality& Current();

    int Index() const { return index; }
    const Level& Selected() const { return Levels()[std::size_t(index)]; }
    /// Returns false and changes nothing if there is no such level. If several have the name, takes the first.
    bool Select(int level);
    bool Select(std::string_view name);

    float detailBias = 1; ///< factor on the level's detail
    float Detail() const { return detailBias * Selected().detail; }
    int targetFrameRate = 60; ///< 30 or 60
    bool isUnlimited = false; ///< frames come as fast as they can

    float shadowDistance = 0; ///< metres; 0: the level's
    float ShadowDistance() const { return shadowDistance > 0 ? shadowDistance : Selected().shadowDistance; }

private:
    int index = 4;
};
}
