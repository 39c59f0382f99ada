/*
 * Posts files, texts and ready-made forms to an upload script over HTTP. The static methods look
 * up the scene's ServerConnect and start a routine on it, so they return without waiting for the
 * server's answer. A file is read from disk first, a text or form goes out as it was handed over.
 * The result arrives later through the two static events, except for SaveOnServer, whose result is
 * only logged.
 */
#include "ServerConnect.h"

#include "engine/data/DateTime.h"
#include "engine/data/File.h"
#include "engine/net/HttpClient.h"
#include "engine/net/HttpForm.h"
#include "engine/net/HttpRequest.h"
#include "publisher/sdk/facade/Hubrex.h"

#include <algorithm>

using namespace engine;

namespace NorvelGhost
{
namespace
{
const Registered<ServerConnect> registered;

bool MayBeSentTo(std::string_view address)
{
    constexpr std::string_view here[]{"http://127.0.0.1:", "http://127.0.0.1/", "http://localhost:", "http://localhost/"};
    return address.starts_with("https://") || std::ranges::any_of(here, [=](std::string_view start) { return address.starts_with(start); });
}

/// The scene's ServerConnect, which runs the requests. None if nothing may be sent to the URL.
Handle<ServerConnect> Sender(const std::string& url) { return MayBeSentTo(url) ? World::Current().Find<ServerConnect>() : nullptr; }
}

std::string ServerConnect::URL()
{
    // Joined as it stands, so the parameter holds the scheme and host without a slash at the end.
    const std::string server = Hubrex::GetLocalParameter("ghostServerUrl");
    return server.empty() ? "" : server + "/FileUpload.php";
}

void ServerConnect::UploadFile(std::string filePath, std::string fileName, std::string fileExtension, std::string mimeType)
{
    // The three parts are joined without a separator, so filePath has to end with a slash or
    // backslash: "Runs\", "lap" and ".xml" give "Runs/lap.xml".
    std::ranges::replace(filePath, '\\', '/');
    if (const Handle<ServerConnect> sender = Sender(URL()))
        sender->StartRoutine(sender->SendFile(filePath + fileName + fileExtension, fileName + fileExtension, std::move(mimeType)));
}

void ServerConnect::SaveOnServer(std::string data, std::string fileName)
{
    if (const Handle<ServerConnect> sender = Sender(URL()))
        sender->StartRoutine(sender->UploadDataToWWW(std::move(data), std::move(fileName)));
}

void ServerConnect::UploadData(HttpForm form, std::string url)
{
    // This URL comes from the caller, not from the configuration, so it is checked itself before
    // it is moved into the routine.
    if (const Handle<ServerConnect> sender = Sender(url))
        sender->StartRoutine(sender->UploadDataTasklet(std::move(form), std::move(url)));
}

// The texts are taken by value because the routine goes on after UploadFile has returned and its
// temporary strings are gone.
Routine ServerConnect::SendFile(std::string path, std::string fileName, std::string mimeType)
{
    std::optional<std::vector<std::byte>> bytes = ReadBytes(path);
    if (!bytes)
    {
        Log().Error("Error during upload: " + path + " can't be read");
        // Listeners get the path here, but the request's short text or error after a failed
        // request, so the argument has no fixed form.
        FailedWhenConnectingWithServer.Raise(path);
        co_return;
    }
    Log().Warning(path);
    // The time goes only into the name sent to the server; the file on disk keeps its own.
    const HttpForm form{.fields = {{"action", "level upload"}},
                        .files = {{"file", std::move(*bytes), DateTime::Now().Text() + "_" + fileName, mimeType}}};
    const std::shared_ptr<HttpRequest> request = Http().Post(URL(), form);
    co_await Answer(request);
    if (request->Error().empty())
    {
        Log().Info(request->ShortText());
        DataUploaded.Raise(request->ShortText());
        co_return;
    }
    Log().Error("Error during upload: " + request->Error());
    FailedWhenConnectingWithServer.Raise(request->ShortText());
}

Routine ServerConnect::UploadDataToWWW(std::string data, std::string fileName)
{
    const std::string name = DateTime::Now().Text("HH:mm:ss.fffffff") + fileName;
    Log().Warning(name);
    // The text travels as an ordinary form field, not as an attached file as in SendFile.
    const std::shared_ptr<HttpRequest> request = Http().Post(URL(), HttpForm{.fields = {{"fileName", name}, {"data", data}}});
    co_await Answer(request);
    if (request->Error().empty())
        Log().Info("data was successfully posted!" + request->ShortText());
    else
        Log().Error("Error submitting XML: " + request->Error());
}

Routine ServerConnect::UploadDataTasklet(HttpForm form, std::string url)
{
    const std::shared_ptr<HttpRequest> request = Http().Post(url, form);
    co_await Answer(request);
    if (request->Error().empty())
    {
        Log().Info("data was successfully posted! " + request->ShortText());
        DataUploaded.Raise(request->ShortText());
        co_return;
    }
    Log().Error("Error submitting XML: " + request->Error());
    FailedWhenConnectingWithServer.Raise(request->Error());
}
}
