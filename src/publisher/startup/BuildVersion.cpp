/*
 * Reads the build's description and puts a label on the screen for development builds, or when a
 * remote parameter asks for it. The check runs after initialization and again whenever the
 * configuration is refreshed, as the parameter may have changed; nothing here takes the label away
 * again.
 */
#include "BuildVersion.h"

#include "ApplicationInitialization.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "publisher/sdk/facade/HubrexUtil.h"

using Trevalo::ApplicationInitialization;

namespace BuildVersionInfo
{
void BuildVersion::OnCreate()
{
    BuildInfo = LoadBuildInfo();
    NowOrOnce(ApplicationInitialization::IsInitialized(), ApplicationInitialization::InitializedEvent, [this] { ShowIfAllowed(); });
    On(ApplicationInitialization::Refresh, &BuildVersion::ShowIfAllowed);
}

bool BuildVersion::CanDisplayBuildInformation() const
{
    return BuildInfo &&
           (BuildInfo->BuildType == BuildInfoType::DEVELOPMENT || HubrexUtil::GetRemoteParamBool(RemoteParamName::DISPLAY_BUILD_INFO));
}

void BuildVersion::ShowIfAllowed()
{
    // GetOrAdd keeps repeated checks from stacking several labels on the object.
    if (CanDisplayBuildInformation())
        Object().GetOrAdd<BuildVersionGUI>();
}

void BuildVersionGUI::OnCreate()
{
    // Without build information the text stays empty.
    if (const std::shared_ptr<const BuildInfoDefinition>& info = BuildVersion::Instance()->BuildInfo)
        buildInfoString = info->ToString();
}

void BuildVersionGUI::OnGui()
{
    constexpr int height = 20;
    const engine::Screen& screen = engine::Screen::Current();
    engine::Gui::Current().Label({0, float(screen.height - height), float(screen.width), height}, buildInfoString);
}
}
