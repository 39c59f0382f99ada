#include "PointsOfInterestManager.h"

namespace Trevalo
{
namespace
{
const engine::Registered<PointsOfInterestManager> registered;
}
}
