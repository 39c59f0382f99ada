#include "AnchorToOtherObject.h"

#include "engine/object/World.h"

namespace
{
const engine::Registered<AnchorToOtherObject> registered;
}

void AnchorToOtherObject::Describe(engine::Fields<AnchorToOtherObject>& fields) { fields.Add<&AnchorToOtherObject::anchorTag>(); }

engine::Handle<engine::SceneObject> AnchorToOtherObject::AnchorTransform()
{
    if (!anchor)
        anchor = engine::World::Current().FindTag(anchorTag);
    return anchor;
}
