#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// At the end of a run its label comments on the time, with a text of the table beside it.
class SetTimeComment : public engine::Component
{
protected:
    void OnStart() override;
};

/// At the end of a run its label comments on the points, with a text of the `TotalComments` beside it.
class SetTotalComment : public engine::Component
{
protected:
    void OnStart() override;
};
}
