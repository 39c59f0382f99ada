/*
 * Adds deltaOffset to the texture offset in each physics step, while deltaOffset itself eases
 * towards a target whose x changes sign on arrival.
 */
#include "WaterScript.h"

#include "engine/math/Approach.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<WaterScript> registered;
}

void WaterScript::Describe(Fields<WaterScript>& fields) { fields.Add<&WaterScript::deltaOffset>(); }

void WaterScript::OnCreate()
{
    m1 = Get<Renderer>()->SharedMaterial();
    targetDeltaOffset = deltaOffset;
}

void WaterScript::OnPhysicsStep()
{
    m1->SetTextureOffset("_MainTex", offsetTmp);
    offsetTmp = offsetTmp + deltaOffset;
    deltaOffset = Lerp(deltaOffset, targetDeltaOffset, GameTime().Delta());
    // Easing only comes close, so a tiny gap counts as arrival. Both start equal, so the first
    // step already turns x round.
    if (Length(deltaOffset - targetDeltaOffset) < 0.00001f)
        targetDeltaOffset.x = -targetDeltaOffset.x;
}
}
