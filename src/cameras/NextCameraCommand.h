#pragma once

#include "RelativeCameraPosition.h"
#include "ui/input/ButtonCommand.h"

namespace Trevalo
{
/// Shows the vehicle from one side after another. Each needs its own camera button, which may be out of sight.
class NextCameraCommand : public ButtonCommand
{
public:
    std::vector<RelativeCameraPosition> positions; ///< in turn; from any other view the first one follows

    static void Describe(engine::Fields<NextCameraCommand>& fields);

protected:
    void HandlePressed(Button& pressed) override;
};
}
