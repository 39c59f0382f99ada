#pragma once

#include "engine/math/Bounds.h"
#include "engine/object/Component.h"

namespace engine
{
class HitBox;
class Renderer;
}

namespace Trevalo
{
/// Distances around something, in world units.
struct Margin
{
    float marginTop = 0;
    float marginBottom = 0;
    float marginLeft = 0;
    float marginRight = 0;

    static void Describe(engine::Fields<Margin>& fields);
};

enum class BoundsCalculation
{
    AllRenderers = 0,
    MainRenderer = 1,
    SelectedRenderers = 2,
    MainCollider = 3,
    BoundsObjects = 4,
    BoundsRelative = 5,
};
void Describe(engine::Names<BoundsCalculation>& names);

/// Gives the bounds of a GUI element, measured again at every call.
class BoundsObject : public engine::Component
{
public:
    BoundsCalculation boundsMode = BoundsCalculation::AllRenderers;
    std::vector<engine::Handle<engine::Renderer>> renderers;
    std::vector<engine::Handle<BoundsObject>> boundsObjects;
    engine::Vector3 boundsCenter; ///< for BoundsRelative
    engine::Vector3 boundsSize;
    Margin margin;

    static void Describe(engine::Fields<BoundsObject>& fields);

    engine::Bounds Bounds();
    /// Offset from the measured centre to the object's position, without z.
    engine::Vector3 TransformOffset();
    engine::Vector3 TransformOffsetLast() const;
    engine::Handle<engine::Renderer> Renderer() const;
    engine::Handle<engine::HitBox> Collider() const;
    void Init();

protected:
    void OnStart() override { Init(); }
    virtual void CalculateBounds();

    engine::Bounds boundsCalculated;

private:
    /// False if the renderer or collider to measure is missing.
    bool Measure(engine::Bounds& measured);

    bool isInitialized = false;
};
}
