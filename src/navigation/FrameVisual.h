#pragma once

#include "ParticleWaypointVisual.h"

#include <array>

namespace engine
{
class Template;
}

namespace Trevalo
{
/// The frame around a parking place, laid out of four corners and four bars for any size.
class FrameVisual : public ParticleWaypointVisual
{
public:
    std::shared_ptr<engine::Template> frameSide;
    std::shared_ptr<engine::Template> frameCorner;

    static void Describe(engine::Fields<FrameVisual>& fields);

    engine::Vector3 Size() const override { return size; }
    void SetSize(const engine::Vector3& value) override;
    void SetPosition(const engine::Vector3& value) override { Object().SetPosition(value); }

protected:
    void OnCreate() override;

private:
    void SetupFrame();
    /// A `length` of 0 leaves the piece unscaled.
    void Place(int slot, const char* name, const engine::Vector3& position, float yaw, float length);

    std::array<engine::Handle<engine::SceneObject>, 8> frameObjects; ///< corners, then sides
    engine::Vector3 cornerSize;
    engine::Vector3 size;
};

/// A frame that keeps the size it has in its template.
class FrameVisualSquare : public ParticleWaypointVisual
{
public:
    engine::Vector3 Size() const override { return size; }
    void SetSize(const engine::Vector3& value) override { size = value; }
    void SetPosition(const engine::Vector3& value) override { Object().SetPosition(value); }

protected:
    void OnCreate() override;

private:
    engine::Vector3 size;
};
}
