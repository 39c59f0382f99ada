#pragma once

#include "Graph.h"
#include "engine/object/Any.h"

#include <memory>
#include <unordered_map>
#include <unordered_set>

namespace DataManagement
{
/// Creates the record that an input holds, using the descriptions of the types.
class GraphReader
{
public:
    explicit GraphReader(GraphInput& input) : input(input), costLimit(16'000'000 + 32 * input.Size()) {}

    /// Reads the root. Throws if it is neither of the wanted type nor derived from it.
    std::shared_ptr<void> ReadRoot(const engine::ValueType& wanted);

private:
    /// An object that others refer to.
    struct Known
    {
        const engine::ValueType* type;
        std::shared_ptr<void> object;
        std::size_t cost = 0; ///< of copying it
        bool open = true;     ///< still being read
    };

    /// False for null and missing values, which leave the place as it was. `fresh`: the place holds a new value.
    bool Read(const Element& element, const engine::ValueType& place, void* to, bool fresh);
    bool ReadSimple(const engine::ValueType& type, const engine::ValueType& place, void* to);
    bool ReadObject(const Element& element, const engine::ValueType& type, const engine::ValueType& place, void* to, bool fresh);
    void Put(const Known& known, const engine::ValueType& place, void* to);
    Known& Find(int id, const engine::ValueType& place);
    std::shared_ptr<void> Make(const engine::ValueType& type);

    void Fill(const Element& element, const engine::ValueType& type, void* object);
    void FillMembers(const engine::ValueType& type, void* object);
    void FillList(const engine::ValueType& type, void* list);
    void FillGrid(const engine::ValueType& type, void* grid, std::size_t count, const std::vector<int>& lengths);
    void FillMap(const engine::ValueType& type, void* map);
    void Spend(std::size_t amount);

    GraphInput& input;
    std::unordered_map<int, Known> known;
    std::unordered_set<engine::Any> keys; ///< shared by all dictionaries, since most have the same ones
    std::size_t cost = 0;                 ///< roughly the graph's size in bytes: a small file can refer to a big object many times
    std::size_t costLimit;
    int depth = 0;
};
}
