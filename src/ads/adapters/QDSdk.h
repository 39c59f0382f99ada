#pragma once

#include "engine/object/Event.h"

namespace QD
{
/// The distribution partner's bridge. Off its platform nobody answers.
class Sdk
{
public:
    static inline engine::Event<> InterstitialRequested;
    static void showInter() { InterstitialRequested.Raise(); }
};
}
