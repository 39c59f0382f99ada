#pragma once

#include "IObjectStateRecorder.h"
#include "RecordedValue.h"
#include "engine/object/Component.h"

namespace engine
{
class RigidBody;
}

namespace Trevalo
{
/// Base of the recorders of single objects. A subclass only lists the values to record: continuous ones in frames, others by changes.
class IntervalFrameRecorder : public engine::Component, public IObjectStateRecorder
{
public:
    float recordIntervalHighPerformance = 0.1f; ///< seconds between frames
    float recordIntervalLowPerformance = 0.3f;

    static void Describe(engine::Fields<IntervalFrameRecorder>& fields);

    void InitObject(float bufferLengthSeconds) override;
    /// Forgets the recording; the current state counts from time 0.
    void Reset() override;
    void RecordFrame(float time) override;
    void StartRewind(float time) override;
    void SetFrame(float time) override;
    void StopRewind(float time) override;
    bool Rests() const override;

protected:
    /// Lists the values in the order in which they are restored.
    virtual void ListValues() = 0;
    virtual bool IsSwitchedOn() const; ///< by default, the remote configuration's switch
    /// Frames are only recorded while this is true. There is no interpolation between disappearing and reappearing.
    virtual bool IsThere() const { return true; }

    void OnStart() override;
    void OnDestroy() override { Deregister(); }
    /// The object was teleported: no interpolation from the last frame to the next.
    void Jump();
    void Register();
    void Deregister();
    /// Only records after this event, for values that never change without it.
    void RestUntil(engine::Event<>& changed);
    /// Doesn't record while the body is at rest.
    void RestWith(engine::RigidBody& body);

    /// Records this state as frames, and interpolates between them.
    void Frames(engine::LiveState state);
    /// Records members by their changes. A property is listed as its getter and its setter.
    template <auto member, auto... rest, class C>
    void Changes(C& object)
    {
        const engine::Handle<C> owner(&object);
        if constexpr (std::is_member_function_pointer_v<decltype(member)>)
            ChangesOf<member, rest...>(owner);
        else
        {
            Changes([owner] { return (*owner).*member; }, [owner](const auto& value) { (*owner).*member = value; });
            if constexpr (sizeof...(rest) > 0)
                Changes<rest...>(object);
        }
    }
    /// The same for a value with functions to read and write it.
    template <class Read, class Write>
    void Changes(Read read, Write write)
    {
        using T = std::remove_cvref_t<std::invoke_result_t<Read>>;
        values.push_back(std::make_unique<RecordedChanges<T, Read, Write>>(std::move(read), std::move(write), bufferLength));
    }

private:
    void Wake();

    template <auto get, auto set, auto... rest, class C>
    void ChangesOf(const engine::Handle<C>& owner)
    {
        Changes([owner] { return ((*owner).*get)(); }, [owner](const auto& value) { ((*owner).*set)(value); });
        if constexpr (sizeof...(rest) > 0)
            Changes<rest...>(*owner);
    }

    std::vector<std::unique_ptr<RecordedValue>> values;
    float bufferLength = 0;
    bool isRegistered = false;
    bool rests = false;
    engine::Handle<engine::RigidBody> restsWith;
};
}
