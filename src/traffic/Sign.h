#pragma once

#include "engine/scene/Layers.h"
#include "vehicles/VehicleActionTrigger.h"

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

    static inline engine::Event<bool> Judged; ///< true: the player has heeded a sign; false: ignored it

    SignState state = SignState::PlayerOutsideZone;
    bool isWatching = true; ///< false during a rewind

    virtual void OnEndLineEnter() { state = SignState::PlayerOutsideZone; }
    virtual void OnStartLineEnter(); ///< only counts if the player drives in the direction that the sign faces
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
class SignTrigger : public VehicleActionTrigger
{
public:
    engine::LayerMask triggerLayer = 0; ///< layers whose colliders count

    static void Describe(engine::Fields<SignTrigger>& fields);

protected:
    void OnCreate() override;
    bool Counts(const engine::Collider& collider) const override;
    void ResetTriggerState() override { sign->state = Sign::SignState::PlayerOutsideZone; }
    void VehicleExitedTrigger() override {}

    engine::Handle<Sign> sign;
};

class SignStartLineTrigger : public SignTrigger
{
protected:
    void VehicleEnteredTrigger() override
    {
        if (sign->isWatching)
            sign->OnStartLineEnter();
    }
    void VehicleExitedTrigger() override;
};

class SignEndLineTrigger : public SignTrigger
{
protected:
    void VehicleEnteredTrigger() override
    {
        if (sign->isWatching)
            sign->OnEndLineEnter();
    }
};
}
