#pragma once

#include "engine/object/Component.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo::Traffic_v2
{
/// A map on which a tap chooses where the guidance leads. While the view is mirrored, it is too.
class GPSMapGetTarget : public engine::Component
{
public:
    float multipler = 0.5f;                      ///< units of the map to a metre
    engine::Handle<engine::TextSprite> distance; ///< says how far it is

    static void Describe(engine::Fields<GPSMapGetTarget>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void ChooseTarget(const engine::Vector3& onMap);
    void TurnOver();
};
}
