#pragma once

#include "engine/object/Component.h"

namespace TXSDK::Testing
{
/// A screen for testers over the running game. The console makes room for it and doesn't release its lock on touches.
class TestersScreen : public engine::Component
{
public:
    virtual bool IsOpen() const = 0;
};
}
