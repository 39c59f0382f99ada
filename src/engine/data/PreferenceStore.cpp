/*
 * Keeps preferences in memory and saves them as one JSON object through a BackgroundFile. Set and
 * Delete only alter `entries` and note that in `changed`; Save hands over a copy if there is
 * something new. A failed save shows up at the next Save or SaveAndWait, where TellFailure sets
 * `changed` again. While a Together exists, saves are put off until the last one ends. Without a
 * `file`, the entries stay in memory only.
 */
#include "PreferenceStore.h"

#include "File.h"
#include "Json.h"
#include "Log.h"

#include <filesystem>
#include <stdexcept>
#include <utility>

namespace engine
{
namespace
{
template <class Entries>
std::string ToText(const Entries& entries)
{
    Json::Members members;
    for (const auto& [key, entry] : entries)
        members.push_back({key, std::visit([](const auto& value) { return Json(value); }, entry)});
    return Json(std::move(members)).Write();
}
}

PreferenceStore::PreferenceStore(const std::string& path)
{
    const std::string previous = path + ".previous";
    file = std::make_unique<BackgroundFile>(path, previous);
    if (Load(path))
        return;
    // Has to be asked before the rename takes the file away. At a first start there is no file, so
    // the rename fails without consequence and nothing is logged.
    const bool isDamaged = FileExists(path);
    const std::string aside = path + ".damaged";
    std::error_code ignored;
    std::filesystem::rename(path, aside, ignored);
    // Restored entries count as changed, because nothing is left at `path` and the next Save has
    // to write them.
    const bool restored = changed = Load(previous);
    if (isDamaged)
        Log().Error("The preferences were damaged and are now in \"" + aside + "\". " +
                    (restored ? "Those saved before them count." : "They start anew."));
}

void PreferenceStore::Set(std::string_view key, Entry value)
{
    const auto found = entries.find(key);
    // The type counts as well: replacing the integer 1 by the float 1 is a change.
    if (found != entries.end() && found->second == value)
        return;
    changed = true;
    if (found != entries.end())
        found->second = std::move(value);
    else
        entries.emplace(key, std::move(value));
}

void PreferenceStore::Delete(std::string_view key)
{
    if (const auto found = entries.find(key); found != entries.end())
    {
        entries.erase(found);
        changed = true;
    }
}

void PreferenceStore::DeleteAll()
{
    changed = changed || !entries.empty();
    entries.clear();
}

void PreferenceStore::Save()
{
    if (!file)
        return;
    // Remembers the request, which the destructor of the last Together then carries out.
    savesLater = together > 0;
    if (savesLater)
        return;
    // Must come before the test of `changed`, which it sets again after a failed save.
    TellFailure();
    // The captured copy lets `entries` change while the text is being made. `changed` is cleared
    // before the outcome is known, and the waiting followers are handed over just once.
    if (std::exchange(changed, false))
        file->Write([entries = entries] { return ToText(entries); }, std::exchange(followers, {}));
}

void PreferenceStore::SaveBefore(const std::string& path, std::vector<std::byte> content)
{
    if (!file)
        return void(WriteFile(path, content));
    // A second content for the same path replaces one that is still waiting.
    followers[path] = std::move(content);
    changed = true; // forces a save, since the last one may still fail
    Save();
}

bool PreferenceStore::SaveAndWait()
{
    if (!file)
        return true;
    Save();
    file->Wait();
    // After the wait the outcome is known, so a failure makes `changed` true and the result false.
    // The result is also false if a Together puts off a save of changes.
    TellFailure();
    return !changed;
}

void PreferenceStore::Wait()
{
    if (file)
        file->Wait();
}

/// Logs a failed save, and makes the next one try again.
void PreferenceStore::TellFailure()
{
    const std::string error = file->TakeError();
    if (error.empty())
        return;
    changed = true;
    Log().Error("The preferences could not be saved: " + error);
}

PreferenceStore::Together::Together() : store(Preferences()) { ++store.together; }

PreferenceStore::Together::~Together()
{
    // With nested ones only the last to end saves, and only if Save was called in the meantime.
    if (--store.together == 0 && store.savesLater)
        store.Save();
}

bool PreferenceStore::Load(const std::string& from)
{
    const std::optional<std::string> text = ReadText(from);
    // A file that exists but can't be read isn't taken for damaged: throwing here keeps the
    // constructor from moving it aside and starting anew.
    if (!text && FileExists(from))
        throw std::runtime_error("the preferences in \"" + from + "\" can't be read");
    const Json json = Json::Parse(text.value_or(""));
    // Values of other kinds, such as true or null, are skipped. Loaded entries replace those with
    // the same key.
    for (const auto& [key, value] : json.AllMembers())
        if (value.IsInteger())
            entries[key] = value.Int();
        else if (value.IsDouble())
            entries[key] = value.Float();
        else if (value.IsText())
            entries[key] = value.Text();
    return json.IsObject();
}
}
