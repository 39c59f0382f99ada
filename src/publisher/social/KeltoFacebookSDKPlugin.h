#pragma once

#include "engine/object/Component.h"

/// Keeps the object of a phone's Facebook library alive across scenes.
class KeltoFacebookSDKPlugin : public engine::Component
{
public:
    void Init() { Object().SurviveSceneLoads(); }
};
