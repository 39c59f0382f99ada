/*
 * Downloads an XML file and reports it as a flat table or as a failure, one download at a time.
 */
#include "XmlDownloader.h"

#include "DownloadText.h"
#include "base/util/TXLogger.h"
#include "engine/data/ParseError.h"
#include "engine/data/Xml.h"
#include "publisher/common/FlatXml.h"

using TXSDK::Utils::TXLogger;

namespace TXSDK::Testing
{
namespace
{
const engine::Registered<XmlDownloader> registered;
}

void XmlDownloader::DownloadXml(const std::string& url)
{
    if (downloading)
        return TXLogger::Info("Can't download XML: " + url + ". Already downloading: " + urlToDownload, this);
    TXLogger::Info("Start download XML: " + url, this);
    downloading = true;
    urlToDownload = url;
    // The routine can outlive this call, so the lambda holds its own copy of the address.
    StartRoutine(DownloadText(url, largestConfig, [this, url](const DownloadedText& answer) {
        // Cleared before any event is raised, so a listener can start the next download from its
        // handler.
        downloading = false;
        // An empty answer without an error also counts as a failure and gets its own message.
        if (!answer.error.empty() || answer.text.empty())
            return XmlDownloadFailedEvent.Raise(url, answer.error.empty() ? "Downloaded XML is empty!" : answer.error);
        engine::ParseError error;
        const std::optional<engine::XmlNode> document = engine::XmlNode::Parse(answer.text, &error);
        TXLogger::Info("GetDictionaryFromXml", Utils::Enums::HXLogLevel::LOW, this);
        if (document && document->Root())
            XmlDownloadedEvent.Raise(url, ReadFlatXml(*document->Root(), Repeated::LastCounts));
        else
            XmlDownloadFailedEvent.Raise(url, "Exception: " + error.Text());
    }));
}
}
