#pragma once

#include "engine/math/Vector3.h"
#include "engine/object/Component.h"

namespace Trevalo
{
class Label;

/// Shows a number and animates its changes: it counts to the new value, and grows or shrinks for a moment.
class DisplayItemCount : public engine::Component
{
public:
    engine::Handle<Label> label; ///< if unset, the one on this object
    bool animate = true;
    float baseAnimationtime = 0.5f; ///< seconds
    float scaleFactor = 1.25f;      ///< of the text for a moment when the number rises; the inverse when it falls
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
