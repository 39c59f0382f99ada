#include "Stage.h"

#include "Convert.h"

#include <OgreCamera.h>
#include <OgreRenderQueue.h>
#include <OgreRenderQueueSortingGrouping.h>
#include <OgreRenderSystem.h>
#include <OgreRenderTarget.h>
#include <OgreViewport.h>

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

Stage::Stage(Ogre::RenderSystem& system) : SceneManager("stage")
{
    _setDestinationRenderSystem(&system);
    eye = createCamera("eye");
    // Without a graphics card every pixel that is drawn twice costs, so what stands in front comes first.
    Ogre::RenderQueueGroup& group = *getRenderQueue()->getQueueGroup(Ogre::RENDER_QUEUE_MAIN);
    group.resetOrganisationModes();
    group.addOrganisationMode(Ogre::QueuedRenderableCollection::OM_SORT_ASCENDING);
}

Stage::~Stage() = default;

const Ogre::String& Stage::getTypeName() const
{
    static const Ogre::String name = "Stage";
    return name;
}

void Stage::Draw(Ogre::RenderTarget& target, Ogre::Viewport& viewport, const Matrix4& worldToCamera,
                 const Matrix4& projection, const std::vector<Piece*>& pieces, bool invertCulling)
{
    // The one border between our left-handed space and OGRE's cameras, which look along −z.
    const Matrix4 mirror = Matrix4::Scaling({1, 1, -1});
    eye->setCustomViewMatrix(true, Ogre::Affine3(ToOgre(mirror * worldToCamera)));
    eye->setCustomProjectionMatrix(true, ToOgre(projection * mirror));
    shown = &pieces;
    inverted = invertCulling;
    target._updateViewport(&viewport, true);
    shown = nullptr;
}

void Stage::_findVisibleObjects(Ogre::Camera*, Ogre::VisibleObjectsBoundsInfo*, bool)
{
    if (!shown)
        return;
    mDestRenderSystem->setInvertVertexWinding(inverted);
    for (Piece* piece : *shown)
        getRenderQueue()->addRenderable(piece, Ogre::RENDER_QUEUE_MAIN, Ogre::ushort(piece->renderQueue));
}
}
