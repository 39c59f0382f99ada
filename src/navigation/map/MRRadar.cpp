/*
 * Shows registered objects as pointers on a turning radar disc and as markers on a map. An object
 * looks up both displays when it starts, registers with each one it finds, and unregisters through
 * the same handles when it is destroyed. Registration copies the model for the object's type, and
 * the late updates then move the copies: the radar keeps them on its rim, the map above their
 * objects.
 */
#include "MRRadar.h"

#include "engine/data/Log.h"
#include "engine/math/Degrees.h"
#include "engine/object/World.h"
#include "engine/render/Renderer.h"
#include "mission/GameManager.h"
#include "ui/layout/HudLayers.h"
#include "vehicles/PlayersVehicle.h"
#include "vehicles/driver/PlayerInput.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<MRRadarPointer, MRRadar, MRMap, MRObjectDetectedOnRadar> registered;

// A miss is only logged and gives an empty handle, so callers must test the result.
template <class T>
Handle<T> Found(const char* otherwise)
{
    const Handle<T> found = World::Current().Find<T>(Including::Inactive); // menus hide them
    if (!found)
        Log().Warning(otherwise);
    return found;
}
}

void Describe(Names<Radar3DObjectType>& names)
{
    using enum Radar3DObjectType;
    names.Add<NONE, PLAYER, ENEMY, TARGET>();
}

void MRRadarPointer::Describe(Fields<MRRadarPointer>& fields) { fields.Add<&MRRadarPointer::pointerRenderers>(); }

void MarkedObjects::MapHelperClass::Describe(Fields<MapHelperClass>& fields)
{
    fields.Add<&MapHelperClass::objectType, &MapHelperClass::pointer>();
}

void MarkedObjects::OnCreate()
{
    for (const MapHelperClass& each : pointers)
        each.pointer->Object().SetActive(false);
}

void MarkedObjects::RegisterObject(MRObjectDetectedOnRadar& object)
{
    // Registering twice is harmless: the second call ends here, so an object never gets two marks.
    if (!Takes(object) || std::ranges::count(objectsToDetect, &object) > 0)
        return;
    objectsToDetect.push_back(&object);
    const auto found = std::ranges::find(pointers, object.objectType, &MapHelperClass::objectType);
    // Without a model for its type the object stays in objectsToDetect but has no mark.
    if (found == pointers.end())
        return;
    marks.push_back(found->pointer->Object().Copy({.parent = found->pointer->Object().Parent(), .active = true})->Get<MRRadarPointer>());
    marks.back()->ObjectPointed = &object;
    // Only x and z come from the object. The copy keeps its own height and so stays in the plane
    // of the map.
    marks.back()->Object().SetPosition({object.Position().x, marks.back()->Position().y, object.Position().z});
}

void MarkedObjects::UnregisterObject(MRObjectDetectedOnRadar& object)
{
    std::erase(objectsToDetect, &object);
    const auto mark = std::ranges::find(marks, &object, &MRRadarPointer::ObjectPointed);
    if (mark == marks.end())
        return;
    (*mark)->Object().Destroy();
    marks.erase(mark);
}

void MRRadar::Describe(Fields<MRRadar>& fields)
{
    fields.Add<&MRRadar::pointers, &MRRadar::mapScale, &MRRadar::radarDistance, &MRRadar::face>();
}

Handle<MRRadar> MRRadar::Instance() { return Found<MRRadar>("[MRRadar] : Can't find Radar instance!"); }

// This decides only who gets a mark. An accepted object's pointer is still hidden within
// radarDistance.
bool MRRadar::Takes(const MRObjectDetectedOnRadar& object) const { return object.alwaysShowOnRadar; }

void MRRadar::OnLateUpdate()
{
    const Handle<Vehicle> player = PlayersVehicle();
    const bool hasMarks = player && !marks.empty();
    // The exchange stores the new state and compares it with the old, so ShowInHud is called only
    // on a change. As isShown starts as true, a first update without marks hides the face.
    if (face && std::exchange(isShown, hasMarks) != hasMarks)
        ShowInHud(*face, hasMarks);
    if (!hasMarks)
        return;
    const PlayerInput& input = PlayerInput::Instance(); // in a mirrored view the radar is, too
    Object().SetLocalRotation(Quaternion::Euler(0, 0, input.InWorld(player->Object().EulerAngles().y)));
    for (const Handle<MRRadarPointer>& mark : marks)
    {
        // Height is left out, so an object 30 m ahead and 5 m up counts as 30 m away.
        const Vector3 there = mark->ObjectPointed->Position() - player->Position(), way{input.InWorld(there.x), 0, there.z};
        // The direction is cut to a fixed length, so distance affects whether a pointer is visible
        // but not where it sits.
        const Vector3 rim = Normalized(way) * mapScale;
        mark->Object().SetLocalPosition({rim.x, rim.z, -1});
        mark->Object().SetLocalRotation(Quaternion::Euler(0, 0, -Heading(way)));
        for (const Handle<Renderer>& renderer : mark->pointerRenderers)
            renderer->SetEnabled(Length(way) > radarDistance);
    }
}

void MRMap::Describe(Fields<MRMap>& fields) { fields.Add<&MRMap::pointers>(); }

Handle<MRMap> MRMap::Instance() { return Found<MRMap>("[MRMap] : Can't find Map instance!"); }

void MRMap::OnCreate()
{
    // This override replaces the base's method, so without this call the models would stay
    // visible.
    MarkedObjects::OnCreate();
    NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit,
              [this] { On(GameManager::Instance()->GameRestart, [] { Log().Info(">>>>>>>>>>>>>>>>>>>>>>>>>>>> LEVEL RESTART"); }); });
}

void MRMap::OnLateUpdate()
{
    // Marks of objects that don't set updateRadarPosition stay where RegisterObject put them.
    for (const Handle<MRRadarPointer>& mark : marks)
        if (const Handle<MRObjectDetectedOnRadar> object = mark->ObjectPointed; object && object->updateRadarPosition)
            mark->Object().SetPosition({object->Position().x, mark->Position().y, object->Position().z});
}

void MRObjectDetectedOnRadar::Describe(Fields<MRObjectDetectedOnRadar>& fields)
{
    fields.Add<&MRObjectDetectedOnRadar::objectType, &MRObjectDetectedOnRadar::alwaysShowOnRadar,
               &MRObjectDetectedOnRadar::updateRadarPosition>();
}

void MRObjectDetectedOnRadar::OnStart()
{
    radar = MRRadar::Instance();
    if (radar)
    {
        Log().Info(" >>>>>>>>> RADAR REGISTER: " + Object().Name());
        radar->RegisterObject(*this);
    }
    map = MRMap::Instance();
    if (map)
        map->RegisterObject(*this);
}

void MRObjectDetectedOnRadar::OnDestroy()
{
    // The radar reads ObjectPointed in each late update without testing it, so the mark has to go
    // before its object does.
    if (radar)
        radar->UnregisterObject(*this);
    if (map)
        map->UnregisterObject(*this);
}
}
