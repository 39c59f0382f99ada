#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/object/Component.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class BackgroundFile;
class Texture;
}

/// The pictures of promoted games, by tag: packed with the game, or downloaded and cached on disk. Downloads run one at a time, requested
/// pictures first. Code that shows a picture holds an HXPictureRequest.
class HXNewResourceManager : public engine::Component
{
public:
    using Picture = std::shared_ptr<engine::Texture>;

    static inline engine::Event<const Picture&, const std::string&> ResourceLoadedEvent; ///< with its tag
    static inline engine::Event<const std::string&> FailToLoadResourceEvent;

    HXNewResourceManager();
    ~HXNewResourceManager() override;

    /// These replace the tag's picture. While it is being shown, they do nothing and return false.
    static bool AddResourceFromKelto(const std::string& tag, const std::string& resourcePath);
    /// A picture that is already on disk stays, unless `reloadIfExist` is set.
    static bool AddResourceFromInternet(const std::string& tag, const std::string& url, bool reloadIfExist);
    static bool AddResourceAsObject(const std::string& tag, const Picture& picture);
    static bool IsReourceExist(const std::string& tag);
    static void DeleteResource(const std::string& tag);
    static std::vector<std::string> TagsWith(std::string_view beginning);
    /// Download addresses by tag. If a picture's file is lost, it is downloaded from there again.
    static void SetAddresses(std::map<std::string, std::string> addresses) { Instance()->addresses = std::move(addresses); }

    /// Answered by one of the events, perhaps during the call. The caller then counts as a user of the picture until ReleaseResource.
    /// `useFIFO` queues the download after other requested ones, not before them.
    static void LoadResource(const std::string& tag, bool useFIFO);
    /// Returns a picture that is available at once, and counts the caller as a user. Otherwise null, and no load is started.
    static Picture TryGetLoadedResource(const std::string& tag);
    static void ReleaseResource(const std::string& tag);
    /// Withdraws a request that hasn't been answered yet.
    static void GiveUp(const std::string& tag);
    static bool IsResourceLoaded(const std::string& tag);

    /// If false, all pictures are downloaded in the background, even without a request.
    static bool ChacheOnlyOnDemand();
    static void SetChacheOnlyOnDemand(bool value);

protected:
    void OnCreate() override;
    void OnLateUpdate() override;
    void OnDestroy() override;

private:
    enum class HXNResourcePlace
    {
        kelto_resource, ///< packed with the game
        normal_file,    ///< in the cache folder
        url,
    };
    enum class HXNResourceType ///< as written in the index; only textures can be loaded
    {
        texture,
        text_asset,
        mesh,
    };
    struct HXResource
    {
        HXNResourcePlace place;
        std::string path;
        HXNResourceType type = HXNResourceType::texture;
    };
    struct Loaded
    {
        Picture picture;
        int users = 0;
    };
    struct Queued
    {
        std::string tag;
        int tries = 0;
        float notBefore = 0; ///< earliest real time of a retry, unless the picture is requested
    };

    static engine::Handle<HXNewResourceManager> Instance();
    std::string FolderPath(const std::string& path) const;
    void ReadIndex();
    std::string IndexText() const;

    bool IsInUse(const std::string& tag) const { return loadedResources.contains(tag); }
    bool Register(const std::string& tag, HXNResourcePlace place, const std::string& path);
    void Remove(const std::string& tag);
    bool IsWanted(const std::string& tag) const;
    void Enqueue(Queued entry, bool isWanted, bool useFIFO);
    Queued* NextDownload();
    engine::Routine DownloadLoop();
    engine::Routine Download(Queued entry);
    engine::Routine ReadFile(std::string tag, std::string path);
    void FetchAgain(const std::string& tag);
    engine::Routine Store(std::string tag, Picture picture);
    void Arrived(const std::string& tag, const Picture& picture);

    std::string resourcesPath;
    engine::OrderedMap<std::string, HXResource> resources;
    bool cacheOnlyOnDemand = true;
    std::map<std::string, std::string> addresses;
    std::vector<Queued> cachingQueue;
    std::map<std::string, int> loadingByDemand; ///< number of waiting requests by tag
    std::map<std::string, Loaded> loadedResources;
    std::map<std::string, Picture> resourcesLoadedInMemory; ///< not yet written to disk, or impossible to write
    std::unique_ptr<engine::BackgroundFile> index;
    bool hasChanged = false;
};

/// One user of a picture. It calls back once. Its destruction releases the picture, or withdraws the request if there was no answer yet.
class HXPictureRequest : public engine::Living
{
public:
    using Picture = HXNewResourceManager::Picture;

    /// `answer` receives null if there is no such picture. It may be called during construction.
    HXPictureRequest(std::string tag, bool useFIFO, std::function<void(const Picture&)> answer);
    ~HXPictureRequest() override;

    const std::string& Tag() const { return tag; }

private:
    void Answer(const Picture& picture);

    const std::string tag;
    std::function<void(const Picture&)> answer; ///< empty once it has been called
    bool isUser = false;
};
