#pragma once

namespace engine
{
class SceneObject;

/// Has all that the object and those below it show drawn as one mesh, with a submesh for each material: for things of many parts that
/// never move against each other. The objects stay, with their colliders.
void MergeMeshes(SceneObject& object);
}
