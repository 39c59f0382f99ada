#pragma once

#include "ByteBuffer.h"
#include "Graph.h"

#include <array>
#include <unordered_map>

namespace DataManagement
{
/// The binary form: a table of names, a table of types, then the elements, which refer to both by number.
class BinaryOutput : public GraphOutput
{
public:
    /// The complete data, once the root has ended.
    std::vector<std::byte> Bytes() const;

    std::size_t Begin(Shape shape, std::string_view name, const engine::ValueType& type, bool typed) override;
    void SetId(std::size_t mark, int id) override;
    void End() override {}
    void Simple(std::string_view name, const engine::ValueType& type, bool typed, const void* value) override;
    void Simples(const engine::ValueType& type, const void* first, std::size_t count) override;
    void Null(std::string_view name) override { Header(int(Shape::Null), name, nullptr); }
    void Reference(std::string_view name, int id) override;
    void BeginMembers(std::size_t count) override { AddCount(count); }
    void EndMembers() override {}
    void BeginItems(std::size_t count, const std::vector<int>& lengths) override;
    void EndItems() override {}
    void BeginItem(const std::vector<int>& indices) override;
    void EndItem() override {}

private:
    /// An element that turned out to need an id.
    struct Named
    {
        std::size_t code; ///< position of its code
        std::size_t end;  ///< position after its header
        int id = 0;
    };

    /// A table of texts that elements refer to by number.
    class Table
    {
    public:
        /// Returns the number of a text. `thing` identifies it by address: the characters of a name, or a type. Null for a missing text.
        template <class Text>
        int Number(const void* thing, Text text);
        void Write(ByteBuffer& to) const;

    private:
        struct Recent
        {
            const void* thing = nullptr;
            int number = -1;
        };
        std::vector<std::string> texts;
        std::unordered_map<const void*, int> numbers;
        std::array<Recent, 64> recent; ///< cache: most names and types are soon used again
    };

    std::size_t Header(int code, std::string_view name, const engine::ValueType* type);
    void AddCount(std::size_t count);
    int TypeNumber(const engine::ValueType* type);

    ByteBuffer body;
    Table names;
    Table types;
    std::vector<Named> elements; ///< in the order of the body
};
}
