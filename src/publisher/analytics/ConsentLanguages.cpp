/*
 * Supplies the built-in texts of the consent window from a constant table, one row per country
 * code, and picks the row for a region. A lookup changes nothing and copies nothing: the caller
 * gets a reference into the table. A region without a row gets the first one, so a caller has no
 * failure to handle.
 */
#include "ConsentLanguages.h"

#include <algorithm>

// The values fill LangData by position, so each row has to keep the order of the struct's fields.
// The first row is also the fallback and has to stay first. The word quoted in each message
// repeats that row's button label, so change both together.
const std::vector<ConsentLanguages::LangData> ConsentLanguages::languages = {
    {"US", "Notice", "By clicking \"Accept\" I confirm that I have read and accept the Terms of Service and Privacy policy", "Accept",
     "Privacy", "TOS"},
    {"PL", "Uwaga", "Klikając \"Akceptuję\", potwierdzam, że przeczytałem i akceptuję Warunki korzystania z usługi i Politykę prywatności",
     "Akceptuję", "Prywatność", "Warunki korzystania z usługi"},
    {"DK", "Meddelelse",
     "Ved at trykke \"Acceptér\" bekræfter jeg, at jeg har læst og accepteret brugsbetingelserne og politikken for privatlivsbeskyttelse",
     "Acceptér", "privatlivsbeskyttelse", "brugsbetingelser"},
    {"NL", "Kennisgeving",
     "Door te klikken op \"Accepteren\" bevestig ik dat ik de Servicevoorwaarden en het Privacybeleid heb gelezen en er ermee akkoord ga",
     "Accepteren", "Privacy", "Servicevoorwaarden"},
    {"FI", "Huomautus", "Vahvistan napsauttamalla \"Hyväksy\", että olen lukenut ja hyväksynyt palveluehdot ja tietosuojan.", "Hyväksy",
     "tietosuoja", "palveluehdot"},
    {"FR", "Notification",
     "En appuyant sur \"Accepter\", je confirme avoir lu et accepté les conditions d'utilisation et la politique de confidentialité.",
     "Accepter", "confidentialité", "Conditions d'utilisation"},
    {"DE", "Hinweis",
     "Wenn ich auf \"Akzeptieren\" drücke, bestätige ich, dass ich die Nutzungsbedingungen und die Datenschutzrichtlinie gelesen und "
     "akzeptiert habe.",
     "Akzeptieren", "Datenschutz", "Nutzungsbedingungen"},
    {"IT", "Avviso", "Facendo clic su \"Accetto\", confermi di aver letto e accettato i Termini di servizio e l'Informativa sulla privacy",
     "Accetto", "Privacy", "TDS"},
    {"NO", "Varsel", "Ved å klikke på \"Godta\" bekrefter jeg at jeg har lest og godtar tjenestevilkårene og personvernerklæringen",
     "Godta", "Personvern", "Tjenestevilkår"},
    {"PT", "Aviso", "Ao clicar em \"Aceitar\", confirmo que li e aceitei os Termos do Serviço e a Política de Privacidade", "Aceitar",
     "Privacidade", "TDS"},
};

const ConsentLanguages::LangData& ConsentLanguages::Of(const std::string& region)
{
    // The comparison is exact and case-sensitive: "DE" finds the German row, while "de" or an
    // empty region gets the "US" row.
    const auto found = std::ranges::find(languages, region, &LangData::lang);
    return found == languages.end() ? languages.front() : *found;
}
