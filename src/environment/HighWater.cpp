#include "engine/render/Environment.h"
#include "mission/GameManager.h"
#include "vehicles/boats/WaterSurface.h"

#include <algorithm>
#include <cmath>

using namespace engine;

// Only files in content/ use these classes.
namespace Trevalo
{
namespace
{
/// Raises the harbour's water during the mission. It stands over the piers when the time is up, which is sooner than in other missions.
class HighWater : public Component
{
public:
    float rise = 1.24f;    ///< metres; in the end waves reach the knees of people on a pier, while the quay stays dry
    float patience = 1.5f; ///< time limit, as a multiple of the target time
    float first = 0.8f;    ///< share of the rise that is there from the start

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
    float until = 0; ///< time limit in seconds
};

/// Moves its object up and down with the sea level.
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
