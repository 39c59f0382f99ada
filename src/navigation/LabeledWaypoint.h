/*
 * Extends a waypoint with a message number, read from the level, and the text sprite that displays
 * it and follows the waypoint's visibility.
 */
#pragma once

#include "Waypoint.h"

namespace engine
{
class TextSprite;
}

namespace Trevalo::Waypoints
{
/// Carries one of three short texts.
class LabeledWaypoint : public Waypoint
{
public:
    enum class Message
    {
        // Values count from 0, while the displayed number is one higher.
        Message1 = 0,
        Message2 = 1,
        Message3 = 2,
    };

    Message message = Message::Message1;
    engine::Handle<engine::TextSprite> font;

    static void Describe(engine::Fields<LabeledWaypoint>& fields);

    void SetActive(float visibility) override;

protected:
    void OnStart() override;
    void ExchangeParameters(Levels::ParameterExchange& exchange) override;
};
void Describe(engine::Names<LabeledWaypoint::Message>& names);
}
