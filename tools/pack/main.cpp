// Checks all scenes and templates, then packs the content folder into one file: pack CONTENT_FOLDER FILE KIND. Also writes a note beside it
// that identifies the build. KIND is RELEASE or DEVELOPMENT.

#include "Levels.h"
#include "Records.h"

#include "base/util/StringUtils.h"
#include "engine/data/Log.h"
#include "engine/data/Pack.h"
#include "engine/data/Path.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/Services.h"
#include "engine/object/World.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneReader.h"
#include "publisher/common/support/BuildInfo.h"

#include <algorithm>
#include <cstdio>

using namespace engine;

namespace
{
/// Leaves out scripts, sources, notes and the test server's files.
bool IsShipped(const std::string& file)
{
    // Paths are relative to the content folder, so only folders at its top level match.
    if (file.starts_with("server/") || file.starts_with("Story/photographs/"))
        return false;
    static constexpr const char* ownFiles[] = {".py", ".svg", ".md", ".sh", ".pyc"};
    return std::ranges::none_of(ownFiles, [&](const char* ending) { return file.ends_with(ending); });
}

/// These folders contain scene descriptions.
bool IsScene(const std::string& file)
{
    return file.ends_with(".json") &&
           (file.starts_with("scenes/") || file.starts_with("templates/") || file.starts_with("Hubrex/") || file.starts_with("Prefabs/"));
}

bool Check(const std::string& file)
{
    // Resources are asked for without their ending: "scenes/a.json" is loaded as "scenes/a". The
    // global store must be in place before this is called.
    const std::shared_ptr<std::string> text = Resources().Load<std::string>(file.substr(0, file.rfind('.')));
    SceneReader reader(file);
    reader.Read(*text);
    for (const std::string& error : reader.Errors())
        std::fprintf(stderr, "error: %s\n", error.c_str());
    return reader.Errors().empty();
}

/// Prints warnings and errors, but no other messages.
class Problems : public LogWriter
{
public:
    // Set by the first warning or error and not reset, so a single warning during the checks is
    // enough to prevent the pack.
    bool any = false;

protected:
    void Print(LogType type, std::string_view message, std::string_view context) override
    {
        if (type == LogType::Info)
            return;
        any = true;
        LogWriter::Print(type, message, context);
    }
};

/// Number of commits, or 1 if it isn't known.
int CountChanges()
{
    int count = 1;
    if (FILE* answer = popen("git rev-list --count HEAD 2>/dev/null", "r"))
    {
        // Without a repository git prints no number here, fscanf doesn't return 1, and the count
        // is 1.
        if (std::fscanf(answer, "%d", &count) != 1)
            count = 1;
        pclose(answer);
    }
    return count;
}
}

// Returns 0 after writing the pack, 1 after a fault in the content or in writing, and 2 for wrong
// arguments.
int main(int argc, char** argv)
{
    using namespace BuildVersionInfo;
    // A wrong number of arguments and an unknown KIND both leave this empty.
    const auto kind = argc == 4 ? HX::Utils::StringUtils::TryGetEnum<BuildInfoType>(argv[3]) : std::nullopt;
    if (!kind)
    {
        std::fprintf(stderr, "Use: pack CONTENT_FOLDER FILE RELEASE|DEVELOPMENT\n");
        return 2;
    }
    // The store and the log are installed before the World exists and before any file is checked,
    // because the checks reach the content through Resources() and report through the log.
    const auto content = std::make_shared<ContentFolder>(argv[1]);
    Services::Current().resources = std::make_shared<ResourceStore>(content);
    const auto problems = std::make_shared<Problems>();
    Services::Current().log = problems;
    bool good = true;
    World world;
    PackWriter pack;
    for (const std::string& file : content->Files())
    {
        if (!IsShipped(file))
            continue;
        const ContentBytes read = content->Read(file);
        if (IsRecord(file))
        {
            // A view of the bytes without a copy; it is valid while read exists.
            const auto record = PackRecord(file, {reinterpret_cast<const char*>(read.bytes.data()), read.bytes.size()});
            // The checks stand to the left of good, so they still run after an earlier file has
            // failed and one run reports the faults of all files. A record that couldn't be
            // converted skips the level check.
            good = record && (!file.starts_with("Levels/") || CheckLevel(file, record->bytes)) && good;
            // A level with faults is added too, but good is then false and the pack isn't written.
            if (record)
                pack.Add(record->file, record->bytes);
            continue;
        }
        // As above, the check comes first so that an earlier fault doesn't skip it.
        good = (!IsScene(file) || Check(file)) && good;
        const bool isSeenWhileDriving =
            file.ends_with(".png") || file.starts_with("atlases/adverts/"); // decoding a photograph causes a hitch
        // "a/b.png" is stored decoded as "a/b.pixels". If decoding gives no picture, the file goes
        // in unchanged under its own name.
        if (const auto picture = isSeenWhileDriving ? Texture::Decode(read.bytes) : nullptr)
            pack.Add(file.substr(0, file.rfind('.')) + ".pixels", picture->EncodeQuick());
        else
            pack.Add(file, read.bytes);
    }
    // The note is written only when all checks have passed, and the pack only when the note was
    // saved. For "out/game.pack" the note goes to "out/streaming".
    good = good && !problems->any &&
           SaveBuildInfo({.BuildType = *kind, .BuildCount = CountChanges()}, JoinPath(ParentFolder(argv[2]), "streaming"));
    std::string error;
    if (good && !pack.Write(argv[2], &error))
        std::fprintf(stderr, "error: %s\n", error.c_str());
    // A failed write is recognized by its error text, since good stays true.
    return good && error.empty() ? 0 : 1;
}
