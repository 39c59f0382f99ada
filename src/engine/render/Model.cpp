/*
 * Turns a model's flat list of parts into a tree of objects. A first pass makes the objects with
 * their places, and a second one adds colliders and renderers, chosen by the parts' names and by
 * whether they have bones. The loader does this in the tree of a fresh template, so that a model
 * file can stand in for one.
 */
#include "Model.h"

#include "MeshRenderer.h"
#include "SkinnedMeshRenderer.h"
#include "engine/data/ResourceStore.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/SurfaceMaterial.h"
#include "engine/scene/Template.h"

namespace engine
{
namespace
{
/// Lets a model be used wherever a template can.
const ResourceLoader<Template> loader({".glb"}, [](const ResourceFile& file) -> std::shared_ptr<Template> {
    const std::shared_ptr<Model> model = Resources().Load<Model>(file.path);
    if (!model)
        return nullptr;
    auto made = std::make_shared<Template>();
    // "cars/taxi.glb" gives a root called "taxi.glb".
    model->AddTo(made->tree, file.path.substr(file.path.rfind('/') + 1));
    return made;
});

/// "ground_sand" is made of surfaces/sand, "collider_hedge_2_1" of surfaces/hedge.
void AddCollider(const Model::Part& part, SceneObject& object)
{
    const Handle<MeshCollider> collider = object.Add<MeshCollider>();
    collider->SetMesh(part.mesh);
    if (part.name.starts_with("ground_"))
        collider->material = Resources().Load<SurfaceMaterial>("surfaces/" + part.name.substr(7));
    else if (part.name.starts_with("collider_hedge"))
        collider->material = Resources().Load<SurfaceMaterial>("surfaces/hedge");
}
}

SceneObject& Model::AddTo(Tree& tree, std::string name, SceneObject* parent) const
{
    SceneObject& root = tree.Add(std::move(name), parent);
    std::vector<SceneObject*> objects;
    for (const Part& part : parts)
    {
        // Works because a parent comes before its children in the list, so its object already
        // exists.
        SceneObject& object = tree.Add(part.name, part.parent < 0 ? &root : objects[std::size_t(part.parent)]);
        object.SetLocalPosition(part.position);
        object.SetLocalRotation(part.rotation);
        object.SetLocalScale(part.scale);
        objects.push_back(&object);
    }
    // A pass of its own, since a bone may be a part that comes later than the mesh it moves.
    for (std::size_t i = 0; i < parts.size(); ++i)
    {
        const Part& part = parts[i];
        // Such parts still matter as parents, bones or places.
        if (!part.mesh)
            continue;
        if (part.name.starts_with("collider_") || part.name.starts_with("ground_"))
            AddCollider(part, *objects[i]);
        // Colliders end here and get no renderer, while ground goes on and gets both.
        if (part.name.starts_with("collider_"))
            continue;
        if (part.bones.empty())
        {
            const Handle<MeshRenderer> renderer = objects[i]->Add<MeshRenderer>();
            renderer->SetSharedMesh(part.mesh);
            renderer->SetSharedMaterials(part.materials);
            // The ground has nothing below it to cast a shadow on, and the scenery is too far away.
            renderer->castsShadows = !part.name.starts_with("ground_") && part.name != "scenery";
            continue;
        }
        const Handle<SkinnedMeshRenderer> renderer = objects[i]->Add<SkinnedMeshRenderer>();
        renderer->mesh = part.mesh;
        renderer->SetSharedMaterials(part.materials);
        // Keeps the order of the part's bones, because the weights of the mesh refer to bones by
        // their place in it.
        for (const int bone : part.bones)
            renderer->bones.push_back(objects[std::size_t(bone)]);
    }
    return root;
}
}
