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
    float multipler = 0.5f;                      ///< map units per metre
    engine::Handle<engine::TextSprite> distance; ///< shows how far it is to the target

    static void Describe(engine::Fields<GPSMapGetTarget>& fields);

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void ChooseTarget(const engine::Vector3& onMap);
    void TurnOver();
};
}
