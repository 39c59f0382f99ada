#pragma once

#include "ChangedRules.h"

namespace Trevalo::Levels
{
/// Makes a level's clock count down. The mission is lost at zero, and the time left decides the stars.
class DownTimer : public ChangedRules
{
public:
    static inline engine::Event<bool> TsunamiAvailble; ///< whether a flood comes at zero

    bool isTsunamiTimer = false;

protected:
    void Change(GameConfiguration::GameConfig& rules) override;
    void ExchangeParameters(ParameterExchange& exchange) override { exchange.Optional("IsTsunami", isTsunamiTimer); }
    void ElementParametersLoaded() override;
    void OnStart() override;
};
}
