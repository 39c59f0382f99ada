/*
 * Combines a linked list, which holds the pairs in insertion order, with a hash map from each key
 * to its place in that list. Lookups go through the hash map and iteration through the list. Both
 * must hold the same keys, so insertions go through try_emplace, and removals take the key out of
 * both.
 */
#pragma once

#include <initializer_list>
#include <list>
#include <stdexcept>
#include <unordered_map>
#include <utility>

namespace engine
{
/// A map that iterates in insertion order. References to its values stay valid until they are erased.
template <class K, class V>
class OrderedMap
{
public:
    using key_type = K;
    using mapped_type = V;
    using value_type = std::pair<const K, V>;
    using iterator = typename std::list<value_type>::iterator;
    using const_iterator = typename std::list<value_type>::const_iterator;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> values) { Append(values); }
    // Inserts the pairs anew, because copied `places` would still point into the other map's list.
    OrderedMap(const OrderedMap& o) { Append(o); }
    // Swapping lists keeps iterators to their elements valid, so `places` stays right as long as
    // both members are swapped together. The source is left empty.
    OrderedMap(OrderedMap&& o) noexcept { swap(o); }
    // Taking the argument by value serves both copying and moving, and makes self-assignment
    // harmless.
    OrderedMap& operator=(OrderedMap o) noexcept
    {
        swap(o);
        return *this;
    }
    void swap(OrderedMap& o) noexcept
    {
        values.swap(o.values);
        places.swap(o.places);
    }

    iterator begin() { return values.begin(); }
    iterator end() { return values.end(); }
    const_iterator begin() const { return values.begin(); }
    const_iterator end() const { return values.end(); }
    std::size_t size() const { return values.size(); }
    bool empty() const { return values.empty(); }

    bool contains(const K& key) const { return places.contains(key); }
    iterator find(const K& key)
    {
        const auto place = places.find(key);
        return place == places.end() ? end() : place->second;
    }
    // The cast is fine here because the other overload changes nothing; its result converts to a
    // const_iterator.
    const_iterator find(const K& key) const { return const_cast<OrderedMap*>(this)->find(key); }

    // A missing key is added at the end with a value-initialised V, so use find or at for a mere
    // look.
    V& operator[](const K& key) { return try_emplace(key).first->second; }
    V& at(const K& key)
    {
        const iterator found = find(key);
        return found == end() ? throw std::out_of_range("no such key") : found->second;
    }
    const V& at(const K& key) const { return const_cast<OrderedMap*>(this)->at(key); }

    /// Changes nothing when the key is there.
    template <class... Args>
    std::pair<iterator, bool> try_emplace(const K& key, Args&&... args)
    {
        if (const iterator found = find(key); found != end())
            return {found, false};
        // Builds key and value directly in the list node, so V needs to be neither copyable nor
        // movable. The arguments are untouched if the key was found above.
        values.emplace_back(std::piecewise_construct, std::forward_as_tuple(key), std::forward_as_tuple(std::forward<Args>(args)...));
        const iterator last = std::prev(values.end());
        places.emplace(key, last);
        return {last, true};
    }

    std::size_t erase(const K& key)
    {
        const iterator found = find(key);
        if (found == end())
            return 0;
        erase(found);
        return 1;
    }
    iterator erase(iterator at)
    {
        // The index entry has to go first, since the key is read from the list node that the next
        // line frees.
        places.erase(at->first);
        return values.erase(at);
    }
    void clear()
    {
        places.clear();
        values.clear();
    }

    // Order counts: the same pairs inserted in a different order are unequal.
    bool operator==(const OrderedMap& o) const { return values == o.values; }

private:
    template <class Values>
    void Append(const Values& from)
    {
        // For a repeated key the first pair wins, with both its value and its place.
        for (const value_type& value : from)
            try_emplace(value.first, value.second);
    }

    std::list<value_type> values;
    std::unordered_map<K, iterator> places;
};
}
