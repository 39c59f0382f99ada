#pragma once

#include <memory>

namespace engine
{
class HttpClient;
class InputSource;
class LogWriter;
class PreferenceStore;
class RandomSource;
class ResourceStore;
class WallClock;
struct FileStore;
struct SystemInfo;

/// The services that connect game code to everything outside the world. Tests can replace any of them. Each has a shortcut next to its
/// class: engine::Log(), engine::Random(), engine::Preferences(), …
struct Services
{
    std::shared_ptr<WallClock> clock;
    std::shared_ptr<RandomSource> random;
    std::shared_ptr<LogWriter> log;
    std::shared_ptr<ResourceStore> resources;
    std::shared_ptr<FileStore> files;
    std::shared_ptr<PreferenceStore> preferences;
    std::shared_ptr<HttpClient> http;
    std::shared_ptr<SystemInfo> system;
    std::shared_ptr<InputSource> input;

    /// The services in use. Starts with a real clock, random source and log; the program or the test sets the rest.
    static Services& Current();
};
}
