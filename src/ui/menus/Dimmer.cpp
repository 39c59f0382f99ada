/*
 * Fades the vertex colours of a mesh between a transparent and a dark set, and raises an event
 * when a fade has run to its end.
 */
#include "Dimmer.h"

#include "VertexFade.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

namespace Trevalo
{
namespace
{
const engine::Registered<Dimmer> registered;
}

void Dimmer::Describe(engine::Fields<Dimmer>& fields)
{
    fields.Add<&Dimmer::animationTime, &Dimmer::colorsDimm, &Dimmer::colorsTransparent>();
}

void Dimmer::OnCreate()
{
    renderer = Get<engine::MeshRenderer>();
    engine::Mesh& mesh = renderer->Mesh(); // its own copy
    mesh.SetColors(VertexColors(colorsTransparent, mesh.Vertices().size()));
    // Stays hidden until the first fade, which turns the renderer on.
    renderer->SetEnabled(false);
}

void Dimmer::FadeTo(bool dark)
{
    // Set before the fade starts, so IsDimming tells the direction at once.
    isOn = dark;
    StartRoutine(Fade(dark), "fade");
}

engine::Routine Dimmer::Fade(bool dark)
{
    renderer->SetEnabled(true);
    co_await engine::EndOfFrame();
    co_await FadeVertexColors(renderer, dark ? colorsDimm : colorsTransparent, animationTime, true);
    (dark ? DimmerEnabled : DimmerDisabled).Raise(*this);
}
}
