#pragma once

#include "engine/math/Vector4.h"
#include "engine/object/Component.h"

#include <memory>

namespace engine
{
class ClipArea;
class Material;
}

namespace Trevalo
{
class ListElement;
class SlideList;

/// Passes the list's visible area to materials, whose shader clips to it.
class ListClipping : public engine::Component
{
public:
    std::vector<std::shared_ptr<engine::Material>> elementMaterials;
    engine::Handle<SlideList> list;
    std::string shaderPropertyName = "_ClipRect"; ///< centre and size

    static void Describe(engine::Fields<ListClipping>& fields);

protected:
    void OnUpdate() override;

private:
    engine::Vector4 lastVector;
};

/// Clips the sprites and texts of a list's elements to its visible area or its collider.
class ListElementClipping : public engine::Component
{
public:
    enum class ClipArea
    {
        ListVisibleArea = 0,
        ListCollider = 1,
    };

    engine::Handle<SlideList> list; ///< defaults to the one on its object
    ClipArea hideArea = ClipArea::ListVisibleArea;

    static void Describe(engine::Fields<ListElementClipping>& fields);

protected:
    void OnCreate() override;

private:
    void Fit();

    engine::Handle<engine::ClipArea> clipping;
};
void Describe(engine::Names<ListElementClipping::ClipArea>& names);
}
