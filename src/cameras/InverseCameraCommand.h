#pragma once

#include "ui/input/ButtonCommand.h"

namespace Trevalo
{
/// Mirrors the view, and the steering with it.
class InverseCameraCommand : public ButtonCommand
{
public:
    static inline engine::Event<> OnInvert;

protected:
    void OnCreate() override;
    void HandlePressed(Button&) override;
};
}
