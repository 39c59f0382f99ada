#pragma once

#include "MaterialMirror.h"

#include <OgreRenderQueueListener.h>
#include <OgreRenderable.h>
#include <OgreSceneManager.h>

#include <functional>
#include <memory>
#include <vector>

namespace engine
{
/// One thing to draw with one material.
struct Piece final : Ogre::Renderable
{
    Ogre::MaterialPtr material;
    Ogre::RenderOperation operation;
    Ogre::IndexData corners; ///< used by `operation`
    Ogre::Matrix4 pose = Ogre::Matrix4::IDENTITY;
    MaterialValues values;
    float depth = 0; ///< metres ahead of the camera
    int renderQueue = 0;

    explicit Piece(const MaterialMirror::Surface& surface)
        : material(surface.material), values(surface.values), renderQueue(surface.renderQueue)
    {
    }

    const Ogre::MaterialPtr& getMaterial() const override { return material; }
    void getRenderOperation(Ogre::RenderOperation& target) override { target = operation; }
    void getWorldTransforms(Ogre::Matrix4* target) const override { *target = pose; }
    Ogre::Real getSquaredViewDepth(const Ogre::Camera*) const override { return depth * depth; }
    const Ogre::LightList& getLights() const override;
    void _updateCustomGpuParameter(const Ogre::GpuProgramParameters::AutoConstantEntry& entry,
                                   Ogre::GpuProgramParameters* parameters) const override;
};

/// Draws a given list of pieces, instead of OGRE's own scene graph and render queue.
class Stage final : public Ogre::SceneManager, Ogre::RenderQueueListener
{
public:
    struct Remover
    {
        void operator()(Stage* stage) const;
    };
    using Pointer = std::unique_ptr<Stage, Remover>;
    /// Registers the stage with OGRE, which wouldn't empty its queue otherwise. It has to be destroyed before OGRE's root.
    static Pointer Make();

    /// Draws the pieces as a camera with these matrices sees them: by render queue, then the solid ones from near to far, the others from
    /// far to near.
    void Draw(Ogre::RenderTarget& target, Ogre::Viewport& viewport, const Matrix4& worldToCamera, const Matrix4& projection,
              std::vector<Piece*> pieces, bool invertCulling = false);

    /// Called while drawing, whenever more than `fullLoad` corners of triangles have been added.
    std::function<void()> OnLoad;
    std::size_t fullLoad = 15'000;

    Ogre::Camera& Eye() const { return *eye; }

    const Ogre::String& getTypeName() const override;

private:
    class Factory;
    explicit Stage(const Ogre::String& name);
    void _findVisibleObjects(Ogre::Camera*, Ogre::VisibleObjectsBoundsInfo*, bool) override {}
    void preRenderQueues() override;

    Ogre::Camera* eye;
    std::vector<Piece*> shown;
    bool inverted = false;
};
}
