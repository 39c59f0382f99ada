#pragma once

#include "ChangedRules.h"

namespace Trevalo::Levels
{
/// Lets a level's time run down: at zero it is lost, and what is left decides about the stars.
class DownTimer : public ChangedRules
{
public:
    static inline engine::Event<bool> TsunamiAvailble; ///< whether its end is a flood

    bool isTsunamiTimer = false;

protected:
    void Change(GameConfiguration::GameConfig& rules) override;
    void ExchangeParameters(ParameterExchange& exchange) override { exchange.Optional("IsTsunami", isTsunamiTimer); }
    void ElementParametersLoaded() override;
    void OnStart() override;
};
}
