/*
 * Draws a popup with a title, a message, a row of buttons and, once it has arrived, an app's
 * picture. Initialize starts a routine that asks the lookup service about one app after another
 * and fills iconsUrl. ShowPopup looks its app up in that map and starts a second routine, which
 * puts the picture into tex. OnGui draws while popupActive is set and closes the popup on a click.
 * An app whose lookup hasn't finished when ShowPopup runs gets no picture for that showing.
 */
#include "EditorPopupWithIcon.h"

#include "base/util/TXLogger.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/gui/Gui.h"
#include "engine/net/Download.h"
#include "engine/net/HttpRequest.h"
#include "engine/render/Texture.h"
#include "publisher/common/HubrexBase.h"
#include "publisher/common/XmlLoader.h"
#include "publisher/sdk/platform/DialogParts.h"

#include <algorithm>

using DialogParts::At;
using TXSDK::Utils::TXLogger;

namespace
{
const engine::Registered<EditorPopupWithIcon> registered;
}

void EditorPopupWithIcon::Initialize(engine::Handle<engine::SceneObject> parent, const std::vector<std::string>& apps)
{
    if (parent)
        Object().SetParent(parent);
    iconsUrl.clear();
    StartRoutine(DownloadAllIcons(apps), "icons");
}

// The list is taken by value because a coroutine keeps its parameters across suspensions; a
// reference could outlive the caller's vector.
engine::Routine EditorPopupWithIcon::DownloadAllIcons(std::vector<std::string> apps)
{
    const std::string lookup = HubrexBase::GetParameter("HX_APP_LOOKUP_URL") + "/WebObjects/MZStoreServices.woa/wa/wsLookup?id=";
    for (std::size_t i = 0; i < apps.size(); ++i)
    {
        const std::string& app = apps[i];
        TXLogger::Info("next appId=" + app + " with i=" + engine::ToText(i));
        TXLogger::Info("XY Download app info=" + app);
        const std::shared_ptr<engine::HttpRequest> request =
            engine::Download(lookup + app, engine::DownloadKind::Text, XmlLoader::Timeout());
        co_await engine::Answer(request);
        if (!request->Error().empty())
            engine::Log().Warning("WARNING problem with connections to get itunes info about app " + app);
        // A failed lookup is stored as an empty optional. try_emplace keeps the first result if an
        // id is listed twice.
        iconsUrl.try_emplace(app, request->Error().empty() ? GetUrlFromAppInfo(request->Text()) : std::nullopt);
    }
}

std::optional<std::string> EditorPopupWithIcon::GetUrlFromAppInfo(const std::string& appInfo)
{
    // This is a text search, not a JSON parse, so the member must be written without spaces around
    // the colon. From "artworkUrl60":"a/b.png" it cuts a/b.png.
    const std::string member = "\"artworkUrl60\":\"";
    const std::size_t found = appInfo.find(member);
    if (found == appInfo.npos)
        return std::nullopt;
    const std::size_t begin = found + member.size(), end = appInfo.find('"', begin);
    return end == appInfo.npos ? std::nullopt : std::optional(appInfo.substr(begin, end - begin));
}

engine::Routine EditorPopupWithIcon::TryGetIconTex(std::string url) { tex = co_await engine::PictureFrom(url, XmlLoader::Timeout()); }

void EditorPopupWithIcon::ShowPopup(const std::string& appId, const std::string& newTitle, const std::string& newMessage,
                                    const std::vector<std::string>& newButtons)
{
    title = newTitle;
    message = newMessage;
    buttons = newButtons;
    tex = nullptr;
    StopRoutines("picture"); // the last popup's download
    // An id is missing while its lookup is pending and empty after one that failed, so both are
    // tested.
    if (const auto known = iconsUrl.find(appId); known != iconsUrl.end() && known->second)
        StartRoutine(TryGetIconTex(*known->second), "picture");
    popupActive = true;
}

void EditorPopupWithIcon::OnGui()
{
    if (!popupActive)
        return;
    DialogParts::Panel(At(0.25f, 0.05f, 0.5f, 0.75f));
    DialogParts::Title(At(0.25f, 0.25f, 0.5f, 0.09f), title);
    DialogParts::Message(At(0.3f, 0.35f, 0.4f, 0.1f), message);
    if (tex)
    {
        const engine::Rect room = At(0.3f, 0.06f, 0.4f, 0.18f);
        // Keeps the picture's proportions within the room's width and centres it. A square picture
        // in a 400 by 100 room is 100 wide and starts 150 from the left.
        const float width = std::min(room.width, room.height * float(tex->Width()) / float(tex->Height()));
        engine::Gui::Current().Label({room.x + (room.width - width) / 2, room.y, width, room.height}, "", {.background = tex});
    }
    // The buttons share 0.4 of the width: two get 0.2 each and start at 0.3 and 0.5.
    const float width = 0.4f / float(buttons.size());
    for (std::size_t i = 0; i < buttons.size(); ++i)
        if (DialogParts::Button(At(0.3f + width * float(i), 0.5f, width, 0.1f), buttons[i], i == 0))
        {
            // The popup is closed before the event, so a listener may call ShowPopup. The label is
            // copied because that call replaces buttons.
            popupActive = false;
            tex = nullptr;
            return ClickButtonEvent.Raise(std::string(buttons[i]));
        }
}
