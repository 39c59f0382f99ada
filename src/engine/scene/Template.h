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

    /// With all that is below it, its create callbacks called.
    Handle<SceneObject> Copy(const Placement& placement = {}) const { return tree.Roots().front()->Copy(placement); }

    /// By resource path. Empty, with a line in the log, when there is none.
    static Handle<SceneObject> Copy(std::string_view path, const Placement& placement = {});
    /// An object with nothing in it, in place of a missing one.
    static std::shared_ptr<Template> Nothing();
};
}
