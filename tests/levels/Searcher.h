#pragma once

#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "levels/ClickableTarget.h"
#include "levels/search/Binoculars.h"
#include "mission/GameManager.h"

#include <optional>

namespace Trevalo
{
/// Plays a search through binoculars with one finger: drags until the lost person is in view, waits until the view is still, and taps.
class Searcher
{
public:
    explicit Searcher(engine::InputSource& input) : input(input) {}

    /// Call once per frame. False if there is nothing to search for.
    bool Search()
    {
        const engine::Handle<ClickableTarget> lost = engine::World::Current().Find<ClickableTarget>();
        if (!lost || !UsesBinoculars() || GameManager::Instance()->GameState() != GameState::Playing)
            return false;
        const engine::Screen& screen = engine::Screen::Current();
        const engine::Vector2 middle{screen.width / 2.0f, screen.height / 2.0f};
        const engine::Vector2 offset = PlaceOf(*lost) - middle;
        if (finger)
        {
            const engine::Vector2 step{std::clamp(offset.x * 0.03f, -16.0f, 16.0f),
                                       std::clamp(offset.y * 0.03f, -16.0f, 16.0f)}; // in small steps, since the view follows late
            *finger = *finger + step;
            input.TouchMove(*finger);
            if (Length(offset) < 60 || std::abs(finger->x - middle.x) > screen.width * 0.4f ||
                std::abs(finger->y - middle.y) > screen.height * 0.3f)
            {
                input.TouchUp();
                finger.reset();
                rest = 60;
            }
        }
        else if (rest-- > 0)
            return true;
        else if (Length(offset) < 150)
        {
            input.TouchDown(middle + offset);
            input.TouchUp();
            rest = 60;
        }
        else
            input.TouchDown(*(finger = middle));
        return true;
    }

private:
    /// The lost person's position in pixels; far outside the screen when behind the camera.
    static engine::Vector2 PlaceOf(const ClickableTarget& lost)
    {
        const engine::Camera& glasses = *engine::World::Current().Find<Binoculars>()->BinocularsCamera();
        const engine::Vector3 place = lost.Position() + engine::Vector3::Up();
        const engine::Vector3 seen = glasses.WorldToScreen(place);
        return seen.z > 0 ? engine::Vector2{seen.x, seen.y}
                          : engine::Vector2{glasses.Object().DirectionToLocal(place - glasses.Position()).x * 1000, seen.y};
    }

    engine::InputSource& input;
    std::optional<engine::Vector2> finger;
    int rest = 150; ///< frames until the next touch; a player needs time to look, too
};
}
