#pragma once

#include <array>
#include <cstddef>
#include <vector>

namespace engine
{
/// A std::vector that stored files contain as an array. (A plain std::vector is stored as a list, which can grow.)
template <class T>
struct Array : std::vector<T>
{
    static constexpr int rank = 1;
    using std::vector<T>::vector;
};

/// An array with several dimensions; the last index runs fastest.
template <class T, int Rank>
class Grid
{
public:
    using value_type = T;
    static constexpr int rank = Rank;

    /// The length of each dimension, then the lowest index of each. Call Resize() after a change.
    std::array<int, 2 * Rank> lengths{};

    Grid() = default;
    template <class... Lengths>
    explicit Grid(int first, Lengths... others) : lengths{first, others...}
    {
        static_assert(sizeof...(others) + 1 == Rank);
        Resize();
    }

    template <class... Indices>
    T& operator()(Indices... indices)
    {
        return items[Place({indices...})];
    }
    template <class... Indices>
    const T& operator()(Indices... indices) const
    {
        return items[Place({indices...})];
    }

    std::size_t size() const { return items.size(); }
    T& operator[](std::size_t i) { return items[i]; }
    const T& operator[](std::size_t i) const { return items[i]; }
    T& emplace_back() { return items.emplace_back(); }
    void clear() { items.clear(); }
    void Resize()
    {
        std::size_t count = 1;
        for (int i = 0; i < Rank; ++i)
            count *= lengths[i];
        items.resize(count);
    }

private:
    std::size_t Place(const std::array<int, Rank>& indices) const
    {
        std::size_t place = 0;
        for (int i = 0; i < Rank; ++i)
            place = place * lengths[i] + (indices[i] - lengths[Rank + i]);
        return place;
    }

    std::vector<T> items;
};
}
