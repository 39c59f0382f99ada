#pragma once

#include "engine/object/Component.h"

#include <string>

namespace Testing::Small
{
/// Shows a line that any code may write, while one looks for a fault.
class GUIDebugLabel : public engine::Component
{
public:
    static inline std::string labelContent;

protected:
    void OnGui() override;
};
}
