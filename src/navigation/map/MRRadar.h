#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Renderer;
}

namespace Trevalo
{
class MRObjectDetectedOnRadar;

enum class Radar3DObjectType
{
    NONE = 0,
    PLAYER = 1,
    ENEMY = 2,
    TARGET = 3,
};
void Describe(engine::Names<Radar3DObjectType>& names);

/// A pointer that marks an object on the radar or the map, copied from a model.
class MRRadarPointer : public engine::Component
{
public:
    engine::Handle<MRObjectDetectedOnRadar> ObjectPointed;
    std::vector<engine::Handle<engine::Renderer>> pointerRenderers;

    static void Describe(engine::Fields<MRRadarPointer>& fields);
};

/// Base of the radar and the map: keeps a pointer for each marked object whose type has a model.
class MarkedObjects : public engine::Component
{
public:
    struct MapHelperClass
    {
        Radar3DObjectType objectType = Radar3DObjectType::NONE;
        engine::Handle<MRRadarPointer> pointer; ///< the model, itself never seen

        static void Describe(engine::Fields<MapHelperClass>& fields);
    };
    std::vector<MapHelperClass> pointers;

    void RegisterObject(MRObjectDetectedOnRadar& object);
    void UnregisterObject(MRObjectDetectedOnRadar& object);
    bool HasMarks() const { return !marks.empty(); }

protected:
    void OnCreate() override;
    virtual bool Takes(const MRObjectDetectedOnRadar&) const { return true; }

    std::vector<engine::Handle<MRRadarPointer>> marks;

private:
    std::vector<engine::Handle<MRObjectDetectedOnRadar>> objectsToDetect;
};

/// Points from the rim of a disc to distant marked objects. The vehicle's heading is up.
class MRRadar : public MarkedObjects
{
public:
    float mapScale = 1;                       ///< units from the middle to the pointers
    float radarDistance = 20;                 ///< metres within which they are hidden
    engine::Handle<engine::SceneObject> face; ///< the whole radar, there while it has something to show

    static engine::Handle<MRRadar> Instance();
    static void Describe(engine::Fields<MRRadar>& fields);

protected:
    void OnLateUpdate() override;
    bool Takes(const MRObjectDetectedOnRadar& object) const override;

private:
    bool isShown = true;
};

/// Markers on a map that lies high above the scenery, each right above its object.
class MRMap : public MarkedObjects
{
public:
    static engine::Handle<MRMap> Instance();
    static void Describe(engine::Fields<MRMap>& fields);

protected:
    void OnCreate() override;
    void OnLateUpdate() override;
};

/// Registers its object with the radar and the map.
class MRObjectDetectedOnRadar : public engine::Component
{
public:
    Radar3DObjectType objectType = Radar3DObjectType::NONE;
    bool alwaysShowOnRadar = false;
    bool updateRadarPosition = false; ///< the map's mark follows it

    static void Describe(engine::Fields<MRObjectDetectedOnRadar>& fields);

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    engine::Handle<MRRadar> radar; ///< where it is registered
    engine::Handle<MRMap> map;
};
}
