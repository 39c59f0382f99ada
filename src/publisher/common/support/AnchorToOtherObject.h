#pragma once

#include "engine/object/Component.h"

/// Finds the object with a given tag, as soon as it exists.
class AnchorToOtherObject : public engine::Component
{
public:
    std::string anchorTag;

    static void Describe(engine::Fields<AnchorToOtherObject>& fields);

    engine::Handle<engine::SceneObject> AnchorTransform();

private:
    engine::Handle<engine::SceneObject> anchor;
};
