#include "engine/animation/ClipPlayer.h"
#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "mission/GameManager.h"

using namespace engine;

namespace Trevalo::Levels
{
namespace
{
/// Plays the crane's clip "down" when a vehicle enters, and "up" when it has left. In the harbour its load makes way by going up.
class BridgeTrigger : public Component
{
protected:
    void OnStart() override
    {
        if (const Handle<SceneObject> crane = World::Current().Find("DzwigAnim"))
            craneAnim = crane->Get<ClipPlayer>();
        const Handle<GameManager> game = GameManager::Instance();
        if (craneAnim && game)
            On(game->LevelPreload, [this] { craneAnim->Play("idle"); }); // the last vehicle vanished without leaving
    }
    void OnTriggerEnter(Collider& collider) override
    {
        if (!craneAnim || IsTrailer(collider) || !craneAnim->IsPlaying("idle"))
            return;
        craneAnim->Stop();
        craneAnim->Play("down");
    }
    void OnTriggerExit(Collider& collider) override
    {
        const bool isDown = craneAnim && !craneAnim->IsPlaying("idle") && !craneAnim->IsPlaying("down"); // false after a rewind
        if (!isDown || IsTrailer(collider))
            return;
        craneAnim->Play("up");
        craneAnim->Queue("idle");
    }

private:
    static bool IsTrailer(const Collider& collider)
    {
        const Handle<SceneObject> parent = collider.Object().Parent();
        return parent && parent->Parent() && parent->Parent()->Name() == "Trailer";
    }

    Handle<ClipPlayer> craneAnim;
};

const Registered<BridgeTrigger> registered;
}
}
