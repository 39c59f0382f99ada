#pragma once

#include "BackgroundFile.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

namespace engine
{
/// What the program remembers from one start to the next: whole numbers, floats and texts by key.
class PreferenceStore
{
public:
    /// Only kept in memory; for tests.
    PreferenceStore() = default;
    /// Stored in this file. If it is damaged or missing, the one saved before it is loaded. Throws if the file exists but can't be read, so
    /// that it isn't overwritten.
    explicit PreferenceStore(const std::string& file);
    ~PreferenceStore() { SaveAndWait(); }
    PreferenceStore(const PreferenceStore&) = delete;
    PreferenceStore& operator=(const PreferenceStore&) = delete;

    /// The getters return `otherwise` if there is no such entry or it has another type.
    int Int(std::string_view key, int otherwise = 0) const { return Get(key, otherwise); }
    float Float(std::string_view key, float otherwise = 0) const { return Get(key, otherwise); }
    std::string Text(std::string_view key, std::string otherwise = {}) const { return Get(key, std::move(otherwise)); }
    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }

    bool Has(std::string_view key) const { return entries.contains(key); }
    void Delete(std::string_view key);
    void DeleteAll();

    /// Saves on a background thread, in order. The destructor saves, too.
    void Save();
    /// Saves, and then writes another file, which must never be newer than the preferences.
    void SaveBefore(const std::string& path, std::vector<std::byte> content);
    /// For changes that must survive a crash right afterwards. False if they aren't on the disk.
    bool SaveAndWait();
    /// Waits for saves that are under way.
    void Wait();

    /// Groups changes that belong together: saving waits until the outermost Together ends, so that the disk has all of them or none.
    class Together
    {
    public:
        Together();
        ~Together();
        Together(const Together&) = delete;
        Together& operator=(const Together&) = delete;

    private:
        PreferenceStore& store;
    };

private:
    using Entry = std::variant<int, float, std::string>;
    using Entries = std::map<std::string, Entry, std::less<>>;

    template <class T>
    T Get(std::string_view key, T otherwise) const
    {
        const auto found = entries.find(key);
        const T* value = found == entries.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : otherwise;
    }
    void Set(std::string_view key, Entry value);
    bool Load(const std::string& from);
    void TellFailure();

    std::unique_ptr<BackgroundFile> file; ///< none in tests
    BackgroundFile::Files followers;      ///< to be written after the next save
    Entries entries;
    bool changed = false;
    int together = 0;        ///< number of Together objects alive
    bool savesLater = false; ///< Save was called meanwhile
};

PreferenceStore& Preferences();
}
