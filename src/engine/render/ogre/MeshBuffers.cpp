/*
 * Keeps a mesh in one vertex buffer and one index buffer, with the indices cut into patches that
 * can be left out of a draw separately. Update() uploads a new version of the mesh, Seen() then
 * picks the visible patches and joins neighbours into ranges, and Fill() describes one such range
 * to OGRE. The counter `changes` steers the upload: the first one is static and sorted into
 * patches, later ones are dynamic and skip the sorting. MeshMirror holds the buffers of each mesh
 * and updates them whenever they are asked for.
 */
#include "MeshBuffers.h"

#include "engine/render/Frustum.h"
#include "engine/render/Mesh.h"

#include <OgreHardwareBufferManager.h>

#include <algorithm>
#include <numeric>

namespace engine
{
namespace
{
// Copied to the graphics card byte by byte, so the declaration in the constructor has to name the
// same types and offsets.
struct Vertex
{
    Vector3 position;
    std::array<std::int8_t, 4> normal;
    Mesh::ColorBytes color;
    Vector2 uv;
    Vector2 uv2;
};

// 0.5 becomes 64 and -1 becomes -127. Without the clamp, a value slightly above 1 could overflow
// and flip its sign.
std::int8_t SignedByte(float value) { return std::int8_t(std::lround(std::clamp(value, -1.0f, 1.0f) * 127)); }

constexpr std::size_t patchSize = 500; ///< triangles; one draw call costs about as much as half of them

// `corners` are indices of vertices; `middle` alone decides into which patch the triangle goes.
struct Triangle
{
    std::array<std::uint32_t, 3> corners;
    Vector3 middle;
};

/// Splits the triangles in halves until each part is small enough for a patch. Within a patch they keep their order.
void SortIntoPatches(std::span<Triangle> triangles, std::vector<std::size_t>& sizes)
{
    // The sizes are added in the order of the sorted triangles and sum up to their number, so
    // AddPatches() can walk through both side by side.
    if (triangles.size() <= patchSize)
    {
        sizes.push_back(triangles.size());
        return;
    }
    Bounds box{triangles.front().middle, {}};
    for (const Triangle& triangle : triangles)
        box.Enclose(triangle.middle);
    const Vector3 size = box.Size();
    // Cuts across the longest side, which keeps patches compact. On a tie x goes before z and z
    // before y.
    const auto axis = size.x >= size.y && size.x >= size.z ? &Vector3::x : size.z >= size.y ? &Vector3::z : &Vector3::y;
    std::vector<float> places;
    for (const Triangle& triangle : triangles)
        places.push_back(triangle.middle.*axis);
    const auto half = places.begin() + std::ptrdiff_t(places.size() / 2);
    // Works on a copy of the coordinates, so the triangles' order isn't disturbed by finding the
    // median.
    std::ranges::nth_element(places, half);
    const auto second = std::stable_partition(triangles.begin(), triangles.end(),
                                              [&, limit = *half](const Triangle& triangle) { return triangle.middle.*axis < limit; });
    // Middles at 1, 2, 3 and 4 give a limit of 3 and two halves of two. With 5, 5, 5 and 9 the
    // limit is 5, nothing lies below it and `first` is 0. The median itself is never below the
    // limit, so the second half is never empty and the recursion ends.
    const std::size_t first = std::size_t(second - triangles.begin());
    if (first == 0)
    {
        sizes.push_back(triangles.size()); // too many in one place to be split
        return;
    }
    SortIntoPatches(triangles.first(first), sizes);
    SortIntoPatches(triangles.subspan(first), sizes);
}

/// End of the merged part to which the corner at `begin` belongs.
std::size_t EndOfPart(const std::vector<std::uint32_t>& parts, std::span<const std::uint32_t> corners, std::size_t begin)
{
    // `parts` holds the first vertex of each part in ascending order: with {0, 100, 250}, corner
    // 120 belongs to the range from 100 up to 250. The first entry must not exceed the corner, or
    // there would be nothing before `next`.
    const auto next = std::ranges::upper_bound(parts, corners[begin]);
    const std::uint32_t first = *(next - 1), end = next == parts.end() ? UINT32_MAX : *next;
    // Parts must not share vertices within a triangle, or the run would end in the middle of one.
    // If no foreign corner follows, the result is the end of `corners`.
    const auto other = std::find_if(corners.begin() + std::ptrdiff_t(begin), corners.end(),
                                    [=](std::uint32_t corner) { return corner < first || corner >= end; });
    return std::size_t(other - corners.begin());
}
}

MeshBuffers::MeshBuffers() : vertices(std::make_unique<Ogre::VertexData>())
{
    Ogre::VertexDeclaration& layout = *vertices->vertexDeclaration;
    layout.addElement(0, offsetof(Vertex, position), Ogre::VET_FLOAT3, Ogre::VES_POSITION);
    // The signed bytes reach the shader as values from -1 to 1.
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
    // Counted before writing, because Write() and the methods below it expect 1 for the first
    // upload and 2 for the second.
    ++changes;
    Write(mesh);
}

void MeshBuffers::Write(const Mesh& mesh)
{
    // A mesh that changes a second time will probably change again.
    const auto usage = changes > 1 ? Ogre::HardwareBuffer::HBU_DYNAMIC_WRITE_ONLY_DISCARDABLE : Ogre::HardwareBuffer::HBU_STATIC_WRITE_ONLY;
    WriteVertices(mesh, usage);
    WriteCorners(mesh, usage);
}

void MeshBuffers::WriteVertices(const Mesh& mesh, int usage)
{
    const std::size_t count = mesh.Vertices().size();
    std::vector<Vertex> data(count);
    const auto& normals = mesh.Normals();
    const auto& colors = mesh.PackedColors();
    const auto& uv = mesh.Uv();
    const auto& uv2 = mesh.Uv2();
    for (std::size_t i = 0; i < count; ++i)
    {
        Vertex& v = data[i];
        v.position = mesh.Vertices()[i];
        // Attributes may be shorter than the positions or missing: the rest gets an upward normal,
        // white, and zero for both texture coordinates.
        const Vector3 n = i < normals.size() ? normals[i] : Vector3::Up();
        v.normal = {SignedByte(n.x), SignedByte(n.y), SignedByte(n.z), 0};
        v.color = i < colors.size() ? colors[i] : Mesh::ColorBytes{255, 255, 255, 255};
        v.uv = i < uv.size() ? uv[i] : Vector2();
        v.uv2 = i < uv2.size() ? uv2[i] : Vector2();
    }
    vertices->vertexStart = 0;
    vertices->vertexCount = count;
    // An empty buffer can't be created; a count of 0 is enough to describe the empty mesh.
    if (count == 0)
        return;
    // The second upload replaces the static buffer by a dynamic one even if the data would fit.
    // After 100 vertices, an update with 80 makes a dynamic buffer for 100, and a later one with
    // 90 reuses it.
    if (count > room || changes == 2)
    {
        room = std::max(count, room);
        vertices->vertexBufferBinding->setBinding(
            0, Ogre::HardwareBufferManager::getSingleton().createVertexBuffer(sizeof(Vertex), room, Ogre::HardwareBuffer::Usage(usage)));
    }
    // The last argument discards the old content, so the driver needn't wait for draws that still
    // read it.
    vertices->vertexBufferBinding->getBuffer(0)->writeData(0, count * sizeof(Vertex), data.data(), true);
}

void MeshBuffers::WriteCorners(const Mesh& mesh, int usage)
{
    Mesh::Indices all;
    // Set before the loop, since AddPatches() reads it.
    isMerged = !mesh.Parts().empty();
    submeshes.assign(mesh.SubmeshCount(), {});
    for (std::size_t i = 0; i < submeshes.size(); ++i)
    {
        const std::span<const std::uint32_t> own = mesh.Triangles(i);
        // Empty submeshes skip the loop, so AddPatches() always gets at least one corner. In a
        // merged mesh each run of one part gets patches of its own.
        for (std::size_t begin = 0, end; begin < own.size(); begin = end)
        {
            end = isMerged ? EndOfPart(mesh.Parts(), own, begin) : own.size();
            AddPatches(mesh, own.subspan(begin, end - begin), submeshes[i], all);
        }
    }
    // No patch exists in this case, so an older index buffer can stay without being drawn.
    if (all.empty())
        return;
    if (!corners || corners->getNumIndexes() < all.size() || changes == 2)
        corners = Ogre::HardwareBufferManager::getSingleton().createIndexBuffer(Ogre::HardwareIndexBuffer::IT_32BIT, all.size(),
                                                                                Ogre::HardwareBuffer::Usage(usage));
    corners->writeData(0, all.size() * sizeof(std::uint32_t), all.data(), true);
}

void MeshBuffers::AddPatches(const Mesh& mesh, std::span<const std::uint32_t> own, std::vector<Patch>& patches, Mesh::Indices& all) const
{
    Bounds box = mesh.LocalBounds();
    if (isMerged)
    {
        // Starts at a vertex of the part, as a box that started at the origin would always include
        // it.
        box = {mesh.Vertices()[own.front()], {}};
        for (const std::uint32_t corner : own)
            box.Enclose(mesh.Vertices()[corner]);
    }
    // Sorting would cost too much for a mesh that keeps changing, so it stays in one patch for
    // each run.
    if (changes > 1 || own.size() / 3 <= patchSize)
    {
        patches.push_back({all.size(), own.size(), box, box});
        all.insert(all.end(), own.begin(), own.end());
        return;
    }
    std::vector<Triangle> triangles;
    // Expects whole triangles, that is a multiple of three corners.
    for (std::size_t k = 0; k < own.size(); k += 3)
    {
        const auto at = [&](std::size_t corner) { return mesh.Vertices()[own[k + corner]]; };
        triangles.push_back({{own[k], own[k + 1], own[k + 2]}, (at(0) + at(1) + at(2)) / 3});
    }
    std::vector<std::size_t> sizes;
    SortIntoPatches(triangles, sizes);
    auto triangle = triangles.begin();
    for (const std::size_t size : sizes)
    {
        // 1200 triangles with distinct middles are halved twice into four patches of 300, which
        // start 0, 900, 1800 and 2700 indices after the present end of `all`. `bounds` grows
        // around the patch alone, while `box` covers the whole part.
        Patch& patch = patches.emplace_back(Patch{all.size(), size * 3, {triangle->middle, {}}, box});
        for (const auto end = triangle + std::ptrdiff_t(size); triangle != end; ++triangle)
            for (const std::uint32_t corner : triangle->corners)
            {
                all.push_back(corner);
                patch.bounds.Enclose(mesh.Vertices()[corner]);
            }
    }
}

// `submesh` and `count` must lie within the mesh's submeshes. The three tests get boxes
// transformed by `pose`, and an empty function skips its test.
std::vector<MeshBuffers::Patch> MeshBuffers::Seen(const Frustum& frustum, const Matrix4& pose, std::size_t submesh, std::size_t count,
                                                  const std::function<bool(const Bounds&)>& isHidden,
                                                  const std::function<bool(const Bounds&)>& isTooSmall,
                                                  const std::function<bool(const Bounds&)>& isApart) const
{
    std::vector<Patch> seen;
    for (const std::vector<Patch>& patches : std::span(submeshes).subspan(submesh, count))
        for (const Patch& patch : patches)
        {
            // A single patch is its whole submesh, so it isn't tested against the frustum or
            // `isHidden` here.
            if (patches.size() > 1)
                if (const Bounds box = pose.Box(patch.bounds); !frustum.Touches(box) || (isHidden && isHidden(box)))
                    continue;
            // Judged by the whole part, or a large thing could lose single patches that are small
            // by themselves.
            if (isMerged && isTooSmall && isTooSmall(pose.Box(patch.part)))
                continue;
            const bool apart = isApart && isApart(pose.Box(patch.bounds));
            // Patches that follow each other in the index buffer become one draw call, also across
            // submeshes: 0 to 900 and 900 to 1800 give one range of 1800. A patch left out between
            // them, or a different `isApart`, starts a new range.
            if (seen.empty() || seen.back().start + seen.back().count != patch.start || seen.back().isApart != apart)
            {
                seen.push_back(patch);
                seen.back().isApart = apart;
                continue;
            }
            seen.back().count += patch.count;
            seen.back().bounds.Enclose(patch.bounds);
        }
    return seen;
}

// The operation keeps pointers to `part` and to the vertices, so both have to outlive the draw.
void MeshBuffers::Fill(Ogre::RenderOperation& operation, Ogre::IndexData& part, const Patch& patch) const
{
    part.indexBuffer = corners;
    part.indexStart = patch.start;
    part.indexCount = patch.count;
    operation.operationType = Ogre::RenderOperation::OT_TRIANGLE_LIST;
    operation.useIndexes = true;
    operation.vertexData = vertices.get();
    operation.indexData = &part;
}

MeshBuffers& MeshMirror::Get(const std::shared_ptr<Mesh>& mesh)
{
    Entry& entry = entries[mesh.get()];
    // An expired pointer means that the address now belongs to another mesh, whose data needs new
    // buffers.
    if (!entry.buffers || entry.mesh.expired())
        entry = {mesh, std::make_unique<MeshBuffers>()};
    entry.buffers->Update(*mesh);
    return *entry.buffers;
}

void MeshMirror::Purge()
{
    // This destroys the buffers, so references from Get() to those of dead meshes end here.
    std::erase_if(entries, [](const auto& item) { return item.second.mesh.expired(); });
}
}
