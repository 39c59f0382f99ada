#pragma once

#include "RelativeCameraPosition.h"
#include "ui/input/ButtonCommand.h"

#include <optional>

namespace Trevalo
{
/// Shows the vehicle from one side after another, then the cabin, where there is one. After a look around it leads back to the
/// one before. Each needs its own camera button, which may be out of sight.
class NextCameraCommand : public ButtonCommand
{
public:
    std::vector<RelativeCameraPosition> positions; ///< in turn, the usual one last

    static void Describe(engine::Fields<NextCameraCommand>& fields);

protected:
    void HandlePressed(Button& pressed) override;

private:
    std::optional<RelativeCameraPosition> last; ///< that was chosen
};
}
