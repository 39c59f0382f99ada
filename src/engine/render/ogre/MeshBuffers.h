#pragma once

#include "engine/render/Mesh.h"

#include <OgreHardwareIndexBuffer.h>
#include <OgreHardwareVertexBuffer.h>
#include <OgreRenderOperation.h>

#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

namespace engine
{
class Frustum;
struct Matrix4;

/// A mesh in the graphics card's memory. All submeshes share one vertex buffer and one index buffer, in which neighbouring triangles stand
/// together: only the visible parts of a large mesh are drawn.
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
        std::size_t start; ///< in the index buffer
        std::size_t count;
        Bounds bounds;
        Bounds part;          ///< of the whole merged part to which it belongs
        bool isApart = false; ///< see Seen
    };

    std::size_t SubmeshCount() const { return submeshes.size(); }
    /// The patches of one or more submeshes that lie in a frustum in world space and aren't hidden. Of a merged mesh, leaves out the parts
    /// that are too small. Joins neighbours for which `isApart` gives the same.
    std::vector<Patch> Seen(const Frustum& frustum, const Matrix4& pose, std::size_t submesh, std::size_t count = 1,
                            const std::function<bool(const Bounds&)>& isHidden = {},
                            const std::function<bool(const Bounds&)>& isTooSmall = {},
                            const std::function<bool(const Bounds&)>& isApart = {}) const;
    /// The first submesh of a small mesh.
    const Patch& Whole() const { return submeshes.front().front(); }
    void Fill(Ogre::RenderOperation& operation, Ogre::IndexData& part, const Patch& patch) const;

private:
    void Write(const Mesh& mesh);
    void WriteVertices(const Mesh& mesh, int usage);
    void WriteCorners(const Mesh& mesh, int usage);
    void AddPatches(const Mesh& mesh, std::span<const std::uint32_t> own, std::vector<Patch>& patches, Mesh::Indices& all) const;

    std::unique_ptr<Ogre::VertexData> vertices;
    Ogre::HardwareIndexBufferSharedPtr corners;
    std::vector<std::vector<Patch>> submeshes;
    bool isMerged = false; ///< of several parts
    std::size_t room = 0;  ///< capacity of the vertex buffer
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
