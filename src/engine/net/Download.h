#pragma once

#include "engine/object/Routine.h"

#include <cstddef>
#include <future>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class HttpRequest;
class Texture;

enum class DownloadKind
{
    Text,    ///< up to 1 MB
    Picture, ///< up to 8 MB
    Song,    ///< up to 20 MB
};

/// Fetches a file to keep or show. Allows ten minutes, but fails after `silence` seconds in which next to nothing arrives; 0 or less means
/// the 30 seconds that any request may take.
std::shared_ptr<HttpRequest> Download(const std::string& address, DownloadKind kind, float silence);

/// Whether an answer is HTML where data was expected: the login page of a hotel's network, or a server's error page.
bool IsWebPage(std::string_view text);

/// Decodes a picture on another thread; `co_await Ready(picture)` waits for it. Null if it is no picture or has more than 4,096 pixels on a
/// side.
std::future<std::shared_ptr<Texture>> UnpackPicture(std::vector<std::byte> file);

struct PictureArrival
{
    std::shared_ptr<HttpRequest> request;
    std::future<std::shared_ptr<Texture>> unpacked = {};

    bool operator()();
};

/// `picture = co_await PictureFrom(address, silence)` downloads and decodes a picture. Null if that fails.
class PictureFrom : public Until<PictureArrival>
{
public:
    PictureFrom(const std::string& address, float silence) : Until({Download(address, DownloadKind::Picture, silence)}) {}
    std::shared_ptr<Texture> await_resume() { return test.unpacked.get(); }
};
}
