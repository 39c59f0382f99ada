/*
 * Shows a numbered text on a waypoint. The number comes from the level's parameters, the text is
 * set once at the start, and it fades with the waypoint.
 */
#include "LabeledWaypoint.h"

#include "engine/sprite/TextSprite.h"

using namespace engine;

namespace Trevalo::Waypoints
{
namespace
{
const Registered<LabeledWaypoint> registered;
}

void Describe(Names<LabeledWaypoint::Message>& names)
{
    using enum LabeledWaypoint::Message;
    names.Add<Message1, Message2, Message3>();
}

void LabeledWaypoint::Describe(Fields<LabeledWaypoint>& fields) { fields.Base<Waypoint>().Add<&LabeledWaypoint::font>(); }

void LabeledWaypoint::ExchangeParameters(Levels::ParameterExchange& exchange)
{
    Waypoint::ExchangeParameters(exchange);
    exchange.Required("message", message);
}

void LabeledWaypoint::OnStart()
{
    Waypoint::OnStart();
    font->SetText("Msg " + std::to_string(int(message) + 1));
    // Cancels the waypoint's own stretching, so the text keeps its proportions: a scale of 4 gives
    // 0.25. No axis may have a scale of 0.
    const Vector3 scale = Object().LocalScale();
    font->Object().SetLocalScale({1 / scale.x, 1 / scale.y, 1 / scale.z});
}

void LabeledWaypoint::SetActive(float visibility)
{
    Waypoint::SetActive(visibility);
    const Color bottom = font->BottomColor().WithAlpha(visibility);
    font->SetColor(font->Color().WithAlpha(visibility));
    font->SetBottomColor(bottom);
    font->Object().SetActive(visibility != 0);
}
}
