#pragma once

#include "ValueReader.h"
#include "engine/object/Tree.h"

namespace engine
{
/// Builds objects from a scene or template file; docs/engine.md shows one. Mistakes are reported with their file, object and field, and the
/// rest is still built.
class SceneReader
{
public:
    explicit SceneReader(std::string file) : file(std::move(file)) {}

    Tree Read(std::string_view text);
    /// "scenes/yard.json: van/door: RigidBody.mass: expected a number, found a text"
    const std::vector<std::string>& Errors() const { return values.errors; }
    void LogErrors() const;

private:
    struct Work
    {
        SceneObject* object;
        Component* component;
        const Json* json;
        std::string where;
    };

    void Build(const Json& json, SceneObject* parent, const std::string& path);
    void Apply(const Json& json, SceneObject& object, const std::string& path);
    void ApplyPose(const Json& json, SceneObject& object, const std::string& path);
    void ApplyComponent(const std::string& name, const Json& json, SceneObject& object, const std::string& path);
    bool Resolve(SceneObject& from, std::string_view path, const std::function<bool(Living*)>& accept) const;
    Handle<SceneObject> FindPath(SceneObject& from, std::string_view path) const;

    std::string file;
    Tree tree;
    ValueReader values;
    std::vector<Work> work; ///< components whose fields are read last, when all objects to which they may refer exist
};
}
