#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class BoundsObject;
class StageObjectAnimation;

/// An element of a menu window that is animated with it.
class MenuElement : public engine::Component
{
public:
    engine::Handle<StageObjectAnimation> stageObjectAnimation; ///< defaults to the one on its object
    engine::Handle<BoundsObject> boundsObject;

    static void Describe(engine::Fields<MenuElement>& fields);

    bool IsAnimationPlayable() const;

protected:
    void OnCreate() override;
};
}
