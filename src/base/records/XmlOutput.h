#pragma once

#include "Graph.h"
#include "engine/data/Xml.h"

#include <unordered_map>

namespace DataManagement
{
/// The XML form, which people can read and write too: one XML element for each element, named by its shape.
class XmlOutput : public GraphOutput
{
public:
    /// The complete text, once the root has ended.
    std::string Text();

    std::size_t Begin(Shape shape, std::string_view name, const engine::ValueType& type, bool typed) override;
    void SetId(std::size_t mark, int id) override { ids[std::to_string(mark)] = std::to_string(id); }
    void End() override { open.pop_back(); }
    void Simple(std::string_view name, const engine::ValueType& type, bool typed, const void* value) override;
    void Null(std::string_view name) override;
    void Reference(std::string_view name, int id) override;
    void BeginMembers(std::size_t) override { Open("Properties"); }
    void EndMembers() override;
    void BeginItems(std::size_t count, const std::vector<int>& lengths) override;
    void EndItems() override { End(); }
    void BeginItem(const std::vector<int>& indices) override;
    void EndItem() override { End(); }

private:
    engine::XmlNode& Add(std::string_view element, std::string_view name = {});
    engine::XmlNode& Open(std::string_view element, std::string_view name = {});
    void SettleIds(engine::XmlNode& node);

    engine::XmlNode document;
    std::vector<engine::XmlNode*> open{&document};
    /// Final ids by mark. Until everything is written, "id" attributes hold marks.
    std::unordered_map<std::string, std::string> ids;
    std::size_t lastMark = 0;
};
}
