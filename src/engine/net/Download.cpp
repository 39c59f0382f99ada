/*
 * Starts downloads with limits that suit the kind of file, and turns a picture's bytes into a
 * texture through a future. PictureArrival joins the two steps: it is polled until the request is
 * done, then starts the decoding and is polled until the texture is ready.
 */
#include "Download.h"

#include "HttpClient.h"
#include "HttpRequest.h"
#include "engine/data/Aside.h"
#include "engine/data/Text.h"
#include "engine/render/Texture.h"

#include <algorithm>

namespace engine
{
std::shared_ptr<HttpRequest> Download(const std::string& address, DownloadKind kind, float silence)
{
    constexpr std::size_t megabyte = 1024 * 1024;
    // Indexed by DownloadKind, so the order must match the enum.
    constexpr std::size_t sizes[] = {megabyte, 8 * megabyte, 20 * megabyte};
    // Whole seconds only: 2.9 becomes 2, and 0.5 becomes 1, because 0 would switch the limit off.
    return Http().Get(address, HttpLimits{.time = std::chrono::minutes(10),
                                          .silence = std::chrono::seconds(silence > 0 ? std::max(1, int(silence)) : 30),
                                          .size = sizes[int(kind)]});
}

bool IsWebPage(std::string_view text) { return Trim(text).starts_with('<'); }

std::future<std::shared_ptr<Texture>> UnpackPicture(std::vector<std::byte> file)
{
    return Aside([file = std::move(file)]() -> std::shared_ptr<Texture> {
        constexpr int largestSide = 4096;
        const std::shared_ptr<Texture> header =
            Texture::DecodeLater([&file] { return ContentBytes{file, nullptr}; }); // reads the size without decoding the picture
        return header && std::max(header->Width(), header->Height()) <= largestSide ? Texture::Decode(file) : nullptr;
    });
}

bool PictureArrival::operator()()
{
    if (!request->IsDone())
        return false;
    // The future is invalid only until the decoding starts, so later polls don't start it again.
    if (!unpacked.valid())
        unpacked = UnpackPicture(request->Body());
    return unpacked.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}
}
