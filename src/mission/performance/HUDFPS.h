#pragma once

#include "FrameRateMean.h"
#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/object/Component.h"

namespace Performance
{
/// Shows the frame rate if the remote configuration asks for it, and then lowers the quality once if the game is too slow.
class HUDFPS : public engine::Component
{
public:
    bool updateColor = true; ///< green, yellow or red, by the rate
    bool allowDrag = true;
    float frequency = 0.5f; ///< seconds of game time between updates
    int nbDecimal = 1;

    static void Describe(engine::Fields<HUDFPS>& fields);

    void StartCounter();
    void StopCounter() { StopRoutines(); }

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnGui() override;

private:
    engine::Routine FPS();
    void AddFPS();

    engine::Rect startRect; ///< pixels from the top left
    engine::Color color;
    FrameRateMean rate;
    float fps = 0;
    std::vector<float> fpsList; ///< samples, until there are enough for a verdict
};

engine::Color ColorOfFrameRate(float fps);
bool IsTooSlow(const std::vector<float>& fpsList);
}
