/*
 * Reads .glb files into models, converting them to the engine's handedness, colours and texture
 * coordinates. Model::Read lets tinygltf parse the bytes, then Builder walks the scene's nodes and
 * makes a part of each, reading meshes and materials when they are first needed. Skins follow once
 * all parts have their numbers. Reader does the access to the raw numbers and checks each list
 * before using it. Problems in the file are thrown as exceptions from any depth and end in Read,
 * which logs them and returns null, so there is never half a model.
 */
#include "Material.h"
#include "Mesh.h"
#include "Model.h"
#include "Texture.h"
#include "engine/data/Log.h"
#include "engine/data/ResourceStore.h"

#include <tiny_gltf.h>

#include <algorithm>
#include <cstring>
#include <map>

namespace engine
{
namespace
{
const ResourceLoader<Model> loader({".glb"}, [](const ResourceFile& file) { return Model::Read(file.bytes); });

// Model files are right-handed, with their left at +x: mirroring x gives our space. That turns triangles inside out, unless two of their
// corners are swapped.
Vector3 Mirrored(Vector3 v) { return {-v.x, v.y, v.z}; }
// Mirroring x reverses turns about y and z and leaves those about x: (0, 0.7, 0, 0.7) becomes (0,
// −0.7, 0, 0.7).
Quaternion Mirrored(const Quaternion& q) { return {q.x, -q.y, -q.z, q.w}; }
Matrix4 Mirrored(const Matrix4& m)
{
    const Matrix4 mirror = Matrix4::Scaling({-1, 1, 1});
    // The right one brings a point into the file's space, the left one brings the result back. A
    // shift by 2 along x becomes one by −2.
    return mirror * m * mirror;
}

// glTF gives colours in linear light, while the engine's are sRGB: 0.5 becomes about 0.735.
// Opacity isn't light and stays as it is.
Color FromLinear(float r, float g, float b, float a)
{
    const auto srgb = [](float c) { return c <= 0.0031308f ? c * 12.92f : 1.055f * std::pow(c, 1 / 2.4f) - 0.055f; };
    return {srgb(r), srgb(g), srgb(b), a};
}

/// Reads a file's accessors, its lists of numbers.
class Reader
{
public:
    // Keeps a reference, so the file has to outlive the reader.
    explicit Reader(const tinygltf::Model& file) : file(file) {}

    /// The numbers of a list one after the other, `width` for each item.
    std::vector<float> Floats(int accessorIndex, int width) const
    {
        // A missing list has the index −1, which becomes a huge number here and makes at() throw.
        const tinygltf::Accessor& accessor = file.accessors.at(std::size_t(accessorIndex));
        const int parts = tinygltf::GetNumComponentsInType(std::uint32_t(accessor.type));
        const int size = SizeOfOne(
            accessor, {TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE, TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT, TINYGLTF_COMPONENT_TYPE_FLOAT});
        CheckPlace(accessor, parts * size);
        // Numbers that the file lacks stay 1: a colour of three numbers, read with a width of 4,
        // becomes opaque.
        std::vector<float> numbers(accessor.count * std::size_t(width), 1.0f);
        Visit(accessor, [&](std::size_t item, const unsigned char* at) {
            // Numbers beyond `width` are skipped.
            for (int i = 0; i < std::min(parts, width); ++i)
                numbers[item * std::size_t(width) + std::size_t(i)] = Number(at + i * size, accessor.componentType);
        });
        return numbers;
    }

    Mesh::Indices Corners(int accessorIndex) const
    {
        const tinygltf::Accessor& accessor = file.accessors.at(std::size_t(accessorIndex));
        const int size = SizeOfOne(accessor, {TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE, TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT,
                                              TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT});
        CheckPlace(accessor, size);
        Mesh::Indices corners(accessor.count);
        Visit(accessor, [&](std::size_t item, const unsigned char* at) {
            // Has to start at 0, since a short index fills only the lower bytes: 0x34, 0x12 gives
            // 0x1234.
            std::uint32_t value = 0;
            std::memcpy(&value, at, std::size_t(size)); // files and this machine are little-endian
            corners[item] = value;
        });
        return corners;
    }

private:
    static int SizeOfOne(const tinygltf::Accessor& accessor, std::initializer_list<int> kinds)
    {
        // Each caller names the kinds that it can convert.
        if (std::ranges::find(kinds, accessor.componentType) == kinds.end())
            throw std::runtime_error("a list has numbers of an unknown kind");
        return tinygltf::GetComponentSizeInBytes(std::uint32_t(accessor.componentType));
    }

    /// Checks the size that a list claims, before memory is allocated for it.
    void CheckPlace(const tinygltf::Accessor& accessor, int itemSize) const
    {
        const tinygltf::BufferView& view = file.bufferViews.at(std::size_t(accessor.bufferView));
        const std::size_t size = file.buffers.at(std::size_t(view.buffer)).data.size();
        const int stride = accessor.ByteStride(view);
        // Cutting both offsets to the size keeps the sum from overflowing. An offset beyond the
        // data still fails below, because the item no longer fits behind it.
        const std::size_t start = std::min(view.byteOffset, size) + std::min(accessor.byteOffset, size);
        const std::size_t end = start + std::size_t(std::max(itemSize, 0));
        // Divides instead of multiplying, since a huge count could overflow. With 100 bytes, a
        // start of 4, and items and stride of 12, the first item ends at 16 and (100 − 16) / 12 =
        // 7 more fit, so a count of 8 passes and 9 throws.
        if (itemSize <= 0 || stride <= 0 || (accessor.count > 0 && (end > size || accessor.count - 1 > (size - end) / std::size_t(stride))))
            throw std::runtime_error("a list reaches beyond the end of the file");
    }

    // Calls `use` with the number and the first byte of each item. It checks nothing itself, so
    // CheckPlace has to come first.
    template <class Use>
    void Visit(const tinygltf::Accessor& accessor, Use use) const
    {
        const tinygltf::BufferView& view = file.bufferViews.at(std::size_t(accessor.bufferView));
        const std::vector<unsigned char>& data = file.buffers.at(std::size_t(view.buffer)).data;
        // The stride may be larger than an item, when several lists are interleaved.
        const std::size_t stride = std::size_t(accessor.ByteStride(view));
        const std::size_t start = view.byteOffset + accessor.byteOffset;
        for (std::size_t i = 0; i < accessor.count; ++i)
            use(i, &data[start + i * stride]);
    }

    // Whole numbers are always scaled to 0 to 1, whether or not the file marks them as normalised.
    // ReadWeights has to undo this for bone numbers.
    static float Number(const unsigned char* at, int type)
    {
        switch (type)
        {
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE: return float(*at) / 255;
        case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT: return float(at[0] | at[1] << 8) / 65535;
        default:
            float value;
            // Copied byte by byte, because the address needn't be aligned for a float.
            std::memcpy(&value, at, sizeof value);
            return value;
        }
    }

    const tinygltf::Model& file;
};

// Serves positions and normals alike, since both are mirrored in the same way.
std::vector<Vector3> Vectors(const std::vector<float>& numbers)
{
    std::vector<Vector3> vectors;
    for (std::size_t i = 0; i + 2 < numbers.size(); i += 3)
        vectors.push_back(Mirrored(Vector3{numbers[i], numbers[i + 1], numbers[i + 2]}));
    return vectors;
}

std::shared_ptr<Texture> ReadTexture(const tinygltf::Model& file, int index)
{
    if (index < 0)
        return nullptr;
    const tinygltf::Image& image = file.images.at(std::size_t(file.textures.at(std::size_t(index)).source));
    // The image still holds the encoded file, as KeepPicture left it.
    const std::shared_ptr<Texture> texture = Texture::Decode(std::as_bytes(std::span(image.image)));
    if (texture)
        texture->name = image.name;
    return texture;
}

/// Keeps pictures encoded until ReadTexture decodes them.
bool KeepPicture(tinygltf::Image* image, int, std::string*, std::string*, int, int, const unsigned char* bytes, int size, void*)
{
    image->image.assign(bytes, bytes + size);
    return true;
}

/// Returns the same material for equal ones of all models, so that static things can be drawn together.
std::shared_ptr<Material> Shared(const std::shared_ptr<Material>& made)
{
    // Weak pointers, so that the list doesn't keep materials of unloaded models alive.
    static std::vector<std::weak_ptr<Material>> known;
    std::erase_if(known, [](const auto& material) { return material.expired(); });
    for (const std::weak_ptr<Material>& weak : known)
    {
        const std::shared_ptr<Material> other = weak.lock();
        // Whoever gets this one shares it with other models, so it mustn't be changed without a
        // copy.
        if (other && other->name == made->name && &other->Shader() == &made->Shader() && other->All() == made->All())
            return other;
    }
    known.push_back(made);
    return made;
}

std::shared_ptr<Material> ReadMaterial(const tinygltf::Model& file, int index)
{
    auto material = std::make_shared<Material>("Standard");
    // A primitive without a material has the index −1.
    if (index < 0)
        return Shared(material);
    const tinygltf::Material& source = file.materials.at(std::size_t(index));
    const tinygltf::PbrMetallicRoughness& pbr = source.pbrMetallicRoughness;
    const auto& c = pbr.baseColorFactor;
    const auto& e = source.emissiveFactor;
    material->name = source.name;
    material->SetColor(FromLinear(float(c[0]), float(c[1]), float(c[2]), float(c[3])));
    // Rough surfaces hardly reflect anything: drawing them without gloss is cheaper.
    material->SetFloat("_Glossiness", pbr.roughnessFactor > 0.6 ? 0 : 1 - float(pbr.roughnessFactor));
    material->SetFloat("_Metallic", float(pbr.metallicFactor));
    material->SetColor("_EmissionColor", FromLinear(float(e[0]), float(e[1]), float(e[2]), 1));
    // The mode also decides the render queue of "lit" shaders. Opaque materials keep the shader's
    // default.
    if (source.alphaMode != "OPAQUE")
        material->SetFloat("_Mode", float(source.alphaMode == "MASK" ? SurfaceMode::Cutout : SurfaceMode::Transparent));
    if (source.alphaMode == "MASK")
        material->SetFloat("_Cutoff", float(source.alphaCutoff));
    if (const auto texture = ReadTexture(file, pbr.baseColorTexture.index))
        material->SetTexture(texture);
    return Shared(material);
}

/// Gives the ground and the distant scenery shaders of their own. Glossy materials, such as a pond's, stay as they are.
std::shared_ptr<Material> Outdoors(const std::shared_ptr<Material>& material, const std::string& part)
{
    // "ground_sand" looks for the shader "Ground sand". Without one, the part keeps its material.
    const Shader* shader = part.starts_with("ground_") ? Shader::Find("Ground " + part.substr(7))
                           : part == "scenery"         ? Shader::Find("Scenery")
                                                       : nullptr;
    if (!shader || material->Float("_Glossiness") > 0)
        return material;
    // The material may be in use on other parts and in other models, which have to keep their
    // shader.
    const std::shared_ptr<Material> made = material->Copy();
    made->SetShader(*shader);
    // Several parts of the same ground thus end up with one material again.
    return Shared(made);
}

/// Index of a primitive's accessor; −1 if it has none of this name.
int ListOf(const tinygltf::Primitive& piece, const char* name)
{
    const auto found = piece.attributes.find(name);
    return found == piece.attributes.end() ? -1 : found->second;
}

/// Empty if the mesh has no bones.
std::vector<BoneWeights> ReadWeights(const tinygltf::Model& file, const tinygltf::Primitive& piece)
{
    const int bones = ListOf(piece, "JOINTS_0"), shares = ListOf(piece, "WEIGHTS_0");
    if (bones < 0 || shares < 0)
        return {};
    const Reader reader(file);
    const std::vector<float> joints = reader.Floats(bones, 4), parts = reader.Floats(shares, 4);
    if (parts.size() != joints.size())
        throw std::runtime_error("not every vertex has its weights");
    const bool areBytes = file.accessors[std::size_t(bones)].componentType == TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE;
    // Has to match the divisor in Number().
    const float most = areBytes ? 255 : 65535; // Floats() has divided whole numbers by this
    std::vector<BoneWeights> weights(joints.size() / 4);
    for (std::size_t i = 0; i < joints.size(); ++i)
    {
        // Bone 3, stored as a byte, arrives as 3 / 255 = 0.01176. Multiplying may land just below
        // 3, so it is rounded, not cut off.
        weights[i / 4].bones[i % 4] = std::uint16_t(std::lround(joints[i] * most));
        weights[i / 4].weights[i % 4] = parts[i];
    }
    return weights;
}

/// The corners of all triangles, checked against the number of vertices. Swaps two in each triangle, because of the mirroring.
Mesh::Indices ReadCorners(const Reader& reader, const tinygltf::Primitive& piece, std::size_t vertices)
{
    Mesh::Indices corners;
    // Without a list of indices, every three vertices in a row make a triangle.
    if (piece.indices >= 0)
        corners = reader.Corners(piece.indices);
    else
        for (std::uint32_t i = 0; i < vertices; ++i)
            corners.push_back(i);
    // Later code, such as Mesh::RecalculateNormals, uses corners as indices without checking them.
    if (std::ranges::any_of(corners, [&](std::uint32_t corner) { return corner >= vertices; }))
        throw std::runtime_error("a triangle has a corner that doesn't exist");
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3)
        std::swap(corners[i + 1], corners[i + 2]);
    return corners;
}

/// All primitives of a mesh in one, with a submesh for each.
std::shared_ptr<Mesh> ReadMesh(const tinygltf::Model& file, const tinygltf::Mesh& source)
{
    const Reader reader(file);
    auto mesh = std::make_shared<Mesh>();
    mesh->name = source.name;
    std::vector<Vector3> vertices, normals;
    std::vector<Color> colors;
    std::vector<Vector2> uv;
    std::vector<BoneWeights> weights;
    for (std::size_t i = 0; i < source.primitives.size(); ++i)
    {
        const tinygltf::Primitive& piece = source.primitives[i];
        // Corners in the file count from the start of their own primitive. If the first one has
        // 100 vertices, corner 0 of the second becomes 100.
        const std::size_t first = vertices.size();
        const std::vector<Vector3> points = Vectors(reader.Floats(ListOf(piece, "POSITION"), 3));
        vertices.insert(vertices.end(), points.begin(), points.end());
        if (const int list = ListOf(piece, "NORMAL"); list >= 0)
        {
            const std::vector<Vector3> read = Vectors(reader.Floats(list, 3));
            normals.insert(normals.end(), read.begin(), read.end());
        }
        // Fills in for missing normals and cuts off surplus ones, so that the next primitive's
        // begin at the right place.
        normals.resize(vertices.size(), Vector3::Up());
        if (const int list = ListOf(piece, "COLOR_0"); list >= 0)
        {
            const std::vector<float> n = reader.Floats(list, 4);
            for (std::size_t k = 0; k < n.size(); k += 4)
                colors.push_back(FromLinear(n[k], n[k + 1], n[k + 2], n[k + 3]));
        }
        colors.resize(vertices.size());
        if (const int list = ListOf(piece, "TEXCOORD_0"); list >= 0)
        {
            const std::vector<float> n = reader.Floats(list, 2);
            // Gives earlier primitives without coordinates zeros, so that these line up with their
            // own vertices.
            uv.resize(first);
            // glTF measures the second coordinate from the top of the picture, so it is turned
            // over.
            for (std::size_t k = 0; k < n.size(); k += 2)
                uv.push_back({n[k], 1 - n[k + 1]});
        }
        if (const std::vector<BoneWeights> read = ReadWeights(file, piece); !read.empty())
        {
            // Vertices of earlier primitives without bones get weights of 0.
            weights.resize(first);
            weights.insert(weights.end(), read.begin(), read.end());
        }
        Mesh::Indices corners = ReadCorners(reader, piece, points.size());
        for (std::uint32_t& corner : corners)
            corner += std::uint32_t(first);
        // The submesh has the primitive's number, and Builder::Add lists one material per
        // primitive in the same order.
        mesh->SetTriangles(corners, i);
    }
    mesh->SetVertices(vertices);
    mesh->SetNormals(normals);
    mesh->SetColors(colors);
    mesh->SetUv(uv);
    mesh->SetWeights(weights);
    return mesh;
}

// Builds one model from one file. Nodes become parts in the order in which the walk reaches them,
// so their numbers differ from those in the file, and `partOf` translates between the two.
class Builder
{
public:
    explicit Builder(const tinygltf::Model& file) : file(file), model(std::make_shared<Model>()), partOf(file.nodes.size(), -1) {}

    std::shared_ptr<Model> Build()
    {
        // A file that names no default scene has −1 here and uses its first one.
        const int scene = std::max(file.defaultScene, 0);
        for (const int node : file.scenes.at(std::size_t(scene)).nodes)
            Add(node, -1, 0);
        // Comes after the walk, since a joint may be reached later than the mesh that it moves.
        // Nodes outside the scene still have −1 and are left out.
        for (std::size_t node = 0; node < partOf.size(); ++node)
            if (partOf[node] >= 0 && file.nodes[node].skin >= 0)
                AddSkin(model->parts[std::size_t(partOf[node])], file.skins.at(std::size_t(file.nodes[node].skin)));
        return model;
    }

private:
    // Adds a node and then everything below it. A parent thus gets a lower number than its
    // children, which Model::AddTo relies on.
    void Add(int index, int parent, int depth)
    {
        constexpr int deepest = 200;
        const tinygltf::Node& node = file.nodes.at(std::size_t(index));
        // Also stops a node that is its own descendant, which would otherwise recurse until the
        // limit below.
        if (partOf[std::size_t(index)] >= 0)
            throw std::runtime_error("a part has two parents");
        // Bounds the recursion, and with it the use of the stack.
        if (depth == deepest)
            throw std::runtime_error("its parts are nested too deeply");
        const int number = int(model->parts.size());
        partOf[std::size_t(index)] = number;
        // This reference holds only until the next part is added, as the vector may move its
        // contents then. So the part has to be complete before the children follow.
        Model::Part& part = model->parts.emplace_back();
        part.name = node.name;
        part.parent = parent;
        // Each of these is empty if the node doesn't have it, and the part keeps its default.
        const auto &t = node.translation, &r = node.rotation, &s = node.scale;
        if (t.size() == 3)
            part.position = Mirrored(Vector3{float(t[0]), float(t[1]), float(t[2])});
        if (r.size() == 4)
            part.rotation = Mirrored(Quaternion{float(r[0]), float(r[1]), float(r[2]), float(r[3])});
        // Not mirrored: mirroring before and after a scale along the axes cancels out.
        if (s.size() == 3)
            part.scale = {float(s[0]), float(s[1]), float(s[2])};
        if (node.mesh >= 0)
        {
            const tinygltf::Mesh& source = file.meshes.at(std::size_t(node.mesh));
            // Nodes that show the same mesh share it, and it is read once.
            std::shared_ptr<Mesh>& mesh = meshes[node.mesh];
            if (!mesh)
                mesh = ReadMesh(file, source);
            part.mesh = mesh;
            // The name has to be set by now, because Outdoors chooses the shader by it.
            for (const tinygltf::Primitive& primitive : source.primitives)
                part.materials.push_back(Outdoors(MaterialOf(primitive.material), part.name));
        }
        for (const int child : node.children)
            Add(child, number, depth + 1);
    }

    std::shared_ptr<Material> MaterialOf(int index)
    {
        // The key −1 is used as well, for primitives without a material.
        std::shared_ptr<Material>& material = materials[index];
        if (!material)
            material = ReadMaterial(file, index);
        return material;
    }

    void AddSkin(Model::Part& part, const tinygltf::Skin& skin)
    {
        // Keeps the order of the joints, since the vertices' bone numbers count in it.
        for (const int joint : skin.joints)
            part.bones.push_back(partOf.at(std::size_t(joint)));
        // −1 means that a joint is a node outside the scene, which has no part to follow.
        if (!part.mesh || std::ranges::find(part.bones, -1) != part.bones.end())
            throw std::runtime_error("a skin lacks its mesh or a bone");
        std::vector<Matrix4> poses(skin.joints.size());
        if (skin.inverseBindMatrices >= 0)
        {
            const std::vector<float> n = Reader(file).Floats(skin.inverseBindMatrices, 16);
            // If the file holds fewer matrices than joints, the remaining poses keep their
            // default.
            for (std::size_t i = 0; i < poses.size() && (i + 1) * 16 <= n.size(); ++i)
            {
                // Relies on Matrix4 being 16 floats, column after column as in glTF.
                std::memcpy(&poses[i], &n[i * 16], sizeof(Matrix4));
                poses[i] = Mirrored(poses[i]);
            }
        }
        part.mesh->SetBindPoses(poses);
    }

    const tinygltf::Model& file;
    std::shared_ptr<Model> model;
    // −1 until the walk reaches the node.
    std::vector<int> partOf; ///< for each node of the file
    std::map<int, std::shared_ptr<Mesh>> meshes;
    std::map<int, std::shared_ptr<Material>> materials;
};
}

std::shared_ptr<Model> Model::Read(std::span<const std::byte> bytes)
{
    tinygltf::TinyGLTF loader;
    tinygltf::Model file;
    loader.SetImageLoader(KeepPicture, nullptr);
    loader.SetFsCallbacks({}); // a model mustn't read other files
    std::string error, warning;
    try
    {
        if (loader.LoadBinaryFromMemory(&file, &error, &warning, reinterpret_cast<const unsigned char*>(bytes.data()),
                                        unsigned(bytes.size())))
            return Builder(file).Build();
    }
    catch (const std::exception& problem)
    {
        error = problem.what();
    }
    // Reached when parsing fails, with tinygltf's own message, and after an exception, with that
    // one's.
    Log().Error("A model can't be read: " + error);
    return nullptr;
}
}
