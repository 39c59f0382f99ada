#include "Options.h"

#include "base/startup/KeltoSceneManager.h"
#include "devtools/ClearedStart.h"
#include "engine/audio/AudioOutput.h"
#include "engine/data/Content.h"
#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/Log.h"
#include "engine/data/Path.h"
#include "engine/data/PreferenceStore.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/Services.h"
#include "engine/data/SystemInfo.h"
#include "engine/data/WallClock.h"
#include "engine/gui/Gui.h"
#include "engine/input/InputSystem.h"
#include "engine/input/SdlInput.h"
#include "engine/object/World.h"
#include "engine/render/FramePacer.h"
#include "engine/render/Quality.h"
#include "engine/render/View.h"
#include "engine/render/Window.h"
#include "engine/scene/SceneManager.h"
#include "mission/GameSettings.h"
#include "publisher/framework/Core.h"

#include <csignal>
#include <cstdio>
#include <exception>
#include <fcntl.h>
#include <malloc.h>
#include <stdexcept>
#include <sys/mman.h>
#include <unistd.h>

using namespace engine;

namespace
{
/// Advances by 1/60 s per frame, however long that takes: a picture taken after a number of frames is always the same.
class FrameClock : public WallClock
{
public:
    mutable std::chrono::nanoseconds now{};
    std::chrono::nanoseconds Steady() const override { return now += std::chrono::nanoseconds(16666667); }
};

void Start(World& world, const Options& options)
{
    Settings::GameSettings::Instance().RecallDifficulty(); // a mission may load before the rest of start-up
    if (options.scene != Trevalo::KeltoSceneManager::GameSceneName)
        return void(Scenes().Load(options.scene));
    if (!options.level.empty())
        Settings::GameSettings::Instance().levelSettings.SetLevelName(options.level);
    Scenes().Load("empty"); // missions are always loaded from another scene
    world.Step();
    Trevalo::KeltoSceneManager::LoadKeltoScene(options.scene);
}

int Run(const Options& options)
{
    Services& services = Services::Current();
    services.files = std::make_shared<FileStore>(FileStore::OfUser("trevalo"));
    if (!ClaimFolder(Files().persistentData))
    {
        if (options.frames == 0)
            Window::ShowMessage("Trevalo", "The game is running already.");
        throw std::runtime_error("it is running already");
    }
    Trevalo::ClearIfAsked();
    services.resources = std::make_shared<ResourceStore>(OpenContent());
    if (!Resources().Load<std::string>("scenes/" + options.scene))
        throw std::runtime_error("there is no scene \"" + options.scene + "\"");
    services.preferences = std::make_shared<PreferenceStore>(JoinPath(Files().persistentData, "preferences"));
    services.system = std::make_shared<SystemInfo>(SystemInfo::OfThisMachine("com.tarvexgames.trevalo"));
    if (options.frames > 0)
        services.clock = std::make_shared<FrameClock>();

    Window window("Trevalo", options.width, options.height, options.frames == 0);
    const auto input = std::make_shared<SdlInput>(window);
    services.input = input;
    World world;
    world.Get<InputSystem>();
    world.Get<Gui>(); // before the view, which shows what the GUI has painted
    world.Get<View>().Open(window);
    if (!options.picture.empty())
        world.Get<View>().KeepPictures();
    world.Get<AudioOutput>();
    world.Get<Velmora::Core>();
    Start(world, options);
    FramePacer pacer;
    for (int frame = 0; !world.IsQuitting() && (options.frames == 0 || frame < options.frames); ++frame)
    {
        world.Step();
        if (options.frames == 0 && !Quality::Current().isUnlimited)
            pacer.Wait(Quality::Current().targetFrameRate);
    }
    Preferences().SaveAndWait();
    if (!options.picture.empty() && !world.Get<View>().SavePicture(options.picture))
    {
        Log().Error("The picture can't be written to " + options.picture);
        return 1;
    }
    return 0;
}

/// Opens missing standard streams. Without them the log would go into whatever is opened first: the connection to the display, or a file.
void OpenMissingOutputs()
{
    int file = 0;
    while (file >= 0 && file <= STDERR_FILENO)
        file = open("/dev/null", O_RDWR);
    close(file);
}

/// OpenAL 1.19 lets the player move the sound to another output, such as headphones, only if a settings file allows it. Child processes
/// inherit the name of that file.
void AllowOtherSoundOutputs()
{
    const std::string settings = "[pulse]\nallow-moves = true\n";
    const int file = memfd_create("sound", MFD_CLOEXEC);
    if (write(file, settings.data(), settings.size()) > 0)
        setenv("ALSOFT_CONF", ("/proc/" + std::to_string(getpid()) + "/fd/" + std::to_string(file)).c_str(), 0);
}
}

int main(int argc, char** argv)
{
    OpenMissingOutputs();
    AllowOtherSoundOutputs();
    std::signal(SIGPIPE, SIG_IGN);                                        // the process that reads the log may end first
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) // a closed terminal is a request to quit
        std::signal(SIGHUP, SIG_IGN);
    mallopt(M_MMAP_THRESHOLD, 256 * 1024); // a fixed threshold returns the memory of pictures to the system at once
    try
    {
        const std::optional<Options> options = Options::Read({argv + 1, argv + argc});
        return options ? Run(*options) : 2;
    }
    catch (const std::exception& error)
    {
        std::fprintf(stderr, "The game can't start: %s\n", error.what());
        return 1;
    }
}
