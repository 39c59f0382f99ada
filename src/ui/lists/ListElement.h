#pragma once

#include "engine/math/Vector2.h"
#include "engine/object/Component.h"

namespace Trevalo
{
class BoundsObject;
class SlideList;

/// An entry or a page of a slide list.
class ListElement : public engine::Component
{
public:
    engine::Handle<BoundsObject> boundsObject; ///< defaults to the one on its object
    engine::Handle<SlideList> slideList;       ///< the last list that it was added to

    static void Describe(engine::Fields<ListElement>& fields);

    /// In world units; 0 without a bounds object.
    engine::Vector2 Size() const;

protected:
    void OnCreate() override;
};
}
