#pragma once

#include "engine/object/TypeName.h"
#include "publisher/startup/ApplicationInitialization.h"

namespace Trevalo
{
/// When an element checks its condition, besides the events that it listens to.
enum class Asks
{
    AtStart,        ///< once
    WhenReady,      ///< when the application is initialised, and whenever the element is enabled after that
    Always,         ///< the same, but also when the element is enabled before that
    AtEveryRefresh, ///< each time the application is initialised, and whenever the element is enabled
    Never,          ///< only at its events
};

/// Base of components that show their object only under a condition. The object has to be active in its scene, or the condition is never
/// checked.
class Condition : public engine::Component
{
protected:
    virtual bool Holds() const = 0;
    /// Flag set in the scene: show the object while the condition holds, or while it doesn't.
    virtual bool ShownWhile() const = 0;
    virtual Asks When() const { return Asks::WhenReady; }
    virtual void Listen() {}

    virtual void SetState() { Show(Holds()); }
    void Show(bool holds) { Object().SetActive(holds == ShownWhile()); }

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
};

/// A condition defined in one line: its name, the name and default of its flag, the check, when it is made, and further events.
template <engine::FixedText name, engine::FixedText flag, bool byDefault, auto holds, Asks when = Asks::WhenReady, auto listen = nullptr>
class PlainCondition : public Condition
{
public:
    static constexpr auto typeName = name;
    bool shownWhile = byDefault;

    static void Describe(engine::Fields<PlainCondition>& fields) { fields.Add(flag, &PlainCondition::shownWhile); }

protected:
    bool Holds() const override { return decltype(holds)()(); } // see Listen
    bool ShownWhile() const override { return shownWhile; }
    Asks When() const override { return when; }
    void Listen() override
    {
        // Calling `listen` itself would refer to an object whose name can be that of another file's lambda: debug builds don't link then.
        if constexpr (requires { listen([](auto&) {}); })
            decltype(listen)()([this](auto& event) { On(event, [this] { SetState(); }); });
    }
};
}
