#include "InverseCameraCommand.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "vehicles/driver/PlayerInput.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
/// Flips its model left to right in a mirrored view, so that its text stays readable.
class ReadableSign : public Component
{
protected:
    void OnStart() override
    {
        On(InverseCameraCommand::OnInvert, &ReadableSign::Mirror);
        if (PlayerInput::Instance().ReverseSteering())
            Mirror();
    }

private:
    void Mirror()
    {
        Mesh& mesh = FindBelow<MeshRenderer>()->Mesh();
        std::vector<Vector3> vertices = mesh.Vertices(), normals = mesh.Normals();
        for (std::vector<Vector3>* all : {&vertices, &normals})
            for (Vector3& each : *all)
                each.x = -each.x;
        mesh.SetVertices(vertices);
        mesh.SetNormals(normals);
        for (std::size_t i = 0; i < mesh.SubmeshCount(); ++i)
        {
            Mesh::Indices corners = mesh.Triangles(i);
            std::ranges::reverse(corners); // or their back faces would show
            mesh.SetTriangles(corners, i);
        }
    }
};

const Registered<ReadableSign> registered;
}
}
