/*
 * Holds the mesh to draw, which is shared until Mesh() is called and replaced by a private copy
 * then.
 */
#include "MeshRenderer.h"

#include "Mesh.h"

namespace engine
{
namespace
{
const Registered<MeshRenderer> registered;
}

void MeshRenderer::Describe(Fields<MeshRenderer>& fields)
{
    fields.Base<Renderer>().Add("mesh", &MeshRenderer::SharedMesh, &MeshRenderer::SetSharedMesh);
}

void MeshRenderer::SetSharedMesh(std::shared_ptr<engine::Mesh> value)
{
    mesh = std::move(value);
    // The new mesh may have other users, so the next call of Mesh() copies again.
    ownMesh = false;
}

engine::Mesh& MeshRenderer::Mesh()
{
    if (!ownMesh)
    {
        mesh = mesh ? mesh->Copy() : std::make_shared<engine::Mesh>();
        ownMesh = true;
    }
    return *mesh;
}
}
