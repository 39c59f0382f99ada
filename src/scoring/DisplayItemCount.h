#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

namespace Trevalo
{
class Label;

/// A number that the player sees change: it counts to its new value and swells, or shrinks, for a moment.
class DisplayItemCount : public engine::Component
{
public:
    engine::Handle<Label> label; ///< else the one on its object
    bool animate = true;
    float baseAnimationtime = 0.5f; ///< seconds
    float scaleFactor = 1.25f;      ///< for a moment, when there is more
    std::string displayFormat;      ///< "× {0}"; empty: the number alone

    static void Describe(engine::Fields<DisplayItemCount>& fields);

    int Count() const { return count; }
    void SetCount(int value);
    void SetLabelText(const std::string& text);

protected:
    void OnCreate() override;
    void OnDisable() override;

private:
    void ShowNow();
    engine::Routine Beat(engine::Vector3 target);
    engine::Routine CountTo(int from, int to);

    engine::Vector3 baseTextScale;
    int count = 0;
};
}
