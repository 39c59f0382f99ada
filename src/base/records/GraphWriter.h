#pragma once

#include "engine/object/Any.h"

#include <deque>
#include <string_view>
#include <unordered_map>

namespace DataManagement
{
class GraphOutput;

/// Writes a record and all that it holds, using the descriptions of the types. Shared objects are written once.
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
        std::shared_ptr<void> owner; ///< keeps the address from being reused meanwhile
        int id = 0;
        std::size_t mark = 0;
        bool open = true; ///< still being written
    };

    void Write(std::string_view name, const engine::ValueType& place, const void* value);
    void WriteObject(std::string_view name, const engine::Thing& thing, bool typed, Note* note);
    void WriteContents(const engine::Thing& thing);
    void WriteItems(const engine::ValueType& type, void* list, std::size_t count);
    /// Finds or adds the note for an object. Null if nothing else can refer to it; a new note has no id yet.
    Note* Find(const engine::Thing& thing, const engine::ValueType& place, const void* value);

    GraphOutput& output;
    std::unordered_multimap<std::size_t, Note> notes; ///< by address, or by value for types that are compared by value
    std::deque<engine::Value> copies;
    int lastId = 0;
    int depth = 0;
};
}
