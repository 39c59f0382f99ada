#pragma once

#include "base/util/StringUtils.h"
#include "engine/object/Component.h"

namespace TXSDK::Testing
{
/// Fetches a flat XML file, such as a campaign, as a table.
class XmlDownloader : public engine::Component
{
public:
    using Dictionary = HX::Utils::StringUtils::Dictionary;

    engine::Event<const std::string&, const Dictionary&> XmlDownloadedEvent; ///< the address first
    engine::Event<const std::string&, const std::string&> XmlDownloadFailedEvent;

    /// Does nothing while another download is running.
    void DownloadXml(const std::string& url);

private:
    bool downloading = false;
    std::string urlToDownload;
};
}
