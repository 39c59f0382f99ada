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
    /// Remembers nothing after its end; for tests.
    PreferenceStore() = default;
    /// Kept in this file. Where it is damaged or gone, the one saved before it counts; what can't be read at all is an
    /// exception, so that nothing replaces it.
    explicit PreferenceStore(const std::string& file);
    ~PreferenceStore() { SaveAndWait(); }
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

    /// Writes beside the main thread, in order. Also happens at the end of the store.
    void Save();
    /// The same, and then a file that must never know more than the preferences.
    void SaveBefore(const std::string& path, std::vector<std::byte> content);
    /// For what must outlive a crash in the next moment. False when it is not on the disk.
    bool SaveAndWait();
    /// For what was saved already.
    void Wait();

    /// Changes that belong together: saving waits until the outermost one ends, so that the disk has all of them or none.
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
    int together = 0;        ///< how many of them live
    bool savesLater = false; ///< was asked for meanwhile
};

PreferenceStore& Preferences();
}
