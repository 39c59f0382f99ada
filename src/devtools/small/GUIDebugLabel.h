#pragma once

#include "engine/object/Component.h"

#include <string>

namespace Testing::Small
{
/// Shows a line of text that any code can set, for debugging.
class GUIDebugLabel : public engine::Component
{
public:
    static inline std::string labelContent;

protected:
    void OnGui() override;
};
}
