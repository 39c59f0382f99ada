/*
 * Keeps a map marker on the ghost car and hides it while there is no ghost or the ghost has no
 * records.
 */
#include "navigation/map/GPSMarker.h"
#include "scoring/ghosts/GhostManager.h"
#include "scoring/ghosts/GhostPlayer.h"

using namespace engine;

namespace Trevalo::Traffic_v2
{
namespace
{
/// Marks the rival on the map, so that the player can see who leads.
class RivalMark : public Component
{
public:
    Handle<GPSMarker> mark;

    static void Describe(Fields<RivalMark>& fields) { fields.Add<&RivalMark::mark>(); }

protected:
    void OnUpdate() override
    {
        const Handle<NorvelGhost::GhostManager> ghosts = NorvelGhost::GhostManager::Instance();
        const Handle<NorvelGhost::GhostPlayer> rival = ghosts ? ghosts->ghostCar : nullptr;
        const bool isThere = rival && !rival->Records().empty();
        // mark must be assigned, as it is used without a check.
        if (isThere)
            mark->followTarget = rival->bodyTrans;
        // Compared first, so that SetActive is called only when the state changes.
        if (mark->Object().IsActiveSelf() != isThere)
            mark->Object().SetActive(isThere);
    }
};

const Registered<RivalMark> registered;
}
}
