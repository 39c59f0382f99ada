#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Moves the elements of a window closer together once a banner covers its lower end, until the window is closed.
class RoomForBanner : public engine::Component
{
public:
    struct Element
    {
        engine::Handle<engine::SceneObject> element;
        engine::Vector3 position; ///< with a banner
        engine::Vector3 scale{1, 1, 1};

        static void Describe(engine::Fields<Element>& fields);
    };
    std::vector<Element> elements;

    static void Describe(engine::Fields<RoomForBanner>& fields);

protected:
    void OnUpdate() override;

private:
    bool hasRoom = false;
};
}
