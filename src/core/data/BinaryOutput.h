#pragma once

#include "Graph.h"

#include <unordered_map>

namespace DataManagement
{
/// The binary form: a table of names, a table of types, then the elements, which refer to both by number.
class BinaryOutput : public GraphOutput
{
public:
    /// All of it, once the root has ended.
    std::vector<std::byte> Bytes() const;

    std::size_t Begin(Shape shape, std::string_view name, const engine::ValueType& type, bool typed) override;
    void SetId(std::size_t mark, int id) override;
    void End() override {}
    void Simple(std::string_view name, const engine::ValueType& type, bool typed, const void* value) override;
    void Null(std::string_view name) override { Header(int(Shape::Null), name, nullptr); }
    void Reference(std::string_view name, int id) override;
    void BeginMembers(std::size_t count) override;
    void EndMembers() override {}
    void BeginItems(std::size_t count, const std::vector<int>& lengths) override;
    void EndItems() override {}
    void BeginItem(const std::vector<int>& indices) override;
    void EndItem() override {}

private:
    /// An element that turned out to need an id.
    struct Named
    {
        std::size_t code; ///< where its code stands
        std::size_t end;  ///< where its header ends
        int id = 0;
    };

    std::size_t Header(int code, std::string_view name, const engine::ValueType* type);
    int TypeNumber(const engine::ValueType* type);

    std::vector<std::byte> body;
    std::vector<std::string_view> names;
    std::unordered_map<std::string_view, int> nameNumbers;
    std::vector<std::string> types;
    std::unordered_map<const engine::ValueType*, int> typeNumbers;
    std::vector<Named> elements; ///< in the order of the body
};
}
