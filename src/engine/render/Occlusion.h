#pragma once

#include "engine/math/Bounds.h"
#include "engine/math/Matrix4.h"

#include <span>
#include <vector>

namespace engine
{
class Mesh;

/// Software occlusion culling, with a coarse depth buffer of large walls.
class Occlusion
{
public:
    /// Three corners for each triangle of a mesh that is large enough to hide much.
    static std::vector<Vector3> LargeFaces(const Mesh& mesh);

    /// Clears the buffer. The matrix leads from the world to −1 to 1 on all axes, in perspective.
    void Begin(const Matrix4& worldToClip);
    /// Draws faces into the buffer. Those that face the camera hide everything behind them.
    void Add(const Matrix4& pose, std::span<const Vector3> faces);
    /// Never true for a box that is visible through more than a gap of a few pixels.
    bool Hides(const Bounds& box) const;

private:
    struct Corner
    {
        float x, y;     ///< in cells, from the lower left
        float nearness; ///< 1 / metres ahead, which is linear across a plane in the picture
    };
    static constexpr int width = 256, height = 144;

    static Corner Place(const Vector4& clip);
    void Fill(const Corner& a, const Corner& b, const Corner& c);

    Matrix4 toClip;
    std::vector<float> nearest; ///< nearness in each cell; 0: nothing there
    bool isEmpty = true;
};
}
