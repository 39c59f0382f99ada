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
/// Base of all that record an object. Each lists once what changes in it: what goes on evenly is kept in frames, what
/// switches as changes. All else is done here.
class IntervalFrameRecorder : public engine::Component, public IObjectStateRecorder
{
public:
    float recordIntervalHighPerformance = 0.1f; ///< seconds between frames
    float recordIntervalLowPerformance = 0.3f;

    static void Describe(engine::Fields<IntervalFrameRecorder>& fields);

    void InitObject(float bufferLengthSeconds) override;
    /// From time 0 it was as it is now.
    void Reset() override;
    void RecordFrame(float time) override;
    void StartRewind(float time) override;
    void SetFrame(float time) override;
    void StopRewind(float time) override;
    bool Rests() const override;

protected:
    /// In the order in which it is put back.
    virtual void ListValues() = 0;
    virtual bool IsSwitchedOn() const; ///< the remote switch, for nearly all
    /// Frames are kept of what is there. What appears again elsewhere doesn't glide there.
    virtual bool IsThere() const { return true; }

    void OnStart() override;
    void OnDestroy() override { Deregister(); }
    /// It has been put elsewhere, and doesn't glide there either.
    void Jump();
    void Register();
    void Deregister();
    /// For who lists values that never change without this event.
    void RestUntil(engine::Event<>& changed);
    /// The same, while a body is at rest.
    void RestWith(engine::RigidBody& body);

    /// What classes list as their changing state.
    void Frames(engine::LiveState state);
    /// Values that switch, by their names. A property stands as its two operations.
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
    /// The same, as it is read and written.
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
