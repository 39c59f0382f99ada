#pragma once

#include "engine/data/StackTrace.h"
#include "engine/data/Xml.h"

#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

/// Small operations on lists, texts and XML nodes.
namespace NorvelExtension
{
struct ArrayExtensions
{
    /// "[1,2,3]"
    static std::string ToDetailedString(std::span<const int> array);
    static std::string ToDetailedString(std::span<const std::string> array);
};

struct StringExtensions
{
    static std::vector<std::string> SplitWithoutEmpty(std::string_view text, char separator);
    /// Empty parts are kept.
    static std::vector<std::string> Split(std::string_view text, std::string_view separator);
    /// The last part holds the rest of the text. Throws std::invalid_argument if `count` is negative.
    static std::vector<std::string> Split(std::string_view text, char separator, int count);
};

struct XmlExtensions
{
    static bool HasAttribute(const engine::XmlNode& node, std::string_view atr) { return node.Attribute(atr); }
    static std::vector<const engine::XmlNode*> GetChildsWithName(const engine::XmlNode& node, std::string_view child);
};

/// Use a list as a queue.
struct ListExtensions
{
    template <class T>
    static void Enqueue(std::vector<T>& list, T item)
    {
        list.push_back(std::move(item));
    }
    template <class T>
    static T& Peek(std::vector<T>& list)
    {
        if (list.empty())
            ThrowEmpty(typeid(T));
        return list.front();
    }
    template <class T>
    static T Dequeue(std::vector<T>& list)
    {
        T first = std::move(Peek(list));
        list.erase(list.begin());
        return first;
    }

private:
    [[noreturn]] static void ThrowEmpty(const std::type_info& item);
};
}
