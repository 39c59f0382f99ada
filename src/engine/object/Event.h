#pragma once

#include "Guard.h"
#include "Living.h"

#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

namespace engine
{
/// Identifies a subscription, to remove it later.
struct Subscription
{
    std::uint64_t number = 0;
};

/// Calls its handlers in the order of their subscription. Raise uses a snapshot of the list: a handler removed meanwhile is still called,
/// an added one isn't, and one whose owner was destroyed is skipped. An exception in a handler ends the raise and reaches its caller.
template <class... Args>
class Event
{
public:
    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    void Raise(Args... args) const
    {
        if (const std::shared_ptr<List> snapshot = handlers) // a handler may destroy the event itself
            for (const Handler& handler : *snapshot)
                Tell(handler, args...);
    }
    /// Logs an exception in a handler as an error of `teller`, and still calls the other handlers.
    void RaiseGuarded(const Component& teller, Args... args) const
    {
        if (const std::shared_ptr<List> snapshot = handlers)
            for (const Handler& handler : *snapshot)
                Guard(teller, [&] { Tell(handler, args...); });
    }

    /// The handler may leave out all arguments. The subscription lasts until Remove; that of Component::On also ends with the component.
    template <class F>
    Subscription Add(F function)
    {
        return Insert({.call = Wrap(std::move(function), false)});
    }
    template <class F>
    Subscription AddOwned(LifeRef owner, F function, bool once = false)
    {
        return Insert({.call = Wrap(std::move(function), once), .owner = owner, .owned = true});
    }
    template <class C, class R, class... Parameters>
    Subscription Add(C* object, R (C::*operation)(Parameters...))
    {
        return Insert(Bound(object, operation));
    }

    void Remove(Subscription subscription)
    {
        Erase([=](const Handler& handler) { return handler.number == subscription.number; });
    }
    /// Removes the latest matching subscription, if there is one.
    template <class C, class R, class... Parameters>
    void Remove(C* object, R (C::*operation)(Parameters...))
    {
        const auto key = Key(operation);
        Erase([&](const Handler& handler) { return handler.object == object && handler.operation == key; });
    }

    bool IsEmpty() const { return !handlers; }

private:
    struct Call
    {
        std::function<void(Args...)> function;
        bool once = false;
        bool over = false;
    };
    using OperationKey = std::array<char, sizeof(void*) * 2>;
    struct Handler
    {
        std::shared_ptr<Call> call;
        LifeRef owner;
        bool owned = false;
        const void* object = nullptr;
        OperationKey operation{};
        std::uint64_t number = 0;
    };
    using List = std::vector<Handler>;

    static void Tell(const Handler& handler, Args... args)
    {
        Call& call = *handler.call;
        if (call.over || (handler.owned && !handler.owner.Alive()))
            return;
        call.over = call.once;
        call.function(args...);
    }

    template <class F>
    static std::shared_ptr<Call> Wrap(F function, bool once)
    {
        if constexpr (std::is_invocable_v<F, Args...>)
            return std::make_shared<Call>(Call{std::move(function), once});
        else
            return std::make_shared<Call>(Call{[f = std::move(function)](const Args&...) mutable { f(); }, once});
    }

    template <class Operation>
    static OperationKey Key(Operation operation)
    {
        static_assert(sizeof operation <= sizeof(OperationKey));
        OperationKey key{};
        std::memcpy(key.data(), &operation, sizeof operation);
        return key;
    }

    template <class C, class R, class... Parameters>
    static Handler Bound(C* object, R (C::*operation)(Parameters...))
    {
        Handler handler;
        if constexpr (sizeof...(Parameters) == sizeof...(Args))
            handler.call = Wrap([=](Args... args) { (object->*operation)(args...); }, false);
        else
            handler.call = Wrap([=] { (object->*operation)(); }, false);
        if constexpr (std::is_base_of_v<Living, C>)
        {
            handler.owner = object->Life();
            handler.owned = true;
        }
        handler.object = object;
        handler.operation = Key(operation);
        return handler;
    }

    /// A list to change: a copy if a raise is using the current one.
    List& Own()
    {
        if (!handlers)
            handlers = std::make_shared<List>();
        else if (handlers.use_count() > 1)
            handlers = std::make_shared<List>(*handlers);
        return *handlers;
    }

    Subscription Insert(Handler handler)
    {
        List& list = Own();
        if (list.size() == list.capacity()) // before it grows, drops handlers that are over or whose owners are gone
            std::erase_if(list, [](const Handler& h) { return h.call->over || (h.owned && !h.owner.Alive()); });
        handler.number = ++lastNumber;
        list.push_back(std::move(handler));
        return {lastNumber};
    }

    template <class Test>
    void Erase(Test test)
    {
        if (!handlers)
            return;
        List& list = Own();
        for (std::size_t i = list.size(); i-- > 0;)
            if (test(list[i]))
            {
                list.erase(list.begin() + i);
                break;
            }
        if (list.empty())
            handlers.reset();
    }

    std::shared_ptr<List> handlers;
    std::uint64_t lastNumber = 0;
};
}
