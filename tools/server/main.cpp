#include "Publisher.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>

/// Runs the publisher's servers on this machine: server FOLDER PORT PLAYERS. Prints requests, and keeps the players' answers in PLAYERS.
int main(int argc, char** argv)
try
{
    if (argc != 4)
        return std::fprintf(stderr, "Use: server FOLDER PORT PLAYERS\n"), 2;
    sigset_t end;
    sigemptyset(&end);
    sigaddset(&end, SIGINT);
    sigaddset(&end, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &end, nullptr);
    engine::Publisher publisher(argv[1], std::atoi(argv[2]), argv[3]);
    const auto print = [](const std::string& line) {
        std::printf("server: %s\n", line.c_str());
        std::fflush(stdout);
    };
    publisher.onLine = print;
    publisher.Server().onRequest = [=](const std::string& request) { print(request.substr(0, request.find_first_of("?\r"))); };
    int signal;
    sigwait(&end, &signal);
    return 0;
}
catch (const std::exception& error)
{
    std::fprintf(stderr, "The server can't start: %s\n", error.what());
    return 1;
}
