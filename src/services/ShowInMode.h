#pragma once

#include "engine/object/Component.h"
#include "mission/GameTypes.h"

namespace Trevalo
{
class ObserverCollider;
}

/// The publisher's other games that the game itself advertises.
class InstalledAppsBase
{
public:
    static const std::vector<std::string>& IdsToCheck();
    static std::vector<std::string> NotInstalledIDs();
};

/// Cards that advertise other games. The end screen shows one now and then: that of the game mode, or a random one. A tap opens the
/// game's store page.
class ShowInMode : public engine::Component
{
public:
    struct ModeObject
    {
        GameMode mode = GameMode(-1);                       ///< none
        engine::Handle<Trevalo::ObserverCollider> collider; ///< its object is the card
        std::string appID;

        static void Describe(engine::Fields<ModeObject>& fields);
    };

    std::vector<ModeObject> objects;
    bool IsShowing = false;

    static void Describe(engine::Fields<ShowInMode>& fields);

    /// Whether at least one of these games isn't installed.
    static bool HasAppToPromote() { return !InstalledAppsBase::NotInstalledIDs().empty(); }
    void ShowElement();
    void DisableAll();

protected:
    void OnCreate() override;

private:
    const ModeObject* Choose() const;
};
