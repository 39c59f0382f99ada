#pragma once

#include "engine/data/Text.h"

#include <algorithm>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

namespace Velmora
{
/// Puts each item after those that it depends on, and otherwise keeps the given order. Throws if there is a cycle.
template <class T, class Dependencies>
std::vector<T> TopologicalSort(const std::vector<T>& source, Dependencies dependencies, std::string (*nameOf)(const T&))
{
    std::vector<T> sorted;
    std::set<T> visited;
    const auto visit = [&](const auto& self, const T& item) -> void {
        if (!visited.insert(item).second)
        {
            if (std::ranges::find(sorted, item) == sorted.end())
                throw std::logic_error(engine::Format("Cyclic dependency found on item '{0}'", {nameOf(item)}));
            return;
        }
        for (const T& dependency : dependencies(item))
            self(self, dependency);
        sorted.push_back(item);
    };
    for (const T& item : source)
        visit(visit, item);
    return sorted;
}
}
