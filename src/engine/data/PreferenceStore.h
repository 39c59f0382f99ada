#pragma once

#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace engine
{
/// What the program remembers from one start to the next: whole numbers, floats and texts by key.
class PreferenceStore
{
public:
    /// Remembers nothing after its end; for tests.
    PreferenceStore() = default;
    /// Kept in this file. A damaged one is put aside, and the one saved before it counts.
    explicit PreferenceStore(std::string file);
    ~PreferenceStore() { Save(); }
    PreferenceStore(const PreferenceStore&) = delete;
    PreferenceStore& operator=(const PreferenceStore&) = delete;

    /// The other value when there is no such entry, or one of another kind.
    int Int(std::string_view key, int otherwise = 0) const { return Get(key, otherwise); }
    float Float(std::string_view key, float otherwise = 0) const { return Get(key, otherwise); }
    std::string Text(std::string_view key, std::string otherwise = {}) const { return Get(key, std::move(otherwise)); }
    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }

    bool Has(std::string_view key) const { return entries.contains(key); }
    void Delete(std::string_view key);
    void DeleteAll();

    /// What is saved outlives a crash. Also happens at the end of the store.
    void Save();

private:
    using Entry = std::variant<int, float, std::string>;

    template <class T>
    T Get(std::string_view key, T otherwise) const
    {
        const auto found = entries.find(key);
        const T* value = found == entries.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : otherwise;
    }
    void Set(std::string_view key, Entry value);
    bool Load(const std::string& from);

    std::string file;
    std::map<std::string, Entry, std::less<>> entries;
    bool changed = false;
};

PreferenceStore& Preferences();
}
