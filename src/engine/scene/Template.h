#pragma once

#include "engine/object/SceneObject.h"
#include "engine/object/Tree.h"

#include <string_view>

namespace engine
{
/// Something to copy into the world: an object described in a file, or a model.
class Template
{
public:
    Tree tree; ///< with one root

    /// Copies the object with all its descendants, and calls their create callbacks.
    Handle<SceneObject> Copy(const Placement& placement = {}) const { return tree.Roots().front()->Copy(placement); }

    /// Takes a resource path. Empty, with a line in the log, if there is no such template.
    static Handle<SceneObject> Copy(std::string_view path, const Placement& placement = {});
    /// An empty object, in place of a missing template.
    static std::shared_ptr<Template> Nothing();
};
}
