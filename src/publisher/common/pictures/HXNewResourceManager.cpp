/*
 * Keeps a catalogue of pictures by tag and hands them out from built-in resources, memory, cached
 * files or the network. A request is counted in loadingByDemand; Arrived answers all waiting ones
 * through the events and turns them into users of the loaded picture, until they release it. One
 * loop works through the queue of downloads, and Store then writes the picture to disk in the
 * background. Download and Store suspend, so after the wait they check that the tag still means
 * the same picture. An index file carries the catalogue over to the next run.
 */
#include "HXNewResourceManager.h"

#include "base/util/TXLogger.h"
#include "engine/data/Aside.h"
#include "engine/data/BackgroundFile.h"
#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/Path.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/Text.h"
#include "engine/net/Download.h"
#include "engine/net/HttpClient.h"
#include "engine/render/Texture.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/PartOfSdk.h"
#include "publisher/common/XmlLoader.h"

#include <algorithm>
#include <cmath>

using engine::Texture;
using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<HXNewResourceManager> registered;

constexpr const char* indexName = "resourcesInfo";

// The index has one value per line, so a line break in a tag or path would shift all that follow.
bool HasLineBreak(const std::string& text) { return text.find_first_of("\r\n") != text.npos; }

/// The tag itself, unless it has special characters.
std::string FileNameOf(const std::string& tag)
{
    const std::string name = engine::PercentEncode(tag);
    // The percent sign keeps a picture from overwriting the index or its ".previous" copy: the tag
    // "resourcesInfo2" is stored as "%resourcesInfo2".
    return name.starts_with('.') || name.starts_with(indexName) ? "%" + name : name;
}

void Refuse(const std::string& tag, const char* why) { TXLogger::Info("HXNewResourcesManager RESOURCE " + tag + why); }

/// Encodes an opaque PNG: cached pictures have no transparency.
std::vector<std::byte> Pack(int width, int height, Texture::Pixels pixels)
{
    Texture opaque(width, height);
    for (std::size_t i = 3; i < pixels.size(); i += 4)
        pixels[i] = 255;
    opaque.SetBytes(std::move(pixels));
    return opaque.EncodePng();
}
}

HXNewResourceManager::HXNewResourceManager() = default;
HXNewResourceManager::~HXNewResourceManager() = default;

engine::Handle<HXNewResourceManager> HXNewResourceManager::Instance() { return PartOfSdk<HXNewResourceManager>("HXNewResourceManager"); }

void HXNewResourceManager::OnCreate()
{
    resourcesPath = engine::JoinPath(engine::Files().persistentData, "HXResources");
    // The folder has to exist before the index is written to it, and the index is read before the
    // loop starts, as it fills the queue with downloads left over from the last run.
    engine::CreateFolder(resourcesPath);
    const std::string path = engine::JoinPath(resourcesPath, indexName);
    index = std::make_unique<engine::BackgroundFile>(path, path + ".previous");
    ReadIndex();
    StartRoutine(DownloadLoop());
}

/// Writes the index once per frame at most, however many pictures a list adds.
void HXNewResourceManager::OnLateUpdate()
{
    // The text is made here and moved into the task, so the background write doesn't touch the
    // catalogue while it changes. The flag is cleared in the same step.
    if (std::exchange(hasChanged, false))
        index->Write([text = IndexText()] { return text; });
    if (const std::string problem = index->TakeError(); !problem.empty())
        TXLogger::Warning("ERROR WHILE RESOURCES SERIALIZATION: " + problem);
}

// Saves a change made since the last frame, which would otherwise be lost.
void HXNewResourceManager::OnDestroy() { OnLateUpdate(); }

std::string HXNewResourceManager::FolderPath(const std::string& path) const
{
    // Stored paths begin with a slash, which is cut off to make them relative: "/cat" becomes
    // "cat". A path that leads out of the folder gives an empty text.
    return engine::PathInside(resourcesPath, std::string_view(path).substr(path.starts_with('/'))).value_or("");
}

std::string HXNewResourceManager::IndexText() const
{
    // Three lines come first: the flag, the version and the number of entries. Then each entry
    // takes four: tag, type, place and path. ReadIndex relies on this order.
    std::string entries;
    int count = 0;
    for (const auto& [tag, resource] : resources)
        if (!resource.path.empty()) // otherwise the picture is only in memory
        {
            entries +=
                tag + "\n" + engine::ToText(int(resource.type)) + "\n" + engine::ToText(int(resource.place)) + "\n" + resource.path + "\n";
            ++count;
        }
    return std::string(cacheOnlyOnDemand ? "1" : "0") + "\nversion 2\n" + engine::ToText(count) + "\n" + entries;
}

void HXNewResourceManager::ReadIndex()
{
    const std::optional<std::string> text = engine::ReadText(engine::JoinPath(resourcesPath, indexName));
    if (!text)
        return;
    const std::vector<std::string_view> lines = engine::Split(*text, '\n');
    cacheOnlyOnDemand = lines[0].starts_with('1');
    const bool isVersion2 = lines.size() > 2 && lines[1] == "version 2";
    const int count = isVersion2 ? engine::ParseInt(lines[2]).value_or(-1) : 0;
    // The limit keeps 3 + 4 * i inside the list, but the last entry may still be cut short. With
    // 12 lines a count of 3 passes; the third entry would begin at index 11 with a single line
    // left, so its type becomes -1 and the index counts as damaged.
    bool isDamaged = lines.size() < 2 || count < 0 || std::size_t(count) > lines.size() / 4;
    for (int i = 0; !isDamaged && i < count; ++i)
    {
        const auto line = lines.begin() + 3 + 4 * i;
        const int type = lines.end() - line < 4 ? -1 : engine::ParseInt(line[1]).value_or(-1);
        const int place = type < 0 ? -1 : engine::ParseInt(line[2]).value_or(-1);
        const HXResource resource{HXNResourcePlace(place), place < 0 ? "" : std::string(line[3]), HXNResourceType(type)};
        isDamaged = place < 0 || place > 2 || type > 2 || !resources.try_emplace(std::string(line[0]), resource).second;
    }
    if (isDamaged)
    {
        engine::Log().Info("Exception during deserialize and load the list of pictures: it is damaged");
        // All or nothing: the entries read before the damage are dropped as well.
        resources.clear();
        cacheOnlyOnDemand = false;
    }
    for (const auto& [tag, resource] : resources)
        if (resource.place == HXNResourcePlace::url && resource.type == HXNResourceType::texture)
            cachingQueue.push_back({.tag = tag});
        else if (resource.place == HXNResourcePlace::url)
            Refuse(tag, " HAVE TYPE NOT SUPPORTED TO DOWNLOAD");
}

// Registration

bool HXNewResourceManager::Register(const std::string& tag, HXNResourcePlace place, const std::string& path)
{
    if (IsInUse(tag) || HasLineBreak(tag) || HasLineBreak(path))
    {
        Refuse(tag, " IS IN USE, ADDING RESOURCE IMPOSSIBLE");
        return false;
    }
    Remove(tag);
    resources[tag] = {place, path};
    hasChanged = true;
    return true;
}

void HXNewResourceManager::Remove(const std::string& tag)
{
    const auto found = resources.find(tag);
    if (found == resources.end())
        return;
    // A picture still in memory has no finished file. If one is being written, Store deletes it
    // once it finds the tag gone.
    if (!resourcesLoadedInMemory.erase(tag) && found->second.place == HXNResourcePlace::normal_file)
        engine::DeleteFile(FolderPath(found->second.path));
    std::erase_if(cachingQueue, [&](const Queued& entry) { return entry.tag == tag; });
    resources.erase(found);
    hasChanged = true;
}

bool HXNewResourceManager::AddResourceFromKelto(const std::string& tag, const std::string& resourcePath)
{
    return Instance()->Register(tag, HXNResourcePlace::kelto_resource, resourcePath);
}

bool HXNewResourceManager::AddResourceFromInternet(const std::string& tag, const std::string& url, bool reloadIfExist)
{
    const engine::Handle<HXNewResourceManager> manager = Instance();
    const auto present = manager->resources.find(tag);
    // A picture on disk is kept unless a reload is asked for. One that is still to be downloaded
    // is registered again, so the latest address counts.
    if (present != manager->resources.end() && present->second.place == HXNResourcePlace::normal_file && !reloadIfExist)
    {
        Refuse(tag, " IS EXIST AND NO NEED TO DOWNLOAD HIM AGAIN");
        return true;
    }
    if (!manager->Register(tag, HXNResourcePlace::url, url))
        return false;
    // Requests for the tag may already be waiting; they place the new download among the requested
    // ones and are answered by it.
    manager->Enqueue({.tag = tag}, manager->IsWanted(tag), true);
    return true;
}

bool HXNewResourceManager::AddResourceAsObject(const std::string& tag, const Picture& picture)
{
    const engine::Handle<HXNewResourceManager> manager = Instance();
    if (!picture || HasLineBreak(tag))
    {
        Refuse(tag, " HAVE TYPE THAT IS NOT RECOGNIZED, HX WILL NOT ADD THIS RESOURCE");
        return false;
    }
    if (manager->IsInUse(tag))
    {
        Refuse(tag, " IS IN USE, ADDING RESOURCE IMPOSSIBLE");
        return false;
    }
    manager->Remove(tag);
    manager->StartRoutine(manager->Store(tag, picture));
    return true;
}

bool HXNewResourceManager::IsReourceExist(const std::string& tag) { return Instance()->resources.contains(tag); }

void HXNewResourceManager::DeleteResource(const std::string& tag)
{
    const engine::Handle<HXNewResourceManager> manager = Instance();
    if (!manager->resources.contains(tag))
        Refuse(tag, " IS NOT EXIST, DELETING RESOURCE IMPOSSIBLE");
    else if (manager->IsInUse(tag))
        Refuse(tag, " IS IN USE, DELETING RESOURCE IMPOSSIBLE");
    else
    {
        manager->Remove(tag);
        // Requests still waiting for the picture are told that it failed, or they would wait for
        // good.
        manager->Arrived(tag, nullptr);
    }
}

std::vector<std::string> HXNewResourceManager::TagsWith(std::string_view beginning)
{
    std::vector<std::string> tags;
    for (const auto& [tag, resource] : Instance()->resources)
        if (tag.starts_with(beginning))
            tags.push_back(tag);
    return tags;
}

bool HXNewResourceManager::ChacheOnlyOnDemand() { return Instance()->cacheOnlyOnDemand; }
void HXNewResourceManager::SetChacheOnlyOnDemand(bool value)
{
    Instance()->cacheOnlyOnDemand = value;
    Instance()->hasChanged = true;
}

// Loading

void HXNewResourceManager::LoadResource(const std::string& tag, bool useFIFO)
{
    // The answer comes through the events and may be raised before this call returns, so handlers
    // have to be in place first.
    TXLogger::Info("LoadResource: " + tag);
    const engine::Handle<HXNewResourceManager> manager = Instance();
    const auto known = manager->resources.find(tag);
    if (known == manager->resources.end())
    {
        TXLogger::Info("DON'T HAVE RESOURCE: " + tag);
        return FailToLoadResourceEvent.Raise(tag);
    }
    const HXResource resource = known->second;
    if (resource.type != HXNResourceType::texture)
    {
        TXLogger::Info("HXNewResourceManager CAN'T LOAD RESOURCE " + tag);
        return FailToLoadResourceEvent.Raise(tag);
    }
    // Counted before any answer, because Arrived ignores a tag without waiting requests.
    ++manager->loadingByDemand[tag];
    // Memory is looked up before the place, since Store leaves the place at url until the file is
    // written. Picture(...) copies what is passed on, as a handler may remove the entry it came
    // from.
    if (const auto loaded = manager->loadedResources.find(tag); loaded != manager->loadedResources.end())
        manager->Arrived(tag, Picture(loaded->second.picture));
    else if (const auto kept = manager->resourcesLoadedInMemory.find(tag); kept != manager->resourcesLoadedInMemory.end())
        manager->Arrived(tag, Picture(kept->second));
    else if (resource.place == HXNResourcePlace::kelto_resource)
        manager->Arrived(tag, engine::Resources().Load<Texture>(resource.path));
    else if (resource.place == HXNResourcePlace::url)
        manager->Enqueue({.tag = tag}, true, useFIFO);
    else if (manager->loadingByDemand[tag] == 1) // otherwise the file is already being read
        manager->StartRoutine(manager->ReadFile(tag, manager->FolderPath(resource.path)));
}

HXNewResourceManager::Picture HXNewResourceManager::TryGetLoadedResource(const std::string& tag)
{
    // Answers at once or with null: a picture that would have to be downloaded or read from the
    // cache folder isn't fetched. Each picture returned makes the caller a user, who has to call
    // ReleaseResource.
    const engine::Handle<HXNewResourceManager> manager = Instance();
    const auto known = manager->resources.find(tag);
    if (known == manager->resources.end())
    {
        TXLogger::Info("HXNewResourcesManager DON'T HAVE RESOURCE " + tag);
        return nullptr;
    }
    const auto loaded = manager->loadedResources.find(tag);
    Picture picture;
    if (loaded != manager->loadedResources.end())
        picture = loaded->second.picture;
    else if (known->second.place == HXNResourcePlace::kelto_resource)
        picture = engine::Resources().Load<Texture>(known->second.path);
    if (picture)
        ++manager->loadedResources.try_emplace(tag, Loaded{picture}).first->second.users;
    return picture;
}

/// Answers all requests for the picture. Each of them becomes a user of it.
void HXNewResourceManager::Arrived(const std::string& tag, const Picture& picture)
{
    // The count is taken out before the event is raised, so a handler that asks for the same tag
    // again starts a new one.
    const auto waiting = loadingByDemand.extract(tag);
    if (!waiting || waiting.mapped() == 0)
        return;
    if (!picture)
        return FailToLoadResourceEvent.Raise(tag);
    Loaded& loaded = loadedResources[tag];
    loaded.picture = picture;
    // Users are added before the event, as a handler may release the picture at once. With 1 user
    // and 3 waiting requests there are 4, and the fourth release drops the entry.
    loaded.users += waiting.mapped();
    ResourceLoadedEvent.Raise(picture, tag);
}

void HXNewResourceManager::GiveUp(const std::string& tag)
{
    // Find instead of Instance: giving up at shutdown must not create the manager anew.
    const engine::Handle<HXNewResourceManager> manager = engine::World::Current().Find<HXNewResourceManager>();
    const auto waiting = manager ? manager->loadingByDemand.find(tag) : std::map<std::string, int>::iterator();
    // The last condition also lowers the count, and just the last request gets past it: 2 becomes
    // 1 and returns, 1 becomes 0 and goes on.
    if (!manager || waiting == manager->loadingByDemand.end() || waiting->second == 0 || --waiting->second > 0)
        return;
    const auto queued = std::ranges::find(manager->cachingQueue, tag, &Queued::tag);
    if (queued != manager->cachingQueue.end())
        manager->Enqueue(Queued(*queued), false, true); // behind all requested ones
}

void HXNewResourceManager::ReleaseResource(const std::string& tag)
{
    const engine::Handle<HXNewResourceManager> manager = engine::World::Current().Find<HXNewResourceManager>();
    if (!manager)
        return;
    if (const auto loaded = manager->loadedResources.find(tag); loaded != manager->loadedResources.end() && --loaded->second.users <= 0)
        manager->loadedResources.erase(loaded);
}

bool HXNewResourceManager::IsResourceLoaded(const std::string& tag) { return Instance()->IsInUse(tag); }

engine::Routine HXNewResourceManager::ReadFile(std::string tag, std::string path)
{
    TXLogger::Info("file://" + path);
    // A missing file is unpacked from no bytes, so it ends in FetchAgain like a damaged one.
    std::future<Picture> picture = engine::UnpackPicture(engine::ReadBytes(path).value_or(std::vector<std::byte>()));
    co_await engine::Ready(picture);
    const Picture read = picture.get();
    if (!read)
        co_return FetchAgain(tag);
    read->wrap = Texture::Wrap::Clamp;
    Arrived(tag, read);
}

/// Downloads the picture again if its file is gone or damaged.
void HXNewResourceManager::FetchAgain(const std::string& tag)
{
    const auto known = resources.find(tag);
    if (known == resources.end() || known->second.place != HXNResourcePlace::normal_file)
        return Arrived(tag, nullptr); // it was replaced meanwhile
    hasChanged = true;
    if (const auto address = addresses.find(tag); address != addresses.end())
    {
        known->second = {HXNResourcePlace::url, address->second};
        return Enqueue({.tag = tag}, true, false);
    }
    resources.erase(known);
    Arrived(tag, nullptr);
}

// Downloads

bool HXNewResourceManager::IsWanted(const std::string& tag) const
{
    const auto waiting = loadingByDemand.find(tag);
    return waiting != loadingByDemand.end() && waiting->second > 0;
}

/// Requested pictures come first, the others are sorted by failed tries.
void HXNewResourceManager::Enqueue(Queued entry, bool isWanted, bool useFIFO)
{
    // A tag is in the queue once at most; a repeated request moves it.
    std::erase_if(cachingQueue, [&](const Queued& other) { return other.tag == entry.tag; });
    const auto wantedEnd = std::ranges::find_if(cachingQueue, [this](const Queued& other) { return !IsWanted(other.tag); });
    // Requested entries form the head of the queue. Among them a new one goes last with useFIFO,
    // otherwise first. An unrequested one goes behind those with as many tries: with 0, 0, 2 in
    // the queue, an entry with 1 lands before the 2.
    const auto place = isWanted
                           ? useFIFO ? wantedEnd : cachingQueue.begin()
                           : std::find_if(wantedEnd, cachingQueue.end(), [&](const Queued& other) { return other.tries > entry.tries; });
    cachingQueue.insert(place, std::move(entry));
}

HXNewResourceManager::Queued* HXNewResourceManager::NextDownload()
{
    if (cachingQueue.empty())
        return nullptr;
    // Looking at the head is enough, as Enqueue puts requested entries there, or else the one with
    // the fewest tries.
    Queued& first = cachingQueue.front();
    if (IsWanted(first.tag))
        return &first;
    const auto mayRetry = [&] {
        return GameTime().RealNow() >= first.notBefore && engine::Upper(HubrexBase::GetRemoteParameter("HXNRM_AUTOMATIC_CACHE")) != "FALSE";
    };
    // Without a request, a first try needs just cacheOnlyOnDemand to be off. A retry also waits
    // for its time and can be switched off by the remote parameter.
    return !cacheOnlyOnDemand && (first.tries == 0 || mayRetry()) ? &first : nullptr;
}

engine::Routine HXNewResourceManager::DownloadLoop()
{
    while (true)
    {
        co_await engine::Until([this] { return NextDownload() != nullptr; });
        // Copied and taken out before the wait, during which the queue may change. The next
        // download starts when this one has ended, its storing included.
        const Queued entry = cachingQueue.front();
        cachingQueue.erase(cachingQueue.begin());
        co_await Download(entry);
    }
}

engine::Routine HXNewResourceManager::Download(Queued entry)
{
    const std::string url = resources[entry.tag].path;
    TXLogger::Info("HXNewResourcesManager START DOWNLOAD RESOURCE " + entry.tag);
    const Picture picture = co_await engine::PictureFrom(url, XmlLoader::Timeout());
    const auto known = resources.find(entry.tag);
    if (known == resources.end() || known->second.path != url)
        co_return; // it was replaced meanwhile
    if (picture)
    {
        TXLogger::Info("ResourceDownloadComplete: " + entry.tag + " - " + url);
        std::erase_if(cachingQueue,
                      [&](const Queued& other) { return other.tag == entry.tag; }); // it may have been requested again meanwhile
        picture->wrap = Texture::Wrap::Clamp;
        // Answered before Store, so that no request waits for the encoding.
        Arrived(entry.tag, picture);
        co_return co_await Store(entry.tag, picture);
    }
    TXLogger::Warning("HXNewResourcesManager WARNING DOWNLOAD RESOURCE " + entry.tag);
    ++entry.tries;
    // The pause doubles with each failure: 30 seconds after the first, 60 after the second, 1920
    // after the seventh, and from the eighth on the limit of 3600 instead of 3840.
    entry.notBefore = GameTime().RealNow() + std::min(3600.0f, 15 * std::exp2(float(entry.tries)));
    Arrived(entry.tag, nullptr);
    Enqueue(entry, false, true);
}

/// Encoding takes a while, so it runs in the background. Until then the picture stays in memory.
engine::Routine HXNewResourceManager::Store(std::string tag, Picture picture)
{
    const std::string path = "/" + FileNameOf(tag);
    resourcesLoadedInMemory[tag] = picture;
    // A downloaded picture keeps its address until the file is written, so an index saved
    // meanwhile still leads to it. A picture added as an object gets an empty path, which
    // IndexText leaves out.
    resources.try_emplace(tag, HXResource{HXNResourcePlace::url, ""});
    std::future<std::string> written =
        engine::Aside([file = FolderPath(path), width = picture->Width(), height = picture->Height(), pixels = picture->LaterBytes()] {
            std::string reason;
            return !file.empty() && engine::WriteFile(file, Pack(width, height, pixels()), &reason) ? ""
                                                                                                    : "Exception saving texture! " + reason;
        });
    co_await engine::Ready(written);
    const std::string problem = written.get();
    const auto kept = resourcesLoadedInMemory.find(tag);
    if (kept == resourcesLoadedInMemory.end() || kept->second != picture)
    {
        // A newer picture under the same tag has the same path, so the file is deleted only if the
        // tag is gone.
        if (!resources.contains(tag))
            engine::DeleteFile(FolderPath(path)); // the picture was deleted meanwhile
        co_return;
    }
    // After a failure the entry stays as it was: in the next run a downloaded picture is fetched
    // again, while one added as an object is gone.
    if (!problem.empty())
    {
        engine::Log().Error(problem);
        co_return TXLogger::Info("RESOURCE '" + tag + "' CAN'T BE SAVED on disk! Keeping in MEMORY.");
    }
    resourcesLoadedInMemory.erase(kept);
    resources[tag] = {HXNResourcePlace::normal_file, path};
    hasChanged = true;
}

// HXPictureRequest

HXPictureRequest::HXPictureRequest(std::string wanted, bool useFIFO, std::function<void(const Picture&)> call)
    : tag(std::move(wanted)), answer(std::move(call))
{
    // The events are raised for all tags, so each handler compares. Both are added before
    // LoadResource, which may answer at once.
    HXNewResourceManager::ResourceLoadedEvent.AddOwned(Life(), [this](const Picture& picture, const std::string& loaded) {
        if (loaded == tag)
            Answer(picture);
    });
    HXNewResourceManager::FailToLoadResourceEvent.AddOwned(Life(), [this](const std::string& failed) {
        if (failed == tag)
            Answer(nullptr);
    });
    HXNewResourceManager::LoadResource(tag, useFIFO);
}

HXPictureRequest::~HXPictureRequest()
{
    // A request that got its picture releases it, and an unanswered one withdraws; after a failure
    // there is nothing to undo.
    if (isUser)
        HXNewResourceManager::ReleaseResource(tag);
    else if (answer)
        HXNewResourceManager::GiveUp(tag);
}

void HXPictureRequest::Answer(const Picture& picture)
{
    if (!answer)
        return;
    // Set before the call, because the destructor reads it if the callback destroys this request.
    // The exchange moves the callback out, so it outlives the request and a second answer finds
    // nothing to call.
    isUser = bool(picture);
    std::exchange(answer, nullptr)(picture); // may destroy this request
}
