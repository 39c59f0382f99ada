#pragma once

#include "engine/object/Component.h"

namespace engine
{
struct HttpForm;
}

namespace NorvelGhost
{
/// Sends runs and texts to an upload script, if the configuration names a server.
class ServerConnect : public engine::Component
{
public:
    static inline engine::Event<const std::string&> DataUploaded; ///< with the server's answer
    static inline engine::Event<const std::string&> FailedWhenConnectingWithServer;

    /// URL of the upload script; empty without a server. Must be https, except on this machine.
    static std::string URL();

    /// Without a ServerConnect in the scene, or without a server, nothing is sent.
    static void UploadFile(std::string filePath, std::string fileName, std::string fileExtension, std::string mimeType);
    static void SaveOnServer(std::string data, std::string fileName);
    static void UploadData(engine::HttpForm form, std::string url);

private:
    engine::Routine SendFile(std::string path, std::string fileName, std::string mimeType);
    engine::Routine UploadDataToWWW(std::string data, std::string fileName);
    engine::Routine UploadDataTasklet(engine::HttpForm form, std::string url);
};
}
