#pragma once

#include "engine/object/Component.h"

/// Buttons to try the publisher's own adverts.
class NorvelBannerGUI : public engine::Component
{
protected:
    void OnCreate() override;
    void OnGui() override;
};
