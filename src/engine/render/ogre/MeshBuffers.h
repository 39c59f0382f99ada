#pragma once

#include <OgreHardwareIndexBuffer.h>
#include <OgreHardwareVertexBuffer.h>
#include <OgreRenderOperation.h>

#include <memory>
#include <unordered_map>
#include <vector>

namespace engine
{
class Mesh;

/// A mesh in the graphics card's memory. All submeshes share one list of vertices and one of corners.
class MeshBuffers
{
public:
    MeshBuffers();
    ~MeshBuffers();

    /// Copies what has changed since the last time.
    void Update(const Mesh& mesh);

    std::size_t SubmeshCount() const { return submeshes.size(); }
    void Fill(Ogre::RenderOperation& operation, std::size_t submesh) const;
    /// All submeshes at once.
    void FillWhole(Ogre::RenderOperation& operation) const;

private:
    struct Range
    {
        std::size_t start;
        std::size_t count;
    };

    void Write(const Mesh& mesh);

    std::unique_ptr<Ogre::VertexData> vertices;
    std::vector<std::unique_ptr<Ogre::IndexData>> submeshes;
    std::unique_ptr<Ogre::IndexData> whole;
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
