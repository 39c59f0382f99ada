#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/data/Number.h"
#include "engine/object/World.h"
#include "engine/render/DetailSwitch.h"
#include "engine/render/Environment.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Layers.h"
#include "engine/sprite/TextSprite.h"
#include "navigation/guidance/TrafficGPS.h"
#include "vehicles/PlayersVehicle.h"

#include <map>

namespace Trevalo
{
/// A snapshot of all visible objects with their bounds, of all texts and of all looping sounds.
class SeenAndHeard
{
public:
    explicit SeenAndHeard(const engine::World& world)
    {
        const engine::LayerMask flat = engine::Layers::Current().Mask({"GUI", "GUIInvisible", "Overlay"});
        std::map<const engine::Component*, const engine::Component*> models; // the detail levels of an object count as one
        for (const engine::Handle<engine::DetailSwitch>& each : world.FindAll<engine::DetailSwitch>())
            for (const engine::Handle<engine::SceneObject>& model : {each->near, each->far})
                for (const engine::Handle<engine::Renderer>& part : model->FindAllBelow<engine::Renderer>())
                    models[part.Get()] = each.Get();
        for (const engine::Handle<engine::Renderer>& each : world.FindAll<engine::Renderer>())
            if (const engine::Bounds bounds = each->WorldBounds(); each->IsEnabled() && !each->Get<engine::ParticleSystem>() &&
                                                                   !engine::Has(flat, each->Object().Layer()) &&
                                                                   bounds.Max().y > -3) // the sea hides it
            {
                if (each->FindAbove<Traffic_v2::TrafficGPS>()) // the guidance's arrows and ribbon may lie a few metres further on
                    things[nullptr] = {"the guidance", {}};
                else
                    Note(things, models.contains(each.Get()) ? *models[each.Get()] : *each, bounds,
                         IsFar(bounds, each->Object().Root().Name() == "Traffic" ? 90 : 150) ||
                             Length(bounds.extents) < 0.02f); // what is left of a balloon
            }
        for (const engine::Handle<engine::TextSprite>& each : world.FindAll<engine::TextSprite>())
            if (const std::string& text = each->Text(); !text.empty() && text.find_first_of("0123456789") == std::string::npos)
                Note(texts, *each, text); // leaves out numbers, which are updated late, and disappear when a countdown ends
        for (const engine::Handle<engine::AudioSource>& each : world.FindAll<engine::AudioSource>())
            if (each->loop && each->Object().Root().Name() != "Car" && each->Object().Name() != "rain") // the engine follows the throttle
                Note(sounds, *each, each->IsPlaying() ? each->volume : 0);
    }

    /// One line for each thing that differs from both `then` and `soonAfter`, since some things switch between the two.
    std::vector<std::string> ChangesSince(const SeenAndHeard& then, const SeenAndHeard& soonAfter) const
    {
        std::vector<std::string> changes;
        const float sway = 0.15f * engine::Environment::Current().swell; // masts sway with the swell, not always in the same way
        Compare(&SeenAndHeard::things, then, soonAfter, changes, [sway](const engine::Bounds& a, const engine::Bounds& b) {
            const float away = std::max(Distance(a.Min(), b.Min()), Distance(a.Max(), b.Max()));
            return away > 2 + sway ? "is " + engine::ToText(away, 1) + " m off, by " + ToText(b.center - a.center) : "";
        });
        Compare(&SeenAndHeard::texts, then, soonAfter, changes,
                [](const std::string& a, const std::string& b) { return a == b ? "" : "says \"" + b + "\" in place of \"" + a + "\""; });
        Compare(&SeenAndHeard::sounds, then, soonAfter, changes, [](float a, float b) {
            return std::abs(a - b) > 0.3f ? "sounds at " + engine::ToText(b, 1) + " in place of " + engine::ToText(a, 1) : "";
        });
        return changes;
    }

private:
    template <class T>
    struct Named
    {
        std::string path;
        T value;
        bool mayVanish = false;
    };
    template <class T>
    using All = std::map<const void*, Named<T>>;

    /// Whether it is so far from the player that it may appear or disappear out of sight.
    static bool IsFar(const engine::Bounds& bounds, float metres)
    {
        const engine::Handle<Vehicle> player = PlayersVehicle();
        return !player || Distance(bounds.center, player->Position()) > metres;
    }
    static std::string PathOf(const engine::SceneObject& object)
    {
        return (object.Parent() ? PathOf(*object.Parent()) + "/" : "") + object.Name();
    }
    /// Leaves out things that only move for decoration, at times of their own.
    template <class T>
    static void Note(All<T>& all, const engine::Component& thing, T value, bool mayVanish = false)
    {
        const std::string path = PathOf(thing.Object());
        for (const char* own : {"time rewind/",   "loading_menu/", "rain/",          "Growth",           "shade/passing",     "Coin",
                                "pointer/",       "dolphin/",      "flocks/",        "under way/",       "story menu/",       "rotor/",
                                "tile_",          "_lights/",      "/audio",         "hud/hint/",        "hud/messages/",     "lighthouse/",
                                "loading",        "RoadText",      "flare",          "stop/lamp",        "left/lamp",         "right/lamp",
                                "lamp_indicator", "beacons/",      "hud/checkpoint", "ChangeDoorButton", "letter of the key", "skidmarks/"})
            if (path.find(own) != std::string::npos)
                return;
        all[&thing] = {path, std::move(value), mayVanish};
    }
    template <class T, class Judge>
    void Compare(All<T> SeenAndHeard::* kind, const SeenAndHeard& then, const SeenAndHeard& soonAfter, std::vector<std::string>& changes,
                 Judge judge) const
    {
        const All<T>& now = this->*kind;
        All<T> all = now;
        all.insert((then.*kind).begin(), (then.*kind).end());
        for (const auto& [key, thing] : all)
            if (const std::string change = Change(then.*kind, now, key, judge);
                !change.empty() && !Change(soonAfter.*kind, now, key, judge).empty())
                changes.push_back(thing.path + " " + change);
    }
    template <class T, class Judge>
    static std::string Change(const All<T>& then, const All<T>& now, const void* key, Judge judge)
    {
        const auto was = then.find(key), is = now.find(key);
        if (was == then.end())
            return is == now.end() || is->second.mayVanish ? "" : "is there too early";
        if (is == now.end())
            return was->second.mayVanish ? "" : "is gone";
        return judge(was->second.value, is->second.value);
    }

    All<engine::Bounds> things;
    All<std::string> texts;
    All<float> sounds;
};
}
