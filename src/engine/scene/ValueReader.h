#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Any;
class Json;
class Living;
struct FieldTable;
struct ValueType;

/// Fills described values from JSON: enumerations by name, resources by path, vectors and colours as lists of numbers (colours also as
/// "#RRGGBB"), layer masks as lists of names, records as objects. A value that doesn't fit is reported with its place and left unchanged.
class ValueReader
{
public:
    /// Finds the object at a path, and passes it and its components to `accept`. Returns whether one was accepted.
    using Resolver = std::function<bool(std::string_view path, const std::function<bool(Living*)>& accept)>;

    std::vector<std::string> errors;
    Resolver resolve;

    void Read(const ValueType& type, void* place, const Json& json, const std::string& where);
    /// Sets the fields that the JSON contains; the others stay as they are.
    void ReadFields(const FieldTable& fields, void* object, const Json& json, const std::string& where);
    void Fail(const std::string& where, const std::string& message) { errors.push_back(where + ": " + message); }

private:
    void Expected(const char* what, const Json& json, const std::string& where);
    void ReadNumbers(float* numbers, int count, const Json& json, const std::string& where);
    void ReadColor(float* numbers, const Json& json, const std::string& where);
    void ReadLayers(std::uint32_t& mask, const Json& names, const std::string& where);
    void ReadList(const ValueType& type, void* place, const Json& json, const std::string& where);
    void ReadMap(const ValueType& type, void* place, const Json& json, const std::string& where);
    void ReadAny(Any& place, const Json& json, const std::string& where);
    void ReadPointer(const ValueType& type, void* place, const Json& json, const std::string& where);
};
}
