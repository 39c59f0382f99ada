/*
 * A libFuzzer target that picks a reader by the first bytes of each input. LLVMFuzzerInitialize
 * runs once: it sets up the services and the world, which the readers need, and writes small valid
 * files as a start. LLVMFuzzerTestOneInput then runs for each input and hands it to a reader or to
 * one of the Try functions. Most of these also use or write back what was read, so that bad values
 * which passed the reader show up later. The services, the world and the file in the folder last
 * from one input to the next.
 */
#include "base/records/Garage.h"
#include "base/records/Serializer.h"
#include "engine/audio/AudioClip.h"
#include "engine/data/File.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/Pack.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/Services.h"
#include "engine/data/Text.h"
#include "engine/object/World.h"
#include "engine/render/Model.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneReader.h"
#include "publisher/ads/AdSequences.h"
#include "publisher/ads/HXSerializer.h"
#include "publisher/crosspromo/games/HXCrossPromoConfig.h"
#include "publisher/crosspromo/games/HXIOSApplicationInfo.h"
#include "publisher/crosspromo/icons/IconList.h"

#include <filesystem>
#include <fstream>

/// Feeds every file reader with files that are nearly valid: records, pictures, sounds, models, scenes, preferences and packs. Run it with
/// a folder to keep the inputs that it finds.
using namespace engine;

bool HXIOSApplicationInfo::AppIsInstalled(const std::string&) { return false; } // stub, since the service that defines it isn't linked

namespace
{
using DataManagement::Serializer;
using Bytes = std::span<const std::byte>;

// Damaged inputs come in great numbers, and printing each complaint would slow the run and bury
// the fuzzer's own output.
class SilentLog : public LogWriter
{
    void Print(LogType, std::string_view, std::string_view) override {}
};

// Resources named by an input come back empty, so the result depends on the input and not on the
// game's content.
struct NoContent : Content
{
    ContentBytes Read(std::string_view) const override { return {}; }
};

// The process id keeps fuzzers that run side by side from overwriting each other's file.
const std::string folder = std::filesystem::temp_directory_path() / ("fuzz-" + std::to_string(getpid()));

/// For readers that want a file. WriteFile would wait for the disk each time.
std::string FileWith(Bytes bytes)
{
    const std::string file = folder + "/file";
    // The stream is a temporary, so it is closed and its bytes are written before the path is
    // returned. The next call overwrites the same file.
    std::ofstream(file, std::ios::binary).write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    return file;
}

// A depot that could be read is written again, so that odd values meet the writer too. The output
// itself isn't needed.
void TryRecord(Bytes bytes, bool isXml)
{
    if (const auto depot = isXml ? Serializer::DeserializeXML<Garage::Depot>(bytes) : Serializer::Deserialize<Garage::Depot>(bytes))
        Serializer::Serialize(depot);
}

void TryPack(Bytes bytes)
{
    if (const auto pack = PackReader::Open(FileWith(bytes)))
        for (const std::string& file : pack->Files())
        {
            const ContentBytes read = pack->Read(file);
            // Copying touches each byte, so a sanitizer notices an entry that reaches beyond the
            // pack.
            std::vector(read.bytes.begin(), read.bytes.end());
        }
}

void TryScene(std::string_view text)
{
    SceneReader reader("scene");
    reader.Read(text);
}

/// Reads ad sequences, one per line, and a list of ad providers.
void TryAds(const std::string& text)
{
    World::Current().Get<AdPull>() = {}; // otherwise it would keep every name that was ever tried
    // What one input stored must not sway the next, or a fault couldn't be repeated from its file
    // alone.
    Preferences().DeleteAll();
    // The whole text is tried as a list of providers, and below once more line by line as
    // sequences.
    HXSerializer::SerializeHXProviderList(HXSerializer::DeserializeHXProviderList(text));
    AdSequences::Dictionary config;
    // The names count up and every second one gets a country: AD_VARIANT_0, AD_VARIANT_1___DE,
    // AD_VARIANT_2. So both kinds are there when "de" is loaded.
    for (const std::string_view line : Split(text, '\n'))
        config["AD_VARIANT_" + ToText(config.size()) + (config.size() % 2 ? "___DE" : "")] = line;
    AdSequences sequences;
    sequences.LoadSequences(config, "de");
    for (auto& [name, reader] : sequences.adSequences)
    {
        reader.SortByPriorities();
        // The comma first marks the ad as shown and then refuses it, so the search isn't content
        // with the first entry.
        reader.GetNextThat([](const AdSequenceReader::Entry& ad) { return ad->AdShowed(), false; });
    }
}

/// Reads the server's configuration for adverts of the publisher's other games.
void TryPromotion(const std::string& text)
{
    // Wide and tall screens are both tried, since the configuration is read for a given screen.
    for (const Vector2 screen : {Vector2{1280, 720}, Vector2{720, 1280}})
    {
        const HXCrossPromoConfig config(text, screen);
        // The types are walked by number, so one whose value lies outside these two ends would not
        // be tried.
        for (const auto& [name, campaign] : config.campaigns)
            for (int type = int(HXCrossPromoCreativeType::fullscreen); type <= int(HXCrossPromoCreativeType::interstitialVideo); ++type)
                if (const auto app = campaign.GetNextApp(HXCrossPromoCreativeType(type)))
                    app->GetCreative(HXCrossPromoCreativeType(type));
    }
}

/// A few small files of every kind.
void WriteSeeds(const std::string& seeds)
{
    const auto depot = Garage::MakeDepot();
    const Garage::Size size;
    CreateFolder(seeds);
    WriteFile(seeds + "/depot", Serializer::Serialize(depot));
    WriteFile(seeds + "/depot.xml", Serializer::SerializeXML(depot));
    // TryRecord reads everything as a depot, so this is a well-formed record of the wrong type.
    WriteFile(seeds + "/size", Serializer::Serialize(size));
    WriteFile(seeds + "/size.xml", Serializer::SerializeXML(size));
    WriteFile(seeds + "/preferences", R"({"int":1,"float":0.5,"text":"a\u017c"})");
    PackWriter pack;
    // The literal's closing zero belongs to the span, so this entry has five bytes. The next one
    // has none, to cover empty files.
    pack.Add("a", std::as_bytes(std::span("text")));
    pack.Add("b/c", {});
    pack.Write(seeds + "/pack");
    const ContentFolder content(ContentFolderPath());
    std::map<std::string, int> kinds;
    for (const std::string& file : content.Files())
    {
        const ContentBytes read = content.Read(file);
        const std::string ending = std::filesystem::path(file).extension();
        const bool isWanted = ending == ".png" || ending == ".jpg" || ending == ".glb" || ending == ".wav" || ending == ".ogg" ||
                              (ending == ".json" && (file.starts_with("scenes/") || file.starts_with("templates/")));
        // Small files keep the fuzzer fast. The count stands last, so it rises only for files that
        // passed the other tests, and it also gives the name: 1.png up to 5.png.
        if (isWanted && read.bytes.size() < 10'000 && ++kinds[ending] <= 5)
            WriteFile(seeds + "/" + std::to_string(kinds[ending]) + ending, read.bytes);
    }
    // The seeds must begin with the characters that LLVMFuzzerTestOneInput looks for, or they
    // would reach another reader.
    WriteFile(seeds + "/ads",
              "System.Collections.Generic.List`1[HXProvider]\nXX,Net,NetProvider,on_idle,ad,2,A,B,1,X2,0\nAA#0;900-TJ*3@a%50&B;C#1\n");
    WriteFile(
        seeds + "/campaigns",
        R"({"domain":"a","radioTracks":[],"campaigns":[{"name":"D","applications":[["1",[[50,[[0.5,9,5,"/p"]],2],[9,[[0,9,5,"/q"]],4,0,0,8,3]],0,1,)"
        R"("2020-01-01 00:00:00",-9,"t","","a, b",{"videoAds":{"v":[{"videoURL":"v","chance":1}]}}]]}]})");
    WriteFile(seeds + "/icons", "1,a,b,2,3,\"c, d\",\"e\",4.5,\n1,a,b,2,\n1,a,b,2,b,4,\n");
    WriteFile(seeds + "/small.png", Texture(3, 2).EncodePng());
}
}

/// libvorbis leaks a little memory when a header is damaged.
extern "C" const char* __lsan_default_suppressions() { return "leak:libvorbis"; }

// Keeps the leak checker from listing the suppressed leaks after each run.
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments)
{
    Services::Current().log = std::make_shared<SilentLog>();
    Services::Current().resources = std::make_shared<ResourceStore>(std::make_shared<NoContent>());
    Services::Current().preferences = std::make_shared<PreferenceStore>();
    // Static, because the inputs come after this function has returned.
    static World world;
    CreateFolder(folder);
    // The folder's name was built before this was registered, so it still exists when the cleanup
    // runs at exit.
    std::atexit([] { std::filesystem::remove_all(folder); });

    // Stands after the services, the world and the folder, since a single file needs them too.
    if (*count > 1 && FileExists((*arguments)[*count - 1]))
        return 0; // a single file, to reproduce its fault

    // Static like the list below, since libFuzzer goes on using the pointers after the return.
    static std::string seeds = folder + "/seeds";
    WriteSeeds(seeds);
    static std::vector<char*> all(*arguments, *arguments + *count);
    // Goes last because libFuzzer keeps its finds in the first folder. If the user gives none,
    // they land among the seeds and are deleted at exit.
    all.push_back(seeds.data());
    *count = int(all.size());
    // The list of arguments ends with a null that isn't counted, so the count is taken before. The
    // address is taken after it, since adding may move the list.
    all.push_back(nullptr);
    *arguments = all.data();
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size)
{
    const Bytes bytes(reinterpret_cast<const std::byte*>(data), size);
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    // The beginnings that are known come first. What has none is tried as a picture and, if that
    // fails, as a record. Three readers take text with a brace, so each of them gets it.
    if (text.starts_with("{"))
    {
        TryScene(text);
        TryPromotion(std::string(text));
        // A store of its own, so that values from the input don't get into the shared preferences.
        PreferenceStore preferences(FileWith(bytes));
    }
    else if (text.starts_with("1,"))
        ParseIconList(std::string(text));
    else if (text.starts_with("glTF"))
        Model::Read(bytes);
    else if (text.starts_with("System."))
        TryAds(std::string(text));
    else if (text.starts_with("ENGPACK"))
        TryPack(bytes);
    else if (text.starts_with("RIFF") || text.starts_with("OggS") || text.starts_with("ID3"))
        AudioClip::Decode(bytes);
    else if (!Texture::Decode(bytes))
        TryRecord(bytes, text.starts_with("<"));
    return 0;
}
