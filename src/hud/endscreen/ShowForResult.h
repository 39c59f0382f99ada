#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// Shows its object on the end screen only after a won mission, or only after a failed one.
class ShowForResult : public engine::Component
{
public:
    bool isForFailure = false;

    static void Describe(engine::Fields<ShowForResult>& fields);

protected:
    void OnCreate() override;
};
}
