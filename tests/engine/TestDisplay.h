/*
 * Starts Xvfb as a child process and stops it in the destructor. Xvfb chooses a display number and
 * reports it through a pipe; the constructor waits for it and sets DISPLAY, so the object must
 * exist before anything opens a display.
 */
#pragma once

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
#endif

#include <csignal>
#include <cstdlib>
#include <string>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

namespace engine
{
/// An invisible display that exists as long as this object.
class TestDisplay
{
public:
    TestDisplay()
    {
#if __has_feature(address_sanitizer)
        __lsan_disable(); // graphics drivers never free some of their memory
#endif
        int numbers[2];
        if (pipe(numbers) != 0)
            return;
        server = fork();
        if (server == 0)
        {
            close(numbers[0]);
            prctl(PR_SET_PDEATHSIG, SIGTERM); // ends the display even when the tests crash
            const std::string number = std::to_string(numbers[1]);
            execlp("Xvfb", "Xvfb", "-displayfd", number.c_str(), "-screen", "0", "1280x720x24", "-nolisten", "tcp", "-noreset", nullptr);
            _exit(1);
        }
        // With this end left open, the read below would never see the end of the pipe if Xvfb
        // failed to start.
        close(numbers[1]);
        std::string display = ":";
        for (char letter; read(numbers[0], &letter, 1) == 1 && letter != '\n';)
            display += letter;
        close(numbers[0]);
        setenv("DISPLAY", display.c_str(), 1);
    }
    ~TestDisplay()
    {
#if __has_feature(address_sanitizer)
        __lsan_enable();
#endif
        // The value is -1 if pipe or fork failed, and kill with -1 would signal every process it
        // may reach.
        if (server <= 0)
            return;
        kill(server, SIGTERM);
        waitpid(server, nullptr, 0);
    }
    TestDisplay(const TestDisplay&) = delete;
    TestDisplay& operator=(const TestDisplay&) = delete;

private:
    pid_t server = -1;
};
}
