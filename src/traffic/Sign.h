#pragma once

#include "engine/object/Component.h"
#include "engine/scene/Layers.h"

namespace Trevalo
{
/// A traffic sign that watches the player between two lines: one before it, and one at the place that it governs.
class Sign : public engine::Component
{
public:
    enum class SignState
    {
        PlayerOutsideZone = 0,
        PlayerInZone = 1,
        PlayerStoppedInZone = 2,
    };

    static inline engine::Event<bool> Judged; ///< the player has heeded a sign, or not

    SignState state = SignState::PlayerOutsideZone;

    virtual void OnEndLineEnter() { state = SignState::PlayerOutsideZone; }
    virtual void OnStartLineEnter(); ///< counts only for who drives the way that the sign faces
    virtual void OnStartLineExit() { state = SignState::PlayerOutsideZone; }
};

/// Wants the player to stand still once between its lines.
class SignStop : public Sign
{
public:
    void OnEndLineEnter() override;

protected:
    void OnUpdate() override;
};

/// Wants nobody to come this way.
class NoEntrySign : public Sign
{
public:
    void OnEndLineEnter() override;
};

/// One of a sign's two lines.
class SignTrigger : public engine::Component
{
public:
    engine::LayerMask triggerLayer = 0; ///< whose colliders count

    static void Describe(engine::Fields<SignTrigger>& fields);

protected:
    void OnCreate() override { sign = FindAbove<Sign>(); }
    void OnTriggerEnter(engine::Collider& collider) override;
    void OnTriggerExit(engine::Collider& collider) override;
    virtual void OnEnter() {}
    virtual void OnExit() {}

    engine::Handle<Sign> sign;
};

class SignStartLineTrigger : public SignTrigger
{
protected:
    void OnEnter() override { sign->OnStartLineEnter(); }
    void OnExit() override { sign->OnStartLineExit(); }
};

class SignEndLineTrigger : public SignTrigger
{
protected:
    void OnEnter() override { sign->OnEndLineEnter(); }
};
}
