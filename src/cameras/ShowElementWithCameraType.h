#pragma once

#include "engine/object/Component.h"
#include "vehicles/CameraType.h"

#include <optional>

namespace Trevalo
{
/// Shows its object in only one type of view, or in all others.
class ShowElementWithCameraType : public engine::Component
{
public:
    CameraType cameraType = CameraType::Outside;
    bool stateWithCamera = true; ///< false: hidden in that view

    static void Describe(engine::Fields<ShowElementWithCameraType>& fields);

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void Init();
    void SetState(CameraType type);

    std::optional<CameraType> lastCameraType;
};
}
