#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class StageObjectAnimation;

/// The medals of an end screen, one for each star that can be won.
class StarsVisualization : public engine::Component
{
public:
    std::vector<engine::Handle<StageObjectAnimation>> medals;

    static void Describe(engine::Fields<StarsVisualization>& fields);
};
}
