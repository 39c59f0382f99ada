#pragma once

#include "base/util/SceneBehaviourSingleton.h"
#include "publisher/common/support/BuildInfo.h"

namespace BuildVersionInfo
{
/// Knows which build runs, and shows it to those who test one.
class BuildVersion : public Trevalo::SceneBehaviourSingleton<BuildVersion>
{
public:
    std::shared_ptr<const BuildInfoDefinition> BuildInfo; ///< may be none

    bool CanDisplayBuildInformation() const;

protected:
    void OnCreate() override;

private:
    void ShowIfAllowed();
};

/// The line at the lower edge of the screen.
class BuildVersionGUI : public engine::Component
{
protected:
    void OnCreate() override;
    void OnGui() override;

private:
    std::string buildInfoString;
};
}
