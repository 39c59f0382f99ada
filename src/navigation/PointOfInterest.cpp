/*
 * Runs a single point that the player's vehicle can drive into, made of a trigger box, a light
 * around it and an optional model. Entering the trigger calls SetVisited, which reports the bonus
 * to PointsOfInterestManager and lets SetVisuals hide the model and fade the light. The point
 * registers itself with that manager when created and leaves it when destroyed.
 */
#include "PointOfInterest.h"

#include "PointsOfInterestManager.h"
#include "engine/math/Approach.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "vehicles/PlayersVehicle.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<PointOfInterest> registered;
}

void Describe(Names<POIModel>& names)
{
    using enum POIModel;
    names.Add<None, Bicycle, Box_Crate, Box_Small, SiliconTrash, Buoy>();
}

void PointOfInterest::ModelTemplate::Describe(Fields<ModelTemplate>& fields)
{
    fields.Add<&ModelTemplate::model, &ModelTemplate::prefab>();
}

void PointOfInterest::Describe(Fields<PointOfInterest>& fields)
{
    fields.Add<&PointOfInterest::models, &PointOfInterest::visualStageObject, &PointOfInterest::visualRenderer,
               &PointOfInterest::visualsColor, &PointOfInterest::materialColorPropertyName, &PointOfInterest::colorChangeSpeed,
               &PointOfInterest::visualToCollidrScaleFactor>();
}

void PointOfInterest::ExchangeParameters(Levels::ParameterExchange& exchange)
{
    exchange.Required("boxCenter", boxCenter)
        .Required("boxSize", boxSize)
        .Required("timeBonus", timeBonus)
        .Optional("HintID", hintID)
        .Number("Model", model);
}

void PointOfInterest::ElementParametersSaving()
{
    // The collider's box goes into the fields before the base call, and ElementParametersLoaded
    // copies it back after its own, so the fields are current whenever parameters are exchanged.
    boxCenter = Get<BoxCollider>()->Center();
    boxSize = Get<BoxCollider>()->Size();
    LevelElement::ElementParametersSaving();
}

void PointOfInterest::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    Get<BoxCollider>()->SetCenter(boxCenter);
    Get<BoxCollider>()->SetSize(boxSize);
}

void PointOfInterest::OnCreate()
{
    LevelElement::OnCreate();
    PointsOfInterestManager::Instance()->RegisterPoint(*this);
}

void PointOfInterest::OnDestroy()
{
    // The manager may already be gone here, so it is looked up and tested.
    LevelElement::OnDestroy();
    if (const Handle<PointsOfInterestManager> manager = World::Current().Find<PointsOfInterestManager>())
        manager->DeregisterPoint(*this);
}

void PointOfInterest::OnStart()
{
    const Vector3 size = Get<BoxCollider>()->Size();
    const Vector3 scale = Object().LocalScale();
    // Each axis is divided by the object's scale, which therefore must not be 0: size 4, scale 2
    // and factor 1.1 give 2.2.
    visualStageObject->SetLocalScale(Vector3{size.x / scale.x, size.y / scale.y, size.z / scale.z} * visualToCollidrScaleFactor);
    // Sets the opacity at once, so that the fade started by SetVisuals finds an unvisited point
    // already at its target.
    SetAlpha(visualsColor.a);
    SetVisuals();
}

void PointOfInterest::OnTriggerEnter(Collider& collider)
{
    if (IsPlayersVehicle(collider))
        SetVisited(true);
}

void PointOfInterest::SetVisited(bool value)
{
    // Entering again, perhaps with another collider of the vehicle, must not pay the bonus twice.
    if (isVisited == value)
        return;
    isVisited = value;
    Changed.Raise();
    SetVisuals();
    // The flag outlasts an undone visit, so finding the point again raises no second hint until
    // ResetObjectState clears it.
    if (value && hintID >= 0 && !std::exchange(hintShown, true))
        HintFound.Raise(hintID);
    // Comes after isVisited is set, because the manager counts the remaining points by it. A bonus
    // of 30 is paid as 30 and taken back as -30.
    PointsOfInterestManager::Instance()->PointVisited(*this, value ? timeBonus : -timeBonus);
}

void PointOfInterest::ResetObjectState()
{
    // Bypasses SetVisited, so a reset neither changes the time limit nor reports a visit.
    isVisited = hintShown = false;
    Changed.Raise();
    SetVisuals();
}

void PointOfInterest::SetVisuals()
{
    // The model is copied once and then reused. If the list has no entry for it, the point is
    // shown by its light alone.
    if (!modelInstance)
        if (const auto found = std::ranges::find(models, model, &ModelTemplate::model); found != models.end())
            modelInstance = found->prefab->Copy({.parent = &Object()});
    if (modelInstance)
        modelInstance->SetActive(!isVisited);
    StartRoutine(ChangeAlpha(isVisited ? 0 : visualsColor.a), "ChangeAlpha");
}

Routine PointOfInterest::ChangeAlpha(float target)
{
    // At a speed of 1, going from 0.5 to 0 takes half a second. The speed has to be above 0 for
    // the loop to arrive.
    while (alpha != target)
    {
        SetAlpha(MoveTowards(alpha, target, colorChangeSpeed * GameTime().RealDelta()));
        co_await EndOfFrame();
    }
}

void PointOfInterest::SetAlpha(float value)
{
    alpha = value;
    visualRenderer->perDraw.SetColor(materialColorPropertyName, visualsColor.WithAlpha(value));
}
}
