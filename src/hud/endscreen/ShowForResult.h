#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
/// On the end screen its object is there only after a won mission, or only after a lost one.
class ShowForResult : public engine::Component
{
public:
    bool isForFailure = false;

    static void Describe(engine::Fields<ShowForResult>& fields);

protected:
    void OnCreate() override;
};
}
