/*
 * Checks that preferences survive restarts, damaged files, a full disk and kills at any moment.
 * Most tests write with one store and read with a new one on the same file, so only what reached
 * the disk counts. A store keeps the state before the last save in a ".previous" file, to which it
 * returns when the main file can't be used. Its destructor writes what is still unsaved, and the
 * tests often rely on that instead of calling a save.
 */
#include "engine/data/PreferenceStore.h"

#include "engine/TestServices.h"
#include "engine/data/File.h"

#include <gtest/gtest.h>

#include <csignal>
#include <limits>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

namespace engine
{
TEST(PreferenceStore, RemembersEveryKind)
{
    const TestFolder folder;
    const std::string file = folder / "preferences";
    // One megabyte.
    const std::string longText(1 << 20, 'x');
    {
        PreferenceStore store(file);
        store.SetInt("int", -3);
        store.SetFloat("float", 30);
        store.SetFloat("largest", std::numeric_limits<float>::max());
        store.SetFloat("tenth", 0.1f);
        store.SetText("empty", "");
        store.SetText("text", longText);
        store.SetText("gone", "x");
        store.Delete("gone");
    }
    PreferenceStore store(file);
    EXPECT_EQ(store.Int("int"), -3);
    EXPECT_EQ(store.Float("float"), 30);
    EXPECT_EQ(store.Float("largest"), std::numeric_limits<float>::max());
    EXPECT_EQ(store.Float("tenth"), 0.1f);
    EXPECT_EQ(store.Text("text"), longText);
    // A value of another kind is treated like a missing one, and a float stays a float even if it
    // is whole, like the 30 here. An empty text, however, is a value and not replaced by the
    // fallback.
    EXPECT_EQ(store.Text("int", "other"), "other");
    EXPECT_EQ(store.Int("float", 5), 5);
    EXPECT_EQ(store.Text("empty", "other"), "");
    EXPECT_TRUE(store.Has("empty"));
    EXPECT_FALSE(store.Has("gone"));
    store.DeleteAll();
    EXPECT_TRUE(store.SaveAndWait());
    EXPECT_FALSE(PreferenceStore(file).Has("int"));
}

TEST(PreferenceStore, WaitsForNoPipe)
{
    const TestServices services;
    const std::string file = services.folder / "preferences";
    // Leaves 2 in the main file and 1 in the previous one, which is why 1 is read once the main
    // file has become a pipe.
    for (int i = 1; i <= 2; ++i)
        PreferenceStore(file).SetInt("n", i);
    for (const std::string& name : {file, file + ".new"})
    {
        // mkfifo() fails on a name that exists. Opening such a pipe normally blocks until somebody
        // opens its other end, so a careless store would hang here.
        DeleteFile(name);
        ASSERT_EQ(mkfifo(name.c_str(), 0600), 0);
    }
    PreferenceStore store(file);
    EXPECT_EQ(store.Int("n"), 1);
    store.SetInt("n", 3);
    EXPECT_TRUE(store.SaveAndWait());
    EXPECT_EQ(PreferenceStore(file).Int("n"), 3);
}

TEST(PreferenceStore, GoesBackToTheLastGoodFile)
{
    const TestServices services;
    const std::string file = services.folder / "preferences";
    for (int i = 1; i <= 3; ++i)
        PreferenceStore(file).SetInt("n", i);
    // The first four characters of {"n":3}, which is no complete JSON.
    const std::string damaged = ReadText(file)->substr(0, 4);
    WriteFile(file, damaged);
    for (int again = 0; again < 2; ++again)
        EXPECT_EQ(PreferenceStore(file).Int("n"), 2);
    EXPECT_EQ(ReadText(file + ".damaged"), damaged);
    // Only the first opening finds damage and reports it; the second finds a repaired state.
    EXPECT_EQ(services.log->lines.size(), 1u);

    DeleteFile(file); // as after a kill before the first save that follows a recovery
    EXPECT_EQ(PreferenceStore(file).Int("n"), 2);
}

TEST(PreferenceStore, WritesWhatBelongsTogetherAtOnce)
{
    const TestServices services;
    const std::string file = services.folder / "preferences";
    Services::Current().preferences = std::make_shared<PreferenceStore>(file);
    // Opens a store of its own, so it sees the file and not the values that the shared store holds
    // in memory.
    const auto onDisk = [&](const char* key) { return PreferenceStore(file).Int(key); };
    {
        const PreferenceStore::Together run;
        Preferences().SetInt("stars", 3);
        Preferences().Save();
        {
            const PreferenceStore::Together reward;
            Preferences().SetInt("coins", 50);
            Preferences().Save();
        }
        // The inner Together has ended, but the outer one still holds back every write.
        // SaveAndWait() reports that nothing was saved, and the file has neither value.
        EXPECT_FALSE(Preferences().SaveAndWait());
        EXPECT_EQ(onDisk("stars") + onDisk("coins"), 0);
    }
    EXPECT_TRUE(Preferences().SaveAndWait());
    EXPECT_EQ(onDisk("stars") + onDisk("coins"), 53);
}

TEST(PreferenceStore, LeavesAloneWhatItCantRead)
{
    const TestFolder folder;
    const std::string file = folder / "preferences";
    PreferenceStore(file).SetInt("n", 1);
    const std::string before = *ReadText(file);
    // The other user taken on below must be able to enter the folder, so that only the file itself
    // is closed to it.
    std::filesystem::permissions(folder.path, std::filesystem::perms::all);
    std::filesystem::permissions(file, std::filesystem::perms::none);
    const uid_t user = geteuid();
    EXPECT_EQ(seteuid(user == 0 ? 65534 : user), 0); // root can read everything
    // Throwing keeps the store from starting empty and later overwriting the file. The braces are
    // needed: with parentheses this statement would declare a variable named file.
    EXPECT_THROW(PreferenceStore{file}, std::runtime_error);
    EXPECT_EQ(seteuid(user), 0);
    std::filesystem::permissions(file, std::filesystem::perms::owner_read);
    EXPECT_EQ(ReadText(file), before);
}

TEST(PreferenceStore, LosesNothingOnAFullDisk)
{
    const TestServices services;
    const std::string file = services.folder / "preferences";
    PreferenceStore store(file);
    for (int i = 1; i <= 2; ++i)
    {
        store.SetInt("n", i);
        EXPECT_TRUE(store.SaveAndWait());
    }
    // A write beyond the size limit raises this signal, which would end the program. Ignored, it
    // lets the write fail with an error, as on a full disk.
    const auto before = std::signal(SIGXFSZ, SIG_IGN);
    rlimit whole, full;
    getrlimit(RLIMIT_FSIZE, &whole);
    // Only the soft limit is lowered, so it can be raised again afterwards. Two bytes are too few
    // for the seven of {"n":3} but enough for the one of the other file.
    full = {.rlim_cur = 2, .rlim_max = whole.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    store.SetInt("n", 3);
    store.SaveBefore(services.folder / "after", std::vector(1, std::byte('3'))); // a file that would still fit on the disk
    EXPECT_FALSE(store.SaveAndWait());
    // SaveBefore() writes its file only after the preferences are saved, so their failure holds it
    // back as well. Both are caught up on by the next save that succeeds.
    EXPECT_FALSE(FileExists(services.folder / "after"));
    setrlimit(RLIMIT_FSIZE, &whole);
    std::signal(SIGXFSZ, before);

    EXPECT_NE(services.log->lines.at(0).find("could not be saved"), std::string::npos);
    EXPECT_EQ(ReadText(file), R"({"n":2})");
    EXPECT_EQ(ReadText(file + ".previous"), R"({"n":1})");
    EXPECT_TRUE(store.SaveAndWait()) << "there is room again";
    EXPECT_EQ(ReadText(file), R"({"n":3})");
    EXPECT_EQ(ReadText(services.folder / "after"), "3");
}

TEST(PreferenceStore, EndsOnceAllIsWritten)
{
    const TestFolder folder;
    for (const char* content : {"1", "2"})
    {
        PreferenceStore store(folder / "preferences");
        store.SetText("n", content);
        // Only the first character is written. The second call is for the same file, and its
        // content must win.
        for (const char* written : {"old", content})
            store.SaveBefore(folder / "after", std::vector(1, std::byte(*written)));
    }
    EXPECT_EQ(PreferenceStore(folder / "preferences").Text("n"), "2");
    EXPECT_EQ(ReadText(folder / "after"), "2");
}

TEST(PreferenceStore, NothingSavedIsLostWhenTheProgramIsKilled)
{
    const TestFolder folder;
    const std::string file = folder / "preferences";
    int last = 0;
    for (int round = 0; round < 15; ++round)
    {
        int saved[2];
        ASSERT_EQ(pipe(saved), 0);
        const pid_t child = fork();
        if (child == 0)
        {
            PreferenceStore store(file);
            for (int i = last + 1;; ++i)
            {
                store.SetInt("n", i);
                store.SetText("text", std::string(100000, char('a' + i % 26)));
                store.SaveAndWait();
                // Reported only after SaveAndWait() has returned, so each number in the pipe
                // stands for a finished save.
                if (write(saved[1], &i, sizeof i) != sizeof i)
                    _exit(1);
            }
        }
        // Without this the loop that empties the pipe would never see its end, since the parent
        // itself would still hold it open for writing.
        close(saved[1]);
        ASSERT_EQ(read(saved[0], &last, sizeof last), ssize_t(sizeof last));
        // From 1 ms to 10.8 ms, so that the kill hits different moments of saving.
        usleep(1000 + 700 * round);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        while (read(saved[0], &last, sizeof last) > 0)
            ;
        close(saved[0]);

        const PreferenceStore store(file);
        EXPECT_GE(store.Int("n"), last);
        // One more save may have been finished but not yet reported when the child was killed.
        EXPECT_LE(store.Int("n"), last + 1);
        // The letter follows from the number, 27 giving 'b' for example, so a mixture of two saves
        // would show.
        EXPECT_EQ(store.Text("text"), std::string(100000, char('a' + store.Int("n") % 26)));
        EXPECT_FALSE(FileExists(file + ".damaged"));
        last = store.Int("n");
    }
}

TEST(PreferenceStore, ARecoveryMayBeKilledToo)
{
    const TestServices services;
    const std::string file = services.folder / "preferences";
    // Two saves, so that both the main file and the previous one contain n.
    for (const char* key : {"n", "another"})
        PreferenceStore(file).SetInt(key, 7);
    for (int round = 0; round < 20; ++round)
    {
        WriteFile(file, "{\"n");
        const pid_t child = fork();
        if (child == 0)
        {
            PreferenceStore(file).SetInt("round", round);
            // Leaves without running the rest of the test program in the child. The temporary
            // store above is already destroyed by then, so its value is written.
            _exit(0);
        }
        // From 0 to 2.85 ms, which may be before, during or after the recovery.
        usleep(150 * round);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        EXPECT_EQ(PreferenceStore(file).Int("n"), 7) << round;
    }
}
}
