/*
 * Turns JSON text into a tree of objects in two passes. The first goes down through the objects,
 * makes or copies each one, sets its pose and plain properties, and notes its components in `work`
 * together with their JSON. The second fills the components' fields, so a reference may name an
 * object that stands further down in the text. Mistakes gather in `values`, and after most of them
 * reading goes on with the next member.
 */
#include "SceneReader.h"

#include "Layers.h"
#include "Template.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/ParseError.h"
#include "engine/data/ResourceStore.h"
#include "engine/object/Component.h"

#include <algorithm>
#include <cctype>

namespace engine
{
Tree SceneReader::Read(std::string_view text)
{
    ParseError error;
    // Must outlive the loop over `work`, whose items point into this document.
    const Json json = Json::ParseWithComments(text, &error);
    if (json.IsMissing())
    {
        values.Fail(file, error.Text());
        return {};
    }
    // The document is then itself the one object, as in { "name": "nothing" }.
    if (json["objects"].IsMissing())
        Build(json, nullptr, "");
    for (const Json& object : json["objects"].AllItems())
        Build(object, nullptr, "");
    for (const Work& item : work)
    {
        // Set anew for each component, because a relative path such as "./door" starts at the
        // object that owns it. It refers to `item`, so it is good for this turn of the loop only.
        values.resolve = [&](std::string_view path, const std::function<bool(Living*)>& accept) {
            return Resolve(*item.object, path, accept);
        };
        // Casting to void* dynamically gives the start of the complete object, which may differ
        // from the address of its Component part.
        values.ReadFields(item.component->ComponentType().fields(), dynamic_cast<void*>(item.component), *item.json, item.where);
    }
    work.clear();
    return std::move(tree);
}

void SceneReader::LogErrors() const
{
    for (const std::string& error : values.errors)
        Log().Error(error);
}

void SceneReader::Build(const Json& json, SceneObject* parent, const std::string& above)
{
    const std::string& from = json["template"].Text();
    const std::shared_ptr<Template> found = from.empty() ? nullptr : Resources().Load<Template>(from);
    // The object's own name comes first, then that of the template's root, then the template's
    // path as written. front() relies on a template having a root.
    const std::string name = json["name"].IsText() ? json["name"].Text() : found ? found->tree.Roots().front()->Name() : from;
    const std::string path = above + name;
    if (!json.IsObject())
        return values.Fail(file + ": " + path, std::string("expected an object, found ") + json.KindName());
    // Only reported: an empty object stands in below, so its components and children are still
    // read.
    if (!from.empty() && !found)
        values.Fail(file + ": " + path, "there is no template \"" + from + "\"");
    SceneObject* object = found ? &tree.AddCopy(*found->tree.Roots().front(), parent) : &tree.Add("", parent);
    object->SetName(name);
    Apply(json, *object, path);
}

// Changes an object that already exists, and calls itself for "parts". "name" and "template" take
// effect in Build alone and are passed over here.
void SceneReader::Apply(const Json& json, SceneObject& object, const std::string& path)
{
    ApplyPose(json, object, path);
    for (const auto& [key, value] : json.AllMembers())
    {
        const std::string where = file + ": " + path;
        // The cast matters where char is signed: isupper is undefined for the negative values that
        // bytes of non-ASCII letters have there.
        if (std::isupper(static_cast<unsigned char>(key[0])))
        {
            // A list gives an object several components of one class.
            if (value.IsArray())
                for (const Json& one : value.AllItems())
                    ApplyComponent(key, one, object, path);
            else
                ApplyComponent(key, value, object, path);
        }
        else if (key == "tag")
            object.SetTag(value.Text());
        else if (key == "layer" || key == "layerBelow")
        {
            // A layer is given by name or by number; what is neither becomes -1 and fails the
            // range check.
            const int layer = value.IsText() ? Layers::Current().Index(value.Text()) : value.Int(-1);
            if (layer < 0 || layer >= Layers::count)
                values.Fail(where, "there is no layer " + value.ScalarText().value_or("of that kind"));
            else
                key == "layer" ? object.SetLayer(layer) : object.SetLayerBelow(layer);
        }
        else if (key == "active")
            object.SetActive(value.Bool(true));
        else if (key == "parts")
            for (const auto& [part, change] : value.AllMembers())
            {
                // Nothing is created here: the part must exist by now, for instance because the
                // template brought it.
                if (const Handle<SceneObject> found = object.FindPath(part))
                    Apply(change, *found, path + "/" + part);
                else
                    values.Fail(where, "it has no part \"" + part + "\"");
            }
        else if (key == "children")
            for (const Json& child : value.AllItems())
                Build(child, &object, path + "/");
        else if (key != "name" && key != "template" && key != "position" && key != "rotation" && key != "scale")
        {
            if (Type::Find(key)) // a few classes begin with a lower-case letter
                ApplyComponent(key, value, object, path);
            else
                values.Fail(where, "an object has no \"" + key + "\"");
        }
    }
}

void SceneReader::ApplyPose(const Json& json, SceneObject& object, const std::string& path)
{
    // Returns the value it was given when the key is missing, so a copy keeps its template's
    // position and scale.
    const auto read = [&](const char* key, Vector3 value) {
        if (!json[key].IsMissing())
            values.Read(ValueTypeOf<Vector3>(), &value, json[key], file + ": " + path + ": " + key);
        return value;
    };
    object.SetLocalPosition(read("position", object.LocalPosition()));
    // Skipped when missing, since reading starts from zero here and would undo the template's
    // rotation.
    if (!json["rotation"].IsMissing())
        object.SetLocalEulerAngles(read("rotation", {}));
    // A single number scales evenly: 2 becomes (2, 2, 2).
    if (json["scale"].IsNumber())
        object.SetLocalScale(Vector3::One() * json["scale"].Float());
    else
        object.SetLocalScale(read("scale", object.LocalScale()));
}

void SceneReader::ApplyComponent(const std::string& name, const Json& json, SceneObject& object, const std::string& path)
{
    const std::string where = file + ": " + path + ": " + name;
    const Type* type = Type::Find(name);
    if (!type || !type->make)
        return values.Fail(where, type ? "an abstract class can't be used" : "there is no such class");
    // Changes the component that came with the template. If this file has already changed that one, a second component is meant.
    Component* component = nullptr;
    // Only the very same class matches, not a derived one, and the last match wins. With one
    // component from the template and a list of two, the first item changes it and the second adds
    // another.
    for (Component* present : object.Components())
        if (&present->ComponentType() == type && std::ranges::none_of(work, [=](const Work& w) { return w.component == present; }))
            component = present;
    if (!component)
        component = object.Add(*type);
    work.push_back({&object, component, &json, where});
}

Handle<SceneObject> SceneReader::FindPath(SceneObject& from, std::string_view path) const
{
    if (path == ".")
        return &from;
    if (path.starts_with("./"))
        return from.FindPath(path.substr(2));
    if (path == "..")
        return from.Parent();
    if (path.starts_with("../"))
    {
        const std::string_view rest = path.substr(3);
        // Each "../" goes up one level. From a door in a van, "../wheel" becomes "./wheel" asked
        // of the van; without the "./", "wheel" would be taken for the name of a root.
        return from.Parent() ? FindPath(*from.Parent(), rest.starts_with("..") ? std::string(rest) : "./" + std::string(rest)) : nullptr;
    }
    // "yard/van" gives the root "yard" and the rest "van". For "yard" alone, min keeps substr from
    // starting past the end, which would throw.
    const std::string_view top = path.substr(0, path.find('/'));
    for (SceneObject* root : tree.Roots())
        if (root->Name() == top)
            return root->FindPath(path.substr(std::min(path.size(), top.size() + 1)));
    return {};
}

// Offers the object first and then its components in order, until `accept` takes one.
bool SceneReader::Resolve(SceneObject& from, std::string_view path, const std::function<bool(Living*)>& accept) const
{
    const Handle<SceneObject> object = FindPath(from, path);
    if (!object)
        return false;
    if (accept(object.Get()))
        return true;
    return std::ranges::any_of(object->Components(), [&](Component* component) { return accept(component); });
}
}
