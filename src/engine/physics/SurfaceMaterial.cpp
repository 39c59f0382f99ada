/*
 * Sets up the one file-local loader that serves SurfaceMaterial.
 */
#include "SurfaceMaterial.h"

#include "engine/scene/DescribedLoader.h"

namespace engine
{
namespace
{
const DescribedLoader<SurfaceMaterial> loader;
}
}
