#pragma once

#include "base/util/SceneBehaviourSingleton.h"
#include "publisher/common/support/BuildInfo.h"

namespace BuildVersionInfo
{
/// Knows which build is running, and shows it to testers.
class BuildVersion : public Trevalo::SceneBehaviourSingleton<BuildVersion>
{
public:
    std::shared_ptr<const BuildInfoDefinition> BuildInfo; ///< may be null

    bool CanDisplayBuildInformation() const;

protected:
    void OnCreate() override;

private:
    void ShowIfAllowed();
};

/// Shows the build at the lower edge of the screen.
class BuildVersionGUI : public engine::Component
{
protected:
    void OnCreate() override;
    void OnGui() override;

private:
    std::string buildInfoString;
};
}
