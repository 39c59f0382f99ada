#include "Binoculars.h"
#include "engine/physics/Collider.h"
#include "mission/GameManager.h"

using namespace engine;

// Scenery for searches through binoculars. Only scenes and templates name these classes.
namespace Trevalo
{
namespace
{
/// Shows its first child either only during searches through binoculars, or only in other missions.
class HideWhenBinocularsActive : public Component
{
public:
    bool showWhenBinocularsActive = false;
    bool includeColliders = false; ///< also switches all colliders on this object and below it

    static void Describe(Fields<HideWhenBinocularsActive>& fields)
    {
        fields.Add<&HideWhenBinocularsActive::showWhenBinocularsActive, &HideWhenBinocularsActive::includeColliders>();
    }

protected:
    void OnStart() override
    {
        if (const Handle<GameManager> game = GameManager::Instance())
            On(game->LevelLoaded, &HideWhenBinocularsActive::Show);
        if (includeColliders)
            colliders = FindAllBelow<Collider>(Including::Inactive);
    }

private:
    void Show()
    {
        const bool isShown = UsesBinoculars() == showWhenBinocularsActive;
        if (!Object().Children().empty())
            Object().Children().front()->SetActive(isShown);
        for (const Handle<Collider>& collider : colliders)
            if (collider)
                collider->SetEnabled(isShown);
    }

    std::vector<Handle<Collider>> colliders;
};

/// Moves its object to the binoculars at the start.
class MoveToBinoculars : public Component
{
protected:
    void OnStart() override
    {
        if (const Handle<Binoculars> binoculars = World::Current().Find<Binoculars>())
            Object().SetPosition(binoculars->Position());
    }
};

const Registered<HideWhenBinocularsActive, MoveToBinoculars> registered;
}
}
