#include "Binoculars.h"
#include "engine/physics/Collider.h"
#include "mission/GameManager.h"

using namespace engine;

// What stands around a search. Only scenes and templates name these classes.
namespace Trevalo
{
namespace
{
/// Its first child is there either for drivers, or for those who search through binoculars.
class HideWhenBinocularsActive : public Component
{
public:
    bool showWhenBinocularsActive = false;
    bool includeColliders = false; ///< all colliders at and below it go and come too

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

/// Stands where the binoculars are.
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
