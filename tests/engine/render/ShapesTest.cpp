/*
 * Checks that the box and the sphere fill one unit and that their triangles face away from the
 * origin.
 */
#include "engine/render/Shapes.h"
#include "engine/render/Mesh.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(Shapes, LookOutwards)
{
    for (const std::shared_ptr<Mesh>& mesh : {BoxMesh(), SphereMesh()})
    {
        EXPECT_LT(Distance(mesh->LocalBounds().Size(), Vector3::One()), 0.01f) << mesh->name;
        const std::vector<Vector3>& v = mesh->Vertices();
        const Mesh::Indices& t = mesh->Triangles();
        for (std::size_t i = 0; i < t.size(); i += 3)
        {
            const Vector3 normal = Cross(v[t[i + 1]] - v[t[i]], v[t[i + 2]] - v[t[i]]);
            // The sum of the corners points from the origin towards the triangle; the tolerance
            // lets rounding errors pass.
            EXPECT_GE(Dot(normal, v[t[i]] + v[t[i + 1]] + v[t[i + 2]]), -1e-6f) << mesh->name << " " << i;
        }
    }
}
}
