#include "MeshBuffers.h"

#include "engine/render/Mesh.h"

#include <OgreHardwareBufferManager.h>

#include <cstring>

namespace engine
{
namespace
{
struct Vertex
{
    Vector3 position;
    std::array<std::int8_t, 4> normal;
    std::array<std::uint8_t, 4> color;
    Vector2 uv;
    Vector2 uv2;
};

std::int8_t SignedByte(float value) { return std::int8_t(std::lround(std::clamp(value, -1.0f, 1.0f) * 127)); }
std::uint8_t Byte(float value) { return std::uint8_t(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); }
}

MeshBuffers::MeshBuffers() : vertices(std::make_unique<Ogre::VertexData>()), whole(std::make_unique<Ogre::IndexData>())
{
    Ogre::VertexDeclaration& layout = *vertices->vertexDeclaration;
    layout.addElement(0, offsetof(Vertex, position), Ogre::VET_FLOAT3, Ogre::VES_POSITION);
    layout.addElement(0, offsetof(Vertex, normal), Ogre::VET_BYTE4_NORM, Ogre::VES_NORMAL);
    layout.addElement(0, offsetof(Vertex, color), Ogre::VET_UBYTE4_NORM, Ogre::VES_COLOUR);
    layout.addElement(0, offsetof(Vertex, uv), Ogre::VET_FLOAT2, Ogre::VES_TEXTURE_COORDINATES, 0);
    layout.addElement(0, offsetof(Vertex, uv2), Ogre::VET_FLOAT2, Ogre::VES_TEXTURE_COORDINATES, 1);
}

MeshBuffers::~MeshBuffers() = default;

void MeshBuffers::Update(const Mesh& mesh)
{
    if (version == mesh.Version())
        return;
    version = mesh.Version();
    ++changes;
    Write(mesh);
}

void MeshBuffers::Write(const Mesh& mesh)
{
    Ogre::HardwareBufferManager& manager = Ogre::HardwareBufferManager::getSingleton();
    // What changes a second time will change again.
    const auto usage = changes > 1 ? Ogre::HardwareBuffer::HBU_DYNAMIC_WRITE_ONLY_DISCARDABLE
                                   : Ogre::HardwareBuffer::HBU_STATIC_WRITE_ONLY;

    const std::size_t count = mesh.Vertices().size();
    std::vector<Vertex> data(count);
    const auto& normals = mesh.Normals();
    const auto& colors = mesh.Colors();
    const auto& uv = mesh.Uv();
    const auto& uv2 = mesh.Uv2();
    for (std::size_t i = 0; i < count; ++i)
    {
        Vertex& v = data[i];
        v.position = mesh.Vertices()[i];
        const Vector3 n = i < normals.size() ? normals[i] : Vector3::Up();
        v.normal = {SignedByte(n.x), SignedByte(n.y), SignedByte(n.z), 0};
        const Color c = i < colors.size() ? colors[i] : Color();
        v.color = {Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a)};
        v.uv = i < uv.size() ? uv[i] : Vector2();
        v.uv2 = i < uv2.size() ? uv2[i] : Vector2();
    }
    vertices->vertexStart = 0;
    vertices->vertexCount = count;
    if (count > 0)
    {
        if (count > room || changes == 2)
        {
            room = std::max(count, room);
            vertices->vertexBufferBinding->setBinding(0, manager.createVertexBuffer(sizeof(Vertex), room, usage));
        }
        vertices->vertexBufferBinding->getBuffer(0)->writeData(0, count * sizeof(Vertex), data.data(), true);
    }

    Mesh::Indices corners;
    std::vector<Range> ranges;
    for (std::size_t i = 0; i < mesh.SubmeshCount(); ++i)
    {
        ranges.push_back({corners.size(), mesh.Triangles(i).size()});
        corners.insert(corners.end(), mesh.Triangles(i).begin(), mesh.Triangles(i).end());
    }
    const std::size_t bytes = corners.size() * sizeof(std::uint32_t);
    if (!corners.empty())
    {
        if (!whole->indexBuffer || whole->indexBuffer->getNumIndexes() < corners.size() || changes == 2)
            whole->indexBuffer = manager.createIndexBuffer(Ogre::HardwareIndexBuffer::IT_32BIT, corners.size(), usage);
        whole->indexBuffer->writeData(0, bytes, corners.data(), true);
    }
    whole->indexCount = corners.size();
    submeshes.resize(ranges.size());
    for (std::size_t i = 0; i < ranges.size(); ++i)
    {
        if (!submeshes[i])
            submeshes[i] = std::make_unique<Ogre::IndexData>();
        submeshes[i]->indexBuffer = whole->indexBuffer;
        submeshes[i]->indexStart = ranges[i].start;
        submeshes[i]->indexCount = ranges[i].count;
    }
}

void MeshBuffers::Fill(Ogre::RenderOperation& operation, std::size_t submesh) const
{
    operation.operationType = Ogre::RenderOperation::OT_TRIANGLE_LIST;
    operation.useIndexes = true;
    operation.vertexData = vertices.get();
    operation.indexData = submeshes[submesh].get();
}

void MeshBuffers::FillWhole(Ogre::RenderOperation& operation) const
{
    operation.operationType = Ogre::RenderOperation::OT_TRIANGLE_LIST;
    operation.useIndexes = true;
    operation.vertexData = vertices.get();
    operation.indexData = whole.get();
}

MeshBuffers& MeshMirror::Get(const std::shared_ptr<Mesh>& mesh)
{
    Entry& entry = entries[mesh.get()];
    if (!entry.buffers || entry.mesh.expired())
        entry = {mesh, std::make_unique<MeshBuffers>()};
    entry.buffers->Update(*mesh);
    return *entry.buffers;
}

void MeshMirror::Purge()
{
    std::erase_if(entries, [](const auto& item) { return item.second.mesh.expired(); });
}
}
