#pragma once

#include "Serializer.h"

#include <memory>
#include <string>

namespace DataManagement
{
/// Records that come with the game, by resource path.
class ResourcesDataManager
{
public:
    virtual ~ResourcesDataManager() = default;
    /// Returns no bytes, and logs nothing, if there is no such resource.
    virtual Bytes ReadDataFile(const std::string& path) const;
};

class BinaryResourcesDataManager : public ResourcesDataManager
{
public:
    /// None when it is missing or damaged.
    template <class T>
    std::shared_ptr<T> LoadData(const std::string& path) const
    {
        const Bytes bytes = ReadDataFile(path);
        return bytes.empty() ? nullptr : Serializer::Deserialize<T>(bytes);
    }
};

class XMLResourcesDataManager : public ResourcesDataManager
{
public:
    template <class T>
    std::shared_ptr<T> LoadData(const std::string& path) const
    {
        const Bytes bytes = ReadDataFile(path);
        return bytes.empty() ? nullptr : Serializer::DeserializeXML<T>(bytes);
    }
};

/// The player's records, kept as text among the preferences, under the record's path.
class DocsDataManager
{
public:
    virtual ~DocsDataManager() = default;

    /// Null if the record is missing or can't be read. An unreadable record is backed up before anything overwrites it.
    template <class T>
    std::shared_ptr<T> LoadData(const std::string& path) const
    {
        const Bytes bytes = ReadData(path);
        if (bytes.empty())
            return TellMissing(path), nullptr;
        std::shared_ptr<T> record = Serializer::Deserialize<T>(bytes);
        if (!record)
            KeepUnreadable(path);
        return record;
    }
    template <class T>
    void SaveData(const std::string& path, const T& record) const
    {
        SaveData(Serializer::Serialize(record), path);
    }
    void SaveData(const Bytes& bytes, const std::string& path) const;

    virtual Bytes ReadData(const std::string& path) const { return ReadDataPrefs(path); }
    virtual Bytes ReadDataPrefs(const std::string& path) const;

    // The files in which older versions kept the same records.
    virtual Bytes ReadDataFile(const std::string& path) const;
    void SaveDataFile(const Bytes& bytes, const std::string& path) const;
    virtual void ClearOldDataFile(const std::string& path) const;
    std::string GetFullDirectory(const std::string& relative) const;

private:
    static void TellMissing(const std::string& path);
    static void KeepUnreadable(const std::string& path);
};
}
