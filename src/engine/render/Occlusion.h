#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Matrix4.h"

#include <span>
#include <vector>

namespace engine
{
class Mesh;

/// Tells what large walls hide: a coarse picture of how far they are.
class Occlusion
{
public:
    /// Three corners for each face of a mesh that is large enough to hide much.
    static std::vector<Vector3> LargeFaces(const Mesh& mesh);

    /// From the world to −1 to 1 on all axes, in perspective.
    void Begin(const Matrix4& worldToClip);
    /// Those that turn their front to the camera hide what is behind them.
    void Add(const Matrix4& pose, std::span<const Vector3> faces);
    /// Never says so of a box of which more can be seen than through a gap of a few pixels.
    bool Hides(const Bounds& box) const;

private:
    struct Corner
    {
        float x, y;     ///< in cells, from the lower left
        float nearness; ///< 1 / metres ahead: even on a plane, in the picture
    };
    static constexpr int width = 256, height = 144;

    static Corner Place(const Vector4& clip);
    void Fill(const Corner& a, const Corner& b, const Corner& c);

    Matrix4 toClip;
    std::vector<float> nearest; ///< of each cell; 0: nothing there
    bool isEmpty = true;
};
}
