/*
 * Carries transform and parameters between file entries and live elements. Both kinds of element
 * register with LevelElementManager on creation and leave it on destruction, and both use one
 * ExchangeParameters for loading and saving. A level element keeps its entry and can return to the
 * placed transform; a scenery element keeps only the parameters.
 */
#include "LevelElement.h"

#include "LevelElementManager.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/physics/Collider.h"

using namespace engine;

namespace Trevalo::Levels
{
namespace
{
const Registered<LevelElement> registered;
const Registered<NestedLevelElement> registeredNested;
const KnownValue<Performance::DevicePerformanceClass> knownClass;
}

void Describe(Names<LevelElementParameters>& names) { names.Add<LevelElementParameters::MinimumPerformanceClass>(); }

void LevelElement::OnCreate()
{
    GetColliders();
    LevelElementManager::Instance().RegisterClient(*this);
}

void LevelElement::OnDestroy() { LevelElementManager::Instance().RemoveClient(*this); }

std::shared_ptr<LevelElementSerializable> LevelElement::ElementSerializable()
{
    auto entry = std::make_shared<LevelElementSerializable>();
    *entry->TransformValue = TransformValue();
    // Saving writes into the existing map, so keys that the class does not know are kept. When the
    // element came from a file, that map also belongs to the loaded entry, which therefore changes
    // with it.
    if (!elementParameters)
        elementParameters = std::make_shared<ElementParameters>();
    (*elementParameters)[LevelElementParameters::MinimumPerformanceClass] = disabledPerformanceClass;
    ElementParametersSaving();
    entry->ElementParameters = elementParameters;
    return entry;
}

void LevelElement::SetElementSerializable(std::shared_ptr<LevelElementSerializable> entry)
{
    // Stored first, because ResetTransformToDefault reads the transform from it. It must not be
    // null, as the parameters are taken from it without a check.
    elementSerializable = std::move(entry);
    ResetTransformToDefault();
    elementParameters = elementSerializable->ElementParameters;
    if (!elementParameters)
        return;
    ParameterExchange(*elementParameters, ParameterExchange::Direction::Load)
        .Optional(LevelElementParameters::MinimumPerformanceClass, disabledPerformanceClass);
    ElementParametersLoaded();
}

void LevelElement::ElementParametersSaving()
{
    ParameterExchange exchange(*elementParameters, ParameterExchange::Direction::Save);
    ExchangeParameters(exchange);
}

void LevelElement::ElementParametersLoaded()
{
    ParameterExchange exchange(*elementParameters, ParameterExchange::Direction::Load);
    ExchangeParameters(exchange);
}

// Includes inactive colliders, so that SetCollidersState reaches them as well. Colliders added
// later are missed until this is called again.
void LevelElement::GetColliders() { colliders = FindAllBelow<Collider>(Including::Inactive); }

void LevelElement::SetCollidersState(bool enabled)
{
    for (const Handle<Collider>& collider : colliders)
        if (collider)
            collider->SetEnabled(enabled);
}

void LevelElement::ResetTransformToDefault()
{
    if (elementSerializable && elementSerializable->TransformValue)
        SetTransformValue(*elementSerializable->TransformValue);
}

void LevelElement::ResetObjectState()
{
    const Handle<ClipPlayer> player = Get<ClipPlayer>();
    if (!player)
        return;
    // After the stop, each clip is sampled at time 0, in the order of the list, to bring back the
    // starting pose.
    player->Stop();
    for (const std::shared_ptr<AnimationClip>& clip : player->clips)
        player->Sample(clip->name, 0);
}

void NestedLevelElement::OnCreate() { LevelElementManager::Instance().RegisterClient(*this); }
void NestedLevelElement::OnDestroy() { LevelElementManager::Instance().RemoveClient(*this); }

std::shared_ptr<LevelElementSerializable> NestedLevelElement::ElementSerializable()
{
    auto entry = std::make_shared<LevelElementSerializable>();
    *entry->TransformValue = TransformValue();
    const auto parameters = elementParameters ? elementParameters : std::make_shared<ElementParameters>();
    ParameterExchange exchange(*parameters, ParameterExchange::Direction::Save);
    ExchangeParameters(exchange);
    // A new map is kept only if something was written to it, so an element without parameters is
    // saved without a map.
    if (!parameters->empty())
        elementParameters = parameters;
    entry->ElementParameters = elementParameters;
    return entry;
}

// Shares the entry's parameter map instead of copying it. An entry without a transform leaves the
// element where it is.
void NestedLevelElement::SetElementSerializable(const LevelElementSerializable& entry)
{
    if (entry.TransformValue)
        SetTransformValue(*entry.TransformValue);
    elementParameters = entry.ElementParameters;
    if (!elementParameters)
        return;
    ParameterExchange exchange(*elementParameters, ParameterExchange::Direction::Load);
    ExchangeParameters(exchange);
}
}
