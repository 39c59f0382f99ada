/*
 * Writes the aspect ratio to the camera at creation and again on each update, so a value set
 * elsewhere doesn't last.
 */
#include "CameraAspectRatio.h"

#include "engine/render/Camera.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<CameraAspectRatio, CameraNumeric> registered;
}

void CameraAspectRatio::Describe(Fields<CameraAspectRatio>& fields) { fields.Add<&CameraAspectRatio::aspectRatio>(); }

void CameraAspectRatio::OnCreate() { OnUpdate(); }

void CameraAspectRatio::OnUpdate() { Get<Camera>()->aspect = aspectRatio; }
}
