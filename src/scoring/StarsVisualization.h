#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class StageObjectAnimation;

/// The medals of an end screen: each stands for one star more.
class StarsVisualization : public engine::Component
{
public:
    std::vector<engine::Handle<StageObjectAnimation>> medals;

    static void Describe(engine::Fields<StarsVisualization>& fields);
};
}
