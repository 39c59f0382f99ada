/*
 * Draws a sorted list of pieces through OGRE without its scene graph. Draw sets the matrices of
 * the stage's one camera, sorts the pieces and updates the viewport; during that update OGRE calls
 * preRenderQueues, which renders the list kept in `shown`. The pieces are only pointed to, so they
 * have to live until Draw returns.
 */
#include "Stage.h"

#include "ToOgre.h"

#include <OgreCamera.h>
#include <OgreRenderSystem.h>
#include <OgreRenderTarget.h>
#include <OgreRoot.h>
#include <OgreTechnique.h>
#include <OgreViewport.h>

#include <algorithm>

namespace engine
{
const Ogre::LightList& Piece::getLights() const
{
    static const Ogre::LightList none;
    return none;
}

void Piece::_updateCustomGpuParameter(const Ogre::GpuProgramParameters::AutoConstantEntry& entry,
                                      Ogre::GpuProgramParameters* parameters) const
{
    parameters->_writeRawConstants(entry.physicalIndex, &values[entry.data].x, 4);
}

class Stage::Factory : public Ogre::SceneManagerFactory
{
public:
    Ogre::SceneManager* createInstance(const Ogre::String& name) override { return new Stage(name); }
    void destroyInstance(Ogre::SceneManager* stage) override { delete stage; }

private:
    void initMetaData() const override { mMetaData.typeName = "Stage"; }
};

Stage::Pointer Stage::Make()
{
    // Static, because OGRE's root keeps only a pointer to the factory.
    static Factory factory;
    Ogre::Root& root = Ogre::Root::getSingleton();
    root.addSceneManagerFactory(&factory);
    return Pointer(static_cast<Stage*>(root.createSceneManager("Stage")));
}

void Stage::Remover::operator()(Stage* stage) const { Ogre::Root::getSingleton().destroySceneManager(stage); }

Stage::Stage(const Ogre::String& name) : SceneManager(name), eye(createCamera("eye")) { addRenderQueueListener(this); }

const Ogre::String& Stage::getTypeName() const
{
    static const Ogre::String name = "Stage";
    return name;
}

void Stage::Draw(Ogre::RenderTarget& target, Ogre::Viewport& viewport, const Matrix4& worldToCamera, const Matrix4& projection,
                 std::vector<Piece*> pieces, bool invertCulling)
{
    // The only conversion between our left-handed space and OGRE's cameras, which look along −z.
    const Matrix4 mirror = Matrix4::Scaling({1, 1, -1});
    eye->setCustomViewMatrix(true, Ogre::Affine3(ToOgre(mirror * worldToCamera)));
    // OGRE draws textures upside down, so that their first row is the upper one. Ours is the lower one.
    const bool flips = target.requiresTextureFlipping();
    // The second mirror undoes the one in the view matrix: a point 5 metres ahead has z = 5,
    // becomes −5 for OGRE and is 5 again when our projection is applied.
    eye->setCustomProjectionMatrix(true, ToOgre(Matrix4::Scaling({1, flips ? -1.0f : 1.0f, 1}) * projection * mirror));
    shown = std::move(pieces);
    // Turning the picture over also reverses the winding of its triangles. If the caller wants
    // inverted culling as well, the two cancel out.
    inverted = invertCulling != flips;
    // Stable, so that pieces with equal queue and depth keep the caller's order.
    std::ranges::stable_sort(shown, [](const Piece* a, const Piece* b) {
        if (a->renderQueue != b->renderQueue)
            return a->renderQueue < b->renderQueue;
        // In software every pixel that is drawn twice costs time, so solid things are drawn from near to far.
        return a->renderQueue < RenderQueue::transparent ? a->depth < b->depth : a->depth > b->depth;
    });
    target._updateViewport(&viewport, true);
}

void Stage::preRenderQueues()
{
    mDestRenderSystem->setInvertVertexWinding(inverted);
    std::size_t load = 0;
    for (Piece* piece : shown)
    {
        _injectRenderWithPass(piece->material->getTechnique(0)->getPass(0), piece, false);
        load += piece->corners.indexCount;
        // With a limit of 15,000 and pieces of 6,000 corners, OnLoad is called after the third
        // piece, at 18,000, and counting starts anew. It must not call Draw, which would replace
        // the list during this loop.
        if (OnLoad && load > fullLoad)
        {
            load = 0;
            OnLoad();
        }
    }
}
}
