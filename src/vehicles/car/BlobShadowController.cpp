/*
 * Places its object 10 units above its parent in each update, looking straight down; it needs a
 * parent.
 */
#include "BlobShadowController.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BlobShadowController> registered;
}

void BlobShadowController::OnUpdate()
{
    const SceneObject& vehicle = *Object().Parent();
    Object().SetPose(vehicle.Position() + Vector3::Up() * 10, Quaternion::Look(-Vector3::Up(), -vehicle.Forward()));
}
}
