#pragma once

#include "Graph.h"

#include <span>
#include <unordered_map>

namespace DataManagement
{
/// Files omit the type of a simple value if it is its member's declared type. If the record no longer has that member, the length of the
/// value is unknown: then lengths are tried until the rest of the file can be read.
class LengthGuesses
{
public:
    explicit LengthGuesses(std::size_t fileSize) : effortLimit(1'000'000 + 30 * fileSize) {}

    /// Current guess of how the values of this member are stored. See BinaryInput::SkipSimple.
    int Of(const std::string& member);
    /// Chooses the next guess after a failure. False if all were tried, or it has taken too long.
    bool Next(std::size_t bytesRead);

private:
    struct Guess
    {
        std::string member;
        int way = 0;
    };
    std::vector<Guess> guesses; ///< in the order of the file
    std::size_t effort = 0;
    std::size_t effortLimit; ///< bytes that may be read in failed attempts
};

/// Reads what BinaryOutput writes.
class BinaryInput : public GraphInput
{
public:
    BinaryInput(std::span<const std::byte> bytes, LengthGuesses& guesses);

    std::size_t Position() const { return at; }
    std::size_t Size() const override { return bytes.size(); }
    /// Throws if any bytes follow the graph.
    void CheckEnd() const;

    Element Next() override;
    void End() override {}
    void Skip(const Element& element, const engine::ValueType& owner) override;
    bool Simple(const engine::ValueType& type, void* to) override;
    std::size_t BeginMembers() override { return Count(3); }
    void EndMembers() override {}
    std::size_t BeginItems(Shape shape, std::vector<int>& lengths) override;
    void EndItems() override {}
    void BeginItem(Shape shape, std::vector<int>& indices) override;
    void EndItem() override {}
    bool Revisit(int id) override;
    void Return() override;

private:
    void Skip(const Element& element, const engine::ValueType* expected, const std::string& member);
    void SkipSimple(const engine::ValueType* type, const std::string& member);
    const std::byte* Take(std::size_t count);
    template <class T>
    T Take();
    bool TakeFlag();
    int Number();
    /// Reads the number of items that take at least `size` bytes each. Throws if they can't fit.
    std::size_t Count(std::size_t size);
    std::string_view Text();

    std::span<const std::byte> bytes;
    std::size_t at = 0;
    std::size_t begin = 0; ///< of the last element
    std::vector<std::string_view> names;
    std::vector<const engine::ValueType*> types;
    std::unordered_map<int, std::size_t> skipped; ///< positions of skipped elements that have an id
    std::vector<std::size_t> returns;
    LengthGuesses& guesses;
    int depth = 0;
};
}
