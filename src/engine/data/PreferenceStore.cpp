#include "PreferenceStore.h"

#include "File.h"
#include "Json.h"
#include "Log.h"

#include <filesystem>

namespace engine
{
namespace
{
std::string Previous(const std::string& file) { return file + ".previous"; }
}

PreferenceStore::PreferenceStore(std::string path) : file(std::move(path))
{
    if (!FileExists(file) || Load(file))
        return;
    const std::string aside = file + ".damaged";
    std::error_code ignored;
    std::filesystem::rename(file, aside, ignored);
    const bool restored = Load(Previous(file));
    changed = restored;
    Log().Error("The preferences were damaged and are now in \"" + aside + "\". " +
                (restored ? "Those saved before them count." : "They start anew."));
}

void PreferenceStore::Set(std::string_view key, Entry value)
{
    const auto found = entries.find(key);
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
    if (!changed || file.empty())
        return;
    Json::Members members;
    for (const auto& [key, entry] : entries)
        members.push_back({key, std::visit([](const auto& value) { return Json(value); }, entry)});

    std::error_code ignored;
    std::filesystem::remove(Previous(file), ignored);
    std::filesystem::create_hard_link(file, Previous(file), ignored); // the file itself is there at every moment
    std::string error;
    changed = !WriteFile(file, Json(std::move(members)).Write(), &error);
    if (changed)
        Log().Error("The preferences could not be saved: " + error);
}

bool PreferenceStore::Load(const std::string& from)
{
    const std::optional<std::string> text = ReadText(from);
    const Json json = Json::Parse(text.value_or(""));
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
