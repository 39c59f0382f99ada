#pragma once

#include "MaterialMirror.h"

#include <OgreRenderable.h>
#include <OgreSceneManager.h>

#include <vector>

namespace engine
{
/// One thing to draw with one material.
struct Piece final : Ogre::Renderable
{
    Ogre::MaterialPtr material;
    Ogre::RenderOperation operation;
    Ogre::Matrix4 pose;
    MaterialValues values;
    float depth = 0; ///< ahead of the camera; see-through pieces are drawn from far to near, the others from near to far
    int renderQueue = 0;

    const Ogre::MaterialPtr& getMaterial() const override { return material; }
    void getRenderOperation(Ogre::RenderOperation& target) override { target = operation; }
    void getWorldTransforms(Ogre::Matrix4* target) const override { *target = pose; }
    Ogre::Real getSquaredViewDepth(const Ogre::Camera*) const override { return depth; }
    const Ogre::LightList& getLights() const override;
    void _updateCustomGpuParameter(const Ogre::GpuProgramParameters::AutoConstantEntry& entry,
                                   Ogre::GpuProgramParameters* parameters) const override;
};

/// Hands OGRE the pieces that we want drawn, in place of a scene graph of its own.
class Stage final : public Ogre::SceneManager
{
public:
    explicit Stage(Ogre::RenderSystem& system);
    ~Stage() override;

    /// Draws them as a camera with these matrices sees them. The pieces stay where they are until it returns.
    void Draw(Ogre::RenderTarget& target, Ogre::Viewport& viewport, const Matrix4& worldToCamera,
              const Matrix4& projection, const std::vector<Piece*>& pieces, bool invertCulling = false);

    Ogre::Camera& Eye() const { return *eye; }

    const Ogre::String& getTypeName() const override;

private:
    void _findVisibleObjects(Ogre::Camera* camera, Ogre::VisibleObjectsBoundsInfo* bounds, bool onlyCasters) override;

    Ogre::Camera* eye;
    const std::vector<Piece*>* shown = nullptr;
    bool inverted = false;
};
}
