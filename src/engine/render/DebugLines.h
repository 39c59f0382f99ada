#pragma once

#include "Renderer.h"

namespace engine
{
/// Lines in the world for debugging. They last for one frame and are only drawn while `enabled` is set.
class DebugLines : public Renderer
{
public:
    static bool enabled;
    static engine::Color color;
    static Matrix4 matrix; ///< applied to all points

    static void Line(const Vector3& from, const Vector3& to);
    static void Quad(const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& d);
    static void Box(const Bounds& box);
    static void Arrow(const Vector3& from, const Vector3& to);

    std::shared_ptr<engine::Mesh> DrawnMesh() const override;
    Matrix4 DrawnPose() const override { return {}; }

protected:
    void OnCreate() override;

private:
    void Add(const Vector3& from, const Vector3& to);

    std::shared_ptr<engine::Mesh> mesh;
    std::vector<Vector3> vertices;
    std::vector<engine::Color> colors;
    std::vector<std::uint32_t> corners;
    int frame = -1;
};
}
