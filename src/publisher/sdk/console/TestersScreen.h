#pragma once

#include "engine/object/Component.h"

namespace TXSDK::Testing
{
/// What testers see over the running game. The log makes room for it, and leaves its lock on touches alone.
class TestersScreen : public engine::Component
{
public:
    virtual bool IsOpen() const = 0;
};
}
