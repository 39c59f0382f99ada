#pragma once

#include "Graph.h"
#include "engine/data/Xml.h"

#include <unordered_map>

namespace DataManagement
{
/// Reads what XmlOutput writes, or what people have written in the same form.
class XmlInput : public GraphInput
{
public:
    explicit XmlInput(std::string_view text);

    std::size_t Size() const override { return size; }
    Element Next() override;
    void End() override { open.pop_back(); }
    void Skip(const Element&, const engine::ValueType&) override { End(); }
    bool Simple(const engine::ValueType& type, void* to) override;
    std::size_t BeginMembers() override { return Enter("Properties"); }
    void EndMembers() override { End(); }
    std::size_t BeginItems(Shape shape, std::vector<int>& lengths) override;
    void EndItems() override { End(); }
    void BeginItem(Shape shape, std::vector<int>& indices) override;
    void EndItem() override { End(); }
    bool Revisit(int id) override;
    void Return() override { End(); }

private:
    struct Place
    {
        const engine::XmlNode* node; ///< null for an omitted part
        std::size_t next = 0;        ///< index of the next child
    };

    const engine::XmlNode& NextNode();
    /// Enters the part of that name, and returns its number of elements.
    std::size_t Enter(std::string_view part);
    void NoteIds(const engine::XmlNode& node);

    engine::XmlNode document;
    std::size_t size;
    std::vector<Place> open;
    std::unordered_map<int, Place> byId;
};
}
