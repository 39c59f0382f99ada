#pragma once

#include "ParticleWaypointVisual.h"

namespace engine
{
class Template;
}

namespace Trevalo
{
/// A column of light. Reports a slightly smaller size than it has.
class ParticleWaypointVisualColumn : public ParticleWaypointVisual
{
public:
    engine::Vector3 Size() const override { return ParticleWaypointVisual::Size() * 0.895f; }
    void SetPosition(const engine::Vector3& value) override { Object().SetPosition(value); }
};

/// A letter box: a third as wide and a fifth as high as the place around it.
class ParticleWaypointVisualLetter : public ParticleWaypointVisual
{
public:
    void SetSize(const engine::Vector3& value) override { StretchTo({value.x / 3, value.y * 0.2f, value.z}); }
    void SetPosition(const engine::Vector3& value) override { Object().SetPosition(value); }
};

/// A model that keeps its colours.
class FBXWaypointVisual : public ParticleWaypointVisual
{
protected:
    void OnCreate() override;
};

/// A buoy, with an outline on the water. SetSize takes its height as a factor.
class ParticleWaypointVisualBuoy : public FBXWaypointVisual
{
public:
    std::shared_ptr<engine::Template> frame; ///< the outline

    static void Describe(engine::Fields<ParticleWaypointVisualBuoy>& fields);

    void SetSize(const engine::Vector3& value) override;

protected:
    void OnCreate() override;
};
}
