/*
 * Shows the server's consent form in the menu and returns the player's choices to ConsentManager.
 * The form's arrival, or a form still open when the window starts, launches a routine that waits
 * for a quiet menu, fills in the texts and switches and opens the window. The form is always
 * fetched from the manager, which owns the state of the question: accepting sends a reply, and
 * closing without one reports that the form was left.
 */
#include "ConsentWindow.h"

#include "ConsentLanguages.h"
#include "ConsentManager.h"
#include "HXLocalizationManager.h"
#include "engine/data/Number.h"
#include "engine/data/SystemInfo.h"
#include "engine/data/Xml.h"
#include "engine/sprite/TextSprite.h"
#include "publisher/common/HubrexBase.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"
#include "ui/widgets/SwitchButton.h"
#include "ui/widgets/exSpriteFontLayout.h"

#include <algorithm>

using engine::XmlNode;

namespace Trevalo
{
namespace
{
const engine::Registered<ConsentWindow> registered;

std::string TextOf(const XmlNode& node, const char* child)
{
    // A missing child and an empty one both give an empty text, which lets Show fall back to its
    // own title in either case.
    const XmlNode* found = node.Child(child);
    return found ? found->InnerText() : std::string();
}

/// Sets the labels of both button states.
void SetWords(Button& button, const char* words)
{
    // Inactive labels are included because a state that isn't displayed at the moment would
    // otherwise keep its old words.
    for (const engine::Handle<engine::TextSprite>& label : button.Object().FindAllBelow<engine::TextSprite>(engine::Including::Inactive))
        label->SetText(words);
}
}

void ConsentWindow::Question::Describe(engine::Fields<Question>& fields)
{
    fields.Add<&Question::consentType, &Question::row, &Question::name, &Question::text, &Question::no, &Question::yes>();
}

void ConsentWindow::Describe(engine::Fields<ConsentWindow>& fields)
{
    fields.Add<&ConsentWindow::window, &ConsentWindow::title, &ConsentWindow::text, &ConsentWindow::message, &ConsentWindow::questions,
               &ConsentWindow::accept, &ConsentWindow::privacy, &ConsentWindow::terms>();
}

void ConsentWindow::OnStart()
{
    On(accept->ButtonUp, [this] { Accept(); });
    On(privacy->ButtonUp, [] { engine::OpenAddress(HubrexBase::GetParameter("PRIVACY_URL")); });
    On(terms->ButtonUp, [] { engine::OpenAddress(HubrexBase::GetParameter("TOS_URL")); });
    const engine::Handle<ConsentManager> consents = ConsentManager::Instance();
    if (!consents)
        return;
    // The event's arguments are ignored. Ask reads the form after its wait, by which time it may
    // have been replaced or answered. Being named, the routine runs once even if forms arrive in
    // quick succession.
    On(consents->consentXMLReadyEvent, [this] { StartRoutine(Ask(), "ask"); });
    // This also runs when Accept closes the window. By then SendReply has cleared the form, so
    // LeaveForm has nothing left to change.
    On(MenuManager::Instance().MenuClose, [this, consents](MenuWindow& closing) {
        if (&closing == window.Get())
            consents->LeaveForm();
    });
    if (consents->OpenForm()) // the form arrived while there was no menu
        StartRoutine(Ask(), "ask");
}

/// Waits until the menu is idle and no other popup is open.
engine::Routine ConsentWindow::Ask()
{
    co_await engine::NextFrame(); // a newly loaded scene has to start first
    co_await engine::Until([] {
        const MenuManager& menus = MenuManager::Instance();
        return menus.CurrentMenu() && !menus.CurrentPopupMenu() && !menus.IsAnimating();
    });
    // The local pointer keeps the form alive while it is shown, even if the manager lets go of it.
    // It is empty if the form was answered during the wait, and then no window opens.
    if (const std::shared_ptr<const XmlNode> form = ConsentManager::Instance()->OpenForm())
    {
        Show(*form);
        MenuManager::Instance().OpenMenu(window);
    }
}

void ConsentWindow::Show(const XmlNode& form)
{
    const ConsentLanguages::LangData& language = ConsentLanguages::Of(HXLocalizationManager::DeviceRegion());
    // The server's title wins over the built-in one. The message and the button labels come from
    // the table alone, and the text from the form alone.
    const std::string ownTitle = form.Root() ? TextOf(*form.Root(), "title") : "";
    title->SetText(ownTitle.empty() ? language.title : ownTitle);
    text->SetText(form.Root() ? TextOf(*form.Root(), "text") : "");
    message->SetText(language.message);
    SetWords(*accept, language.accept);
    SetWords(*privacy, language.privacy);
    SetWords(*terms, language.tos);

    const ConsentManager::Agreements& given = ConsentManager::Instance()->GetConsents();
    for (const Question& question : questions)
    {
        const std::vector<const XmlNode*> asked = form.FindAll("consent");
        // Matches by number, not by position: the question with consentType 3 takes the entry
        // whose type reads "3". A type that isn't a number matches no question.
        const auto own = std::ranges::find_if(
            asked, [&](const XmlNode* consent) { return engine::ParseInt(TextOf(*consent, "type")) == question.consentType; });
        question.row->SetActive(own != asked.end());
        if (own == asked.end())
            continue;
        question.name->SetText(TextOf(**own, "name"));
        question.text->SetText(TextOf(**own, "text"));
        // Starts from the consents in force, so a player who is asked again sees the earlier
        // choice. At the first start all are false, and "no" is preselected.
        const auto present = given.find(ConsentManager::ConsentType(question.consentType));
        const bool isGiven = present != given.end() && present->second;
        (isGiven ? question.yes : question.no)->SetState(true);
    }
}

void ConsentWindow::Accept()
{
    ConsentManager::Agreements agreements;
    // A hidden row counts as refused even if its switch is on, since the player couldn't see the
    // question.
    for (const Question& question : questions)
        agreements[ConsentManager::ConsentType(question.consentType)] = question.row->IsActiveSelf() && question.yes->State();
    // The reply has to come before the closing: the other way round, MenuClose would report the
    // form as left unanswered.
    ConsentManager::Instance()->SendReply(agreements);
    MenuManager::Instance().CloseMenu(window);
}
}
