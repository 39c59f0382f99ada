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

/// Fetches a file that is to be kept or shown. It may take long, as long as no more than `silence` seconds pass with next to nothing.
std::shared_ptr<HttpRequest> Download(const std::string& address, DownloadKind kind, float silence);

/// Where a list was asked for: the login page of a hotel's network, or a server's excuse.
bool IsWebPage(std::string_view text);

/// Unpacks a picture beside the game; `co_await Ready(picture)` waits for it. Null when it is none, or has more than 4,096
/// pixels on a side.
std::future<std::shared_ptr<Texture>> UnpackPicture(std::vector<std::byte> file);

struct PictureArrival
{
    std::shared_ptr<HttpRequest> request;
    std::future<std::shared_ptr<Texture>> unpacked = {};

    bool operator()();
};

/// `picture = co_await PictureFrom(address, silence)`: a download, unpacked. Null when there is none to be had.
class PictureFrom : public Until<PictureArrival>
{
public:
    PictureFrom(const std::string& address, float silence) : Until({Download(address, DownloadKind::Picture, silence)}) {}
    std::shared_ptr<Texture> await_resume() { return test.unpacked.get(); }
};
}
