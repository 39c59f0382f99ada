#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Sets its label to a comment on the time of a run, from the ConditionalText on the same object.
class SetTimeComment : public engine::Component
{
protected:
    void OnStart() override;
};

/// Sets its label to a comment on the points of a run, from the TotalComments on the same object.
class SetTotalComment : public engine::Component
{
protected:
    void OnStart() override;
};
}
