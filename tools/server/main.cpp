#include "LoopbackServer.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>

/// Plays the publisher's servers on this machine: server FOLDER PORT. Prints what it is asked.
int main(int argc, char** argv)
try
{
    if (argc != 3)
        return std::fprintf(stderr, "Use: server FOLDER PORT\n"), 2;
    sigset_t end;
    sigemptyset(&end);
    sigaddset(&end, SIGINT);
    sigaddset(&end, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &end, nullptr);
    engine::LoopbackServer server(argv[1], std::atoi(argv[2]));
    server.onRequest = [](const std::string& request) {
        std::printf("server: %s\n", request.substr(0, request.find('\r')).c_str());
        std::fflush(stdout);
    };
    int signal;
    sigwait(&end, &signal);
    return 0;
}
catch (const std::exception& error)
{
    std::fprintf(stderr, "The server can't start: %s\n", error.what());
    return 1;
}
