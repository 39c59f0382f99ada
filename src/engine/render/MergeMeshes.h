#pragma once

namespace engine
{
class SceneObject;

/// Merges the meshes of an object and its descendants into one, with a submesh for each material: for things of many parts that never move
/// relative to each other. The objects stay, with their colliders.
void MergeMeshes(SceneObject& object);
}
