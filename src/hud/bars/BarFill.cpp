/*
 * Each late update turns the parent's x scale into a frame width and cancels that scale on its own
 * object.
 */
#include "BarFill.h"

#include "engine/sprite/Frame.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<BarFill> registered;
}

void BarFill::Describe(Fields<BarFill>& fields) { fields.Add<&BarFill::width>(); }

void BarFill::OnLateUpdate()
{
    const float fraction = Object().Parent()->LocalScale().x;
    const Handle<Frame> frame = Get<Frame>();
    frame->SetEnabled(fraction > 0.005f);
    if (!frame->IsEnabled())
        return;
    frame->SetWidth(width * fraction);
    // A parent scale of 0.25 gives 4 here, and 0.25 * 4 is 1 again. The cutoff above keeps the
    // divisor away from 0.
    Object().SetLocalScale({1 / fraction, 1, 1});
}
}
