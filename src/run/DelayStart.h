#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

namespace engine
{
class AudioClip;
class TextSprite;
}

namespace Trevalo
{
class Vehicle;

/// Holds the car at the start behind a row of red lights, counts down, and lets it go.
class DelayStart : public engine::Component
{
public:
    using Lamps = std::vector<engine::Handle<engine::SceneObject>>;

    engine::Handle<engine::TextSprite> number;
    int timeToStart = 3; ///< seconds
    Lamps RedLights;     ///< the last one goes out first
    Lamps GreenLights;
    Lamps LightFrames;
    engine::Color redCol{1, 0, 0, 1};
    engine::Color greenCol{0, 1, 0, 1};
    std::shared_ptr<engine::AudioClip> countSound, goSound; ///< played by the AudioSource on this object, if it has one

    static void Describe(engine::Fields<DelayStart>& fields);

protected:
    void OnCreate() override;

private:
    void HoldCar();
    engine::Routine CountDown();
    void Write(const std::string& text, const engine::Color& color);
    void Play(const std::shared_ptr<engine::AudioClip>& sound);

    engine::Handle<Vehicle> vehicle;
};
}
