#pragma once

#include "engine/object/Any.h"

#include <deque>
#include <string_view>
#include <unordered_map>

namespace DataManagement
{
class GraphOutput;

/// Walks a record and all that it holds, by the descriptions of the types. What is held twice is written once.
class GraphWriter
{
public:
    explicit GraphWriter(GraphOutput& output) : output(output) {}

    void WriteRoot(const engine::ValueType& type, const void* root);

private:
    struct Note
    {
        const engine::ValueType* type;
        const void* data;
        std::shared_ptr<void> owner; ///< so that nothing else takes its place in memory meanwhile
        int id = 0;
        std::size_t mark = 0;
        bool open = true; ///< still being written
    };

    void Write(std::string_view name, const engine::ValueType& place, const void* value);
    void WriteObject(std::string_view name, const engine::Thing& thing, bool typed, Note* note);
    void WriteContents(const engine::Thing& thing);
    void WriteItems(const engine::ValueType& type, void* list, std::size_t count);
    /// Null for what nothing else can hold. Without an id when it is new.
    Note* Find(const engine::Thing& thing, const engine::ValueType& place, const void* value);

    GraphOutput& output;
    std::unordered_multimap<std::size_t, Note> notes; ///< by address, or by value for what counts by its value
    std::deque<engine::Value> copies;
    int lastId = 0;
    int depth = 0;
};
}
