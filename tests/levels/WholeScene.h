#pragma once

#include "engine/object/World.h"

#include <map>
#include <string>
#include <vector>

namespace Trevalo
{
/// A snapshot of all objects of a scene: what is active, every pose, the fields and the recorded state of all components, texts, sounds.
class WholeScene
{
public:
    explicit WholeScene(const engine::World& world);

    /// One line for each thing that is the same in all of `usual`, but not here. What differs between those moves by chance.
    std::vector<std::string> ChangesSince(const std::vector<WholeScene>& usual) const;

private:
    /// Numbers are kept apart, since they may differ a little.
    struct Detail
    {
        std::string words;
        std::vector<float> numbers;
        float leeway = 0.05f;

        bool operator==(const Detail& other) const;
        std::string Text() const;
    };

    void Note(engine::SceneObject& object, const std::string& path);
    void Note(engine::Component& component, const std::string& name);
    static void Read(const engine::ValueType& type, const void* value, Detail& to, int depth = 0);

    std::map<std::string, Detail> details; ///< by path and name: "/Car/body|Renderer.color"
};
}
