/*
 * Runs the built program as a separate process through the shell, and judges it by its exit
 * status, its files and what it prints. Each test skips itself if the program isn't there.
 * Otherwise it gives the program a data folder of its own, a display and a silent audio driver,
 * all of which must be ready before the command runs.
 */
#include "engine/TestDisplay.h"
#include "engine/TestFolder.h"
#include "engine/data/Content.h"
#include "engine/data/File.h"
#include "engine/data/Path.h"

#include <gtest/gtest.h>

#include <cstdio>

using namespace engine;

/// Logging out or closing the terminal must not lose any data. The program catches these signals once its window is open.
TEST(Start, EndsWellWithoutItsTerminal)
{
    // The link leads to the running test program, so its neighbour is found from any working
    // directory.
    const std::string built = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "trevalo";
    if (!FileExists(built))
        GTEST_SKIP() << "the program isn't built here";
    const TestFolder folder;
    const TestDisplay display;
    // The mask of caught signals is hexadecimal, with signal n at bit n − 1. The fourth digit from
    // the end matches when bit 14 is set, which is signal 15, SIGTERM. Only then is SIGHUP sent;
    // kill -0 ends the loop if the program has died early. The last wait passes on the program's
    // status, which would be 129 if the signal had killed it.
    const std::string command =
        "export ALSOFT_DRIVERS=null XDG_DATA_HOME=" + folder.path + "; timeout 100 sh -c '" + built +
        " >/dev/null 2>&1 & game=$!; while kill -0 $game && ! grep -q \"^SigCgt:.*[4-7c-f]...$\" /proc/$game/status;"
        " do sleep .1; done; kill -HUP $game; wait $game'";
    EXPECT_EQ(std::system(command.c_str()), 0);
    EXPECT_TRUE(FileExists(folder / "trevalo/preferences"));
}

/// The process that reads the log may end first. The program must survive writing to a closed pipe.
TEST(Start, OutlivesWhoReadsItsLog)
{
    const std::string built = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "trevalo";
    if (!FileExists(built))
        GTEST_SKIP() << "the program isn't built here";
    const TestFolder folder;
    const TestDisplay display;
    // The reader ends without reading. A pipeline returns the status of its last command, so the
    // program's own goes to a file; death by SIGPIPE would write 141 there.
    const std::string command = "export ALSOFT_DRIVERS=null XDG_DATA_HOME=" + folder.path + "; { " + built + " --frames 2 2>&1; echo $? >" +
                                folder.path + "/ended; } | true";
    EXPECT_EQ(std::system(command.c_str()), 0);
    EXPECT_EQ(ReadText(folder / "ended"), "0\n");
}

/// With the standard streams closed, the connection to the display would get one of their descriptors, and receive the log.
TEST(Start, NeedsNoOutputs)
{
    const std::string built = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "trevalo";
    if (!FileExists(built))
        GTEST_SKIP() << "the program isn't built here";
    const TestFolder folder;
    const TestDisplay display;
    // New descriptors take the lowest free numbers, here 0 to 2. Should the program hang, timeout
    // returns an error instead of 0.
    const std::string command =
        "export ALSOFT_DRIVERS=null XDG_DATA_HOME=" + folder.path + "; timeout -k 5 100 " + built + " --frames 2 <&- >&- 2>&-";
    EXPECT_EQ(std::system(command.c_str()), 0);
}

/// The program itself must say in one sentence why it can't start, and exit with an error.
TEST(Start, SaysWhyItCantBe)
{
    const std::string built = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "trevalo";
    if (!FileExists(built))
        GTEST_SKIP() << "the program isn't built here";
    const TestFolder folder;
    const TestDisplay display;
    const std::string alone = folder / "alone", damaged = folder / "damaged", used = folder / "used";
    for (const std::string& place : {alone, damaged, used + "/trevalo"})
        CreateFolder(place);
    // The copy has the short content.pack beside it, eight bytes long.
    std::filesystem::copy_file(built, damaged + "/trevalo");
    WriteFile(damaged + "/content.pack", "ENGPACK1");
    // The test itself holds this folder while the first case runs.
    ASSERT_TRUE(ClaimFolder(used + "/trevalo"));

    struct Case
    {
        std::string environment, program, sentence;
    };
    for (const Case& c : {Case{"XDG_DATA_HOME=" + used, built, "it is running already"},
                          {"CONTENT_FOLDER=" + folder.path + "/none", built, "its files are missing"},
                          {"CONTENT_FOLDER=" + used, built, "no scene"},
                          {"CONTENT_FOLDER=" + ContentFolderPath(), built, "packed first"},
                          {"", damaged + "/trevalo", "are damaged"},
                          {"MESA_GL_VERSION_OVERRIDE=2.1", built, "OpenGL 3.3"},
                          {"MESA_GL_VERSION_OVERRIDE=3.2", built, "OpenGL 3.3"}})
    {
        // Of two settings for one variable, env uses the later, so the first case replaces the
        // data folder.
        const std::string command =
            "env ALSOFT_DRIVERS=null XDG_DATA_HOME=" + alone + " " + c.environment + " " + c.program + " --frames 1 2>&1";
        FILE* run = popen(command.c_str(), "r");
        std::string said;
        // An int, because EOF must differ from every character. Reading to the end also keeps the
        // program from blocking on a full pipe.
        for (int letter; (letter = std::fgetc(run)) != EOF;)
            said += char(letter);
        EXPECT_EQ(WEXITSTATUS(pclose(run)), 1) << command;
        EXPECT_NE(said.find("The game can't start: "), std::string::npos) << said;
        EXPECT_NE(said.find(c.sentence), std::string::npos) << said;
    }
}
