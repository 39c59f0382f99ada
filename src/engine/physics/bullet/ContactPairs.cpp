/*
 * Turns Bullet's contact manifolds into begin, stay and end callbacks. Step collects the touching
 * pairs into `now`, sorts them by key, compares them with `last` and writes the resulting calls
 * into `news`; the callbacks run after that, when the lists are already up to date. Pairs that
 * vanish while one of their bodies is at rest move to `resting` instead of ending, and return to
 * `last` once neither rests.
 */
#include "ContactPairs.h"

#include "Body.h"
#include "Resting.h"
#include "Solver.h"
#include "ToBullet.h"
#include "engine/physics/RigidBody.h"

#include <BulletDynamics/Dynamics/btDiscreteDynamicsWorld.h>

namespace engine
{
namespace
{
constexpr Callback callbacks[] = {Callback::ContactBegin, Callback::ContactStay, Callback::ContactEnd};
constexpr decltype(PhysicsCalls::contactBegin) calls[] = {PhysicsCalls::contactBegin, PhysicsCalls::contactStay, PhysicsCalls::contactEnd};

Vector3 SpeedOf(const Fixture& fixture) { return fixture.body ? fixture.body->oldVelocity : Vector3(); }

void SetOther(Contact& contact, const Fixture& other)
{
    contact.collider = &other.collider;
    contact.body = other.body ? &other.body->owner : nullptr;
    contact.object = other.body ? &other.body->owner.Object() : &other.collider.Object();
}

// A collider that is gone or has no body doesn't count as at rest, so it can't keep a pair in
// `resting` by itself.
bool AtRest(const Fixture* fixture) { return fixture && fixture->body && fixture->body->rests; }

/// The same contact, as the pair's second collider sees it.
Contact Turned(Contact contact, const Fixture& first)
{
    // Velocity and normals are relative to the hearer, so both flip; the positions are in world
    // space and stay.
    contact.relativeVelocity = -contact.relativeVelocity;
    for (ContactPoint& point : contact.points)
    {
        point.normal = -point.normal;
        std::swap(point.own, point.other);
    }
    SetOther(contact, first);
    return contact;
}
}

void ContactPairs::Collect(const btPersistentManifold& manifold)
{
    if (manifold.getNumContacts() == 0)
        return;
    const btManifoldPoint& point = manifold.getContactPoint(0);
    Fixture* first = FirstOf(manifold, point);
    Fixture* second = SecondOf(manifold, point);
    if (!first || !second)
        return;
    Touch touch(*first, *second);
    touch.manifold = &manifold;
    // With numbers 7 and 3, the manifold's second object is the pair's first, so Fill has to flip
    // the normals.
    touch.swapped = second->number < first->number;
    // Bullet keeps contacts while the gap is below 2 cm. A new one only counts once the colliders really touch.
    bool touches = false;
    for (int i = 0; i < manifold.getNumContacts(); ++i)
        touches |= manifold.getContactPoint(i).getDistance() <= 0 || manifold.getContactPoint(i).getAppliedImpulse() > 0;
    const auto before = [](const Touch& t, std::uint64_t key) { return t.key < key; };
    if (!touches)
    {
        // A known pair goes on touching as long as Bullet keeps a point, or it would flicker
        // between begin and end at a tiny gap. The search needs `last` sorted by key.
        const auto old = std::lower_bound(last.begin(), last.end(), touch.key, before);
        touches = old != last.end() && old->key == touch.key;
    }
    if (touches)
        now.push_back(touch);
}

void ContactPairs::Fill(Contact& contact, const Touch& touch)
{
    const Fixture &first = *touch.First(), &second = *touch.Second();
    contact.relativeVelocity = SpeedOf(second) - SpeedOf(first);
    contact.pointCount = std::min(touch.manifold->getNumContacts(), Contact::mostPoints);
    for (int i = 0; i < contact.pointCount; ++i)
    {
        const btManifoldPoint& point = touch.manifold->getContactPoint(i);
        // Bullet's normal points from its second object to its first. Flipped for a swapped pair,
        // it points towards the pair's first collider in both cases.
        const Vector3 normal = FromBullet(point.m_normalWorldOnB);
        contact.points[i] = {FromBullet(point.getPositionWorldOnB()), touch.swapped ? -normal : normal, &first.collider, &second.collider};
    }
    SetOther(contact, second);
}

void ContactPairs::Step(Solver& solver)
{
    btDispatcher& dispatcher = *solver.World().getDispatcher();
    if (!solver.resting->ended.empty())
    {
        // Back in `last`, a woken pair is reported as staying or ending, not as beginning a second
        // time.
        const auto rests = [](const Touch& touch) { return AtRest(touch.First()) || AtRest(touch.Second()); };
        const auto back = std::partition(resting.begin(), resting.end(), rests);
        last.insert(last.end(), back, resting.end());
        resting.erase(back, resting.end());
        std::sort(last.begin(), last.end(), [](const Touch& a, const Touch& b) { return a.key < b.key; });
    }
    now.clear();
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i)
        Collect(*dispatcher.getManifoldByIndexInternal(i));
    std::sort(now.begin(), now.end(), [](const Touch& a, const Touch& b) { return a.key < b.key; });
    // Several manifolds can belong to one pair, but it may be reported just once per step. Equal
    // keys are neighbours after the sort.
    now.erase(std::unique(now.begin(), now.end(), [](const Touch& a, const Touch& b) { return a.key == b.key; }), now.end());

    news.clear();
    ForEachChange(last, now, [&](const Touch& touch, Change change) {
        const Fixture *first = touch.First(), *second = touch.Second();
        // The pair is merely missing from `now`, which doesn't mean that a resting body has lost
        // its contact.
        if (change == Change::End && (AtRest(first) || AtRest(second)))
        {
            resting.push_back(touch);
            return;
        }
        const Callback callback = callbacks[int(change)];
        if (!first || !second || !(Hearers::Any(*first, callback) || Hearers::Any(*second, callback)))
            return;
        News& item = news.emplace_back(touch, change);
        // An ended touch has its manifold pointer from an earlier step, so nothing may be read
        // through it.
        if (change == Change::End)
            SetOther(item.contact, *second);
        else
            Fill(item.contact, touch);
    });
    last.swap(now);

    // Both colliders of a pair hear of it, the first one first.
    for (const News& item : news)
        for (const bool firstHears : {true, false})
        {
            // Looked up again each time: the previous callback may have destroyed either.
            const Fixture *first = item.pair.First(), *second = item.pair.Second();
            if (!first || !second)
                break;
            const Contact contact = firstHears ? item.contact : Turned(item.contact, *first);
            hearers.Tell(firstHears ? *first : *second, callbacks[int(item.change)], calls[int(item.change)], contact);
        }
}
}
