/*
 * Moves the raw bytes of records between their stores and the templates in the header, which
 * decode them. The game's own records come from resources; the player's are Base64 text in the
 * preferences or, in the older form, .txt files under the persistent data folder. Reading reports
 * failure as empty bytes, which LoadData treats as a missing record.
 */
#include "DataManagers.h"

#include "base/preferences/RemotePrefsAgent.h"
#include "engine/data/Digest.h"
#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/Log.h"
#include "engine/data/Path.h"
#include "engine/data/ResourceStore.h"

#include <optional>

using PluginAgents::RemotePrefsAgent;

namespace DataManagement
{
Bytes ResourcesDataManager::ReadDataFile(const std::string& path) const
{
    const std::shared_ptr<Bytes> bytes = engine::Resources().Load<Bytes>(path);
    return bytes ? *bytes : Bytes();
}

Bytes DocsDataManager::ReadDataPrefs(const std::string& path) const
{
    const std::string text = RemotePrefsAgent::GetString(path);
    // The caller sees just empty bytes and may later save over this path, so text that can't be
    // decoded is copied first.
    std::optional<Bytes> bytes = engine::FromBase64(text);
    if (!bytes)
        KeepUnreadable(path);
    return bytes ? std::move(*bytes) : Bytes();
}

void DocsDataManager::SaveData(const Bytes& bytes, const std::string& path) const
{
    // Returning here leaves an earlier record in place.
    if (bytes.empty())
        return;
    RemotePrefsAgent::SetString(path, engine::ToBase64(bytes));
    RemotePrefsAgent::Save();
}

void DocsDataManager::TellMissing(const std::string& path) { engine::Log().Info("====DATA LOADING: File not found at " + path); }

void DocsDataManager::KeepUnreadable(const std::string& path)
{
    // A later unreadable record at the same path replaces this copy.
    const std::string kept = path + ".unreadable";
    RemotePrefsAgent::SetString(kept, RemotePrefsAgent::GetString(path));
    RemotePrefsAgent::Save();
    engine::Log().Error("The record \"" + path + "\" can't be read; it is kept as \"" + kept + "\"");
}

std::string DocsDataManager::GetFullDirectory(const std::string& relative) const
{
    return engine::PathInside(engine::Files().persistentData, relative).value_or("");
}

Bytes DocsDataManager::ReadDataFile(const std::string& path) const
{
    return engine::ReadBytes(GetFullDirectory(path + ".txt")).value_or(Bytes());
}

void DocsDataManager::SaveDataFile(const Bytes& bytes, const std::string& path) const
{
    const std::string file = GetFullDirectory(path + ".txt");
    // This text is for the first condition below, an empty path; the other steps put their own
    // message in its place.
    std::string error = "the path leads out of the folder";
    if (file.empty() || !engine::CreateFolder(engine::ParentFolder(file), &error) || !engine::WriteFile(file, bytes, &error))
        engine::Log().Error("The record \"" + path + "\" can't be written: " + error);
}

void DocsDataManager::ClearOldDataFile(const std::string& path) const { engine::DeleteFile(GetFullDirectory(path + ".txt")); }
}
