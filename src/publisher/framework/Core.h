#pragma once

#include "CoreInitializer.h"
#include "engine/object/System.h"

namespace Velmora
{
/// The publisher's application framework: settings that can be patched, and services that start by themselves. It starts with the first
/// scene, unless its settings say otherwise. The game itself doesn't need it.
class Core : public engine::System
{
public:
    std::shared_ptr<Velmora::Config> Config; ///< null before the start

    engine::Event<> WillInitialize;
    engine::Event<> InitializationSucceeded;
    engine::Event<> InitializationFailed;

    Core();

    static Core& Instance();

    void Initialize(CoreInitializer::Done callback = {});
    const CoreInitializer& Services() const { return initializer; }

    void OnFrameBegin() override;

private:
    void Start();
    void InitializeLocalConfig();

    CoreInitializer initializer;
    engine::Living listener;
};
}
