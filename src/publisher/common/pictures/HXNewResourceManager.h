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

/// The pictures of promoted games, by tag: packed with the game, or downloaded and kept on the disk. One at a time is fetched,
/// those first that somebody waits for. Who shows a picture holds an HXPictureRequest.
class HXNewResourceManager : public engine::Component
{
public:
    using Picture = std::shared_ptr<engine::Texture>;

    static inline engine::Event<const Picture&, const std::string&> ResourceLoadedEvent; ///< with its tag
    static inline engine::Event<const std::string&> FailToLoadResourceEvent;

    HXNewResourceManager();
    ~HXNewResourceManager() override;

    /// These replace what the tag had, unless it is being shown: then they refuse, and give false.
    static bool AddResourceFromKelto(const std::string& tag, const std::string& resourcePath);
    /// What is on the disk already stays, unless it is to be fetched anew.
    static bool AddResourceFromInternet(const std::string& tag, const std::string& url, bool reloadIfExist);
    static bool AddResourceAsObject(const std::string& tag, const Picture& picture);
    static bool IsReourceExist(const std::string& tag);
    static void DeleteResource(const std::string& tag);
    static std::vector<std::string> TagsWith(std::string_view beginning);
    /// Where pictures come from, by tag. One whose file is lost is fetched from there again.
    static void SetAddresses(std::map<std::string, std::string> addresses) { Instance()->addresses = std::move(addresses); }

    /// Answered by one of the events, perhaps at once. The loaded picture has one user more, until ReleaseResource.
    /// `useFIFO`: after others that are waited for, not before them.
    static void LoadResource(const std::string& tag, bool useFIFO);
    /// What is there already, with one user more; else null, and nothing is started.
    static Picture TryGetLoadedResource(const std::string& tag);
    static void ReleaseResource(const std::string& tag);
    /// Who asked doesn't wait any more.
    static void GiveUp(const std::string& tag);
    static bool IsResourceLoaded(const std::string& tag);

    /// Otherwise everything is fetched beforehand, beside the game.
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
        normal_file,    ///< in the folder of the cache
        url,
    };
    enum class HXNResourceType ///< in the index; everything but pictures is read from the game's own content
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
        float notBefore = 0; ///< real time; for those that nobody waits for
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
    std::map<std::string, int> loadingByDemand; ///< how many wait for each
    std::map<std::string, Loaded> loadedResources;
    std::map<std::string, Picture> resourcesLoadedInMemory; ///< that aren't written yet, or could not be
    std::unique_ptr<engine::BackgroundFile> index;
    bool hasChanged = false;
};

/// One user of a picture. It answers once, and lets go when it ends, whether the picture has come or not.
class HXPictureRequest : public engine::Living
{
public:
    using Picture = HXNewResourceManager::Picture;

    /// The answer is null when there is no such picture. It may come within the call.
    HXPictureRequest(std::string tag, bool useFIFO, std::function<void(const Picture&)> answer);
    ~HXPictureRequest() override;

    const std::string& Tag() const { return tag; }

private:
    void Answer(const Picture& picture);

    const std::string tag;
    std::function<void(const Picture&)> answer; ///< empty once it was given
    bool isUser = false;
};
