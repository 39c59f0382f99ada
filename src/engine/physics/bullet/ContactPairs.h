#pragma once

#include "Pairs.h"
#include "Tell.h"
#include "engine/physics/Contact.h"

class btPersistentManifold;

namespace engine
{
class Solver;

/// Tracks which solid colliders touch, and calls the contact callbacks.
class ContactPairs
{
public:
    void Step(Solver& solver);

private:
    struct Touch : Pair
    {
        using Pair::Pair;
        const btPersistentManifold* manifold = nullptr; ///< only valid in the step that collected it
        bool swapped = false;                           ///< the manifold's first object is the pair's second
    };
    struct News
    {
        Pair pair;
        Change change;
        Contact contact; ///< as the pair's first collider sees it
    };

    void Collect(const btPersistentManifold& manifold);
    static void Fill(Contact& contact, const Touch& touch);

    std::vector<Touch> last;
    std::vector<Touch> now;
    std::vector<Touch> resting; ///< of bodies at rest: these contacts last, without being checked
    std::vector<News> news;
    Hearers hearers;
};
}
