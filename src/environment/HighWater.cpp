#include "engine/render/Environment.h"
#include "mission/GameManager.h"
#include "vehicles/boats/WaterSurface.h"

#include <algorithm>
#include <cmath>

using namespace engine;

// Only templates name these classes.
namespace Trevalo
{
namespace
{
/// Lets the harbour's water rise while the mission lasts. It stands over the piers when the time is up, earlier than elsewhere.
class HighWater : public Component
{
public:
    float rise = 1.24f;    ///< metres; who stands on a pier then has waves up to his knees, and the quay is dry
    float patience = 1.5f; ///< times the target time, until then
    float first = 0.8f;    ///< the share of it that stands there from the start

    static void Describe(Fields<HighWater>& fields) { fields.Add<&HighWater::rise, &HighWater::patience, &HighWater::first>(); }

protected:
    void OnStart() override
    {
        game = GameManager::Instance();
        water = WaterSurface::Instance();
        until = std::ceil(game->BestTime * patience);
        game->SetTimeLimit(until, game->TimeoutCause);
    }
    void OnUpdate() override { water->Rise(rise * std::lerp(first, 1.0f, std::min(game->ElapsedTime / until, 1.0f))); }
    void OnDestroy() override
    {
        if (water)
            water->Rise(0);
    }

private:
    Handle<GameManager> game;
    Handle<WaterSurface> water;
    float until = 0; ///< seconds
};

/// Keeps its object as high above the sea as it stands when the sea is calm.
class Moored : public Component
{
protected:
    void OnLateUpdate() override
    {
        const float level = Environment::Current().seaLevel;
        if (level != risen)
            Object().SetPosition(Position() + Vector3::Up() * (level - risen));
        risen = level;
    }

private:
    float risen = 0;
};

const Registered<HighWater, Moored> registered;
}
}
