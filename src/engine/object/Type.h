#pragma once

#include "Fields.h"
#include "State.h"

#include <climits>
#include <string>
#include <vector>

namespace engine
{
class Component;

/// Callbacks that the engine calls on components whose class overrides them.
enum class Callback
{
    Start,
    PhysicsStep,
    Update,
    LateUpdate,
    Gui,
    Animate,
    TriggerEnter,
    TriggerStay,
    TriggerExit,
    ContactBegin,
    ContactStay,
    ContactEnd,
    Visible,
    Pause,
    Quit,
    Count
};

/// A component class.
struct Type
{
    std::string fullName; ///< "Trevalo.BrakeLights"
    std::string name;     ///< "BrakeLights"
    int index = 0;        ///< counts from 0
    int order = 0;        ///< within a phase lower ones come first
    unsigned callbacks = 0;
    Component* (*make)() = nullptr; ///< null for an abstract class
    const FieldTable& (*fields)() = nullptr;
    const StateTable& (*state)() = nullptr;

    bool Has(Callback callback) const { return callbacks >> int(callback) & 1; }

    /// By short or full name; null when there is none.
    static const Type* Find(std::string_view name);
    static const std::vector<const Type*>& All();
};

template <class T>
const Type& TypeOf();

/// Makes component classes known by name, above all to scene files. Goes into their .cpp: `const engine::Registered<Car> registered;`
template <class... T>
struct Registered
{
    Registered() { (TypeOf<T>(), ...); }
};

namespace detail
{
const Type& Register(Type type);

/// Derives from the component's class to access its protected callbacks.
template <class T>
struct Overrides : T
{
    template <class C, class R, class... A>
    static constexpr unsigned Bit(R (C::*)(A...), Callback callback)
    {
        return std::is_same_v<C, Component> ? 0 : 1u << int(callback);
    }
    static constexpr unsigned Mask()
    {
        return Bit(&Overrides::OnStart, Callback::Start) | Bit(&Overrides::OnPhysicsStep, Callback::PhysicsStep) |
               Bit(&Overrides::OnUpdate, Callback::Update) | Bit(&Overrides::OnLateUpdate, Callback::LateUpdate) |
               Bit(&Overrides::OnGui, Callback::Gui) | Bit(&Overrides::OnAnimate, Callback::Animate) |
               Bit(&Overrides::OnTriggerEnter, Callback::TriggerEnter) | Bit(&Overrides::OnTriggerStay, Callback::TriggerStay) |
               Bit(&Overrides::OnTriggerExit, Callback::TriggerExit) | Bit(&Overrides::OnContactBegin, Callback::ContactBegin) |
               Bit(&Overrides::OnContactStay, Callback::ContactStay) | Bit(&Overrides::OnContactEnd, Callback::ContactEnd) |
               Bit(&Overrides::OnVisible, Callback::Visible) | Bit(&Overrides::OnPause, Callback::Pause) |
               Bit(&Overrides::OnQuit, Callback::Quit);
    }
};

/// Caches for each component class whether it is a T, and at which offset.
class CastTable
{
public:
    void* Find(Component* component, void* (*cast)(Component*));

private:
    static constexpr std::ptrdiff_t unknown = PTRDIFF_MIN;
    static constexpr std::ptrdiff_t none = PTRDIFF_MIN + 1;
    std::vector<std::ptrdiff_t> offsets;
};
}

template <class T>
const Type& TypeOf()
{
    static const Type& type = []() -> const Type& {
        Type made;
        if constexpr (requires { T::typeName; })
            made.fullName = std::string_view(T::typeName); // a template instance, whose compiler name is of no use in files
        else
            made.fullName = DottedName(CompilerTypeName<T>());
        made.callbacks = detail::Overrides<T>::Mask();
        if constexpr (requires { T::updateOrder; })
            made.order = T::updateOrder;
        if constexpr (std::is_default_constructible_v<T>)
            made.make = []() -> Component* { return new T; };
        made.fields = &FieldsOf<T>;
        made.state = &StateOf<T>;
        return detail::Register(std::move(made));
    }();
    return type;
}

/// The component as a T, which may be a class, an abstract base or an interface; null when it is none.
template <class T>
T* Cast(Component* component)
{
    if constexpr (std::is_same_v<T, Component>)
        return component;
    else
    {
        static detail::CastTable table;
        return static_cast<T*>(table.Find(component, [](Component* c) -> void* { return dynamic_cast<T*>(c); }));
    }
}
}
