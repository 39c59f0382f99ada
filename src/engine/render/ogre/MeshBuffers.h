#pragma once

#include "engine/math/Bounds.h"

#include <OgreHardwareIndexBuffer.h>
#include <OgreHardwareVertexBuffer.h>
#include <OgreRenderOperation.h>

#include <memory>
#include <unordered_map>
#include <vector>

namespace engine
{
class Frustum;
class Mesh;
struct Matrix4;

/// A mesh in the graphics card's memory. All submeshes share one list of vertices and one of corners, in which neighbours
/// stand together: of a large mesh only the parts that are seen are drawn.
class MeshBuffers
{
public:
    MeshBuffers();
    ~MeshBuffers();

    /// Copies what has changed since the last time.
    void Update(const Mesh& mesh);

    /// Neighbouring triangles.
    struct Patch
    {
        std::size_t start; ///< in the list of corners
        std::size_t count;
        Bounds bounds;
    };

    std::size_t SubmeshCount() const { return submeshes.size(); }
    /// What lies in a frustum of the world, of one submesh or of several.
    std::vector<Patch> Seen(const Frustum& frustum, const Matrix4& pose, std::size_t submesh, std::size_t count = 1) const;
    /// The first submesh of a small mesh.
    const Patch& Whole() const { return submeshes.front().front(); }
    void Fill(Ogre::RenderOperation& operation, Ogre::IndexData& part, const Patch& patch) const;

private:
    void Write(const Mesh& mesh);
    void WriteVertices(const Mesh& mesh, int usage);
    void WriteCorners(const Mesh& mesh, int usage);

    std::unique_ptr<Ogre::VertexData> vertices;
    Ogre::HardwareIndexBufferSharedPtr corners;
    std::vector<std::vector<Patch>> submeshes;
    std::size_t room = 0; ///< vertices that the buffer has place for
    std::uint32_t version = 0;
    int changes = 0;
};

/// The buffers of all meshes that are in use.
class MeshMirror
{
public:
    MeshBuffers& Get(const std::shared_ptr<Mesh>& mesh);
    /// Frees those whose mesh is gone.
    void Purge();

private:
    struct Entry
    {
        std::weak_ptr<Mesh> mesh;
        std::unique_ptr<MeshBuffers> buffers;
    };
    std::unordered_map<const Mesh*, Entry> entries;
};
}
