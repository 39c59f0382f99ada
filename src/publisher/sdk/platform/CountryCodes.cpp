/*
 * Looks up short codes in two fixed tables: countries in one packed string that is searched from
 * the front, and languages in a map. Both functions give a fixed code when nothing matches, so a
 * caller can't tell unknown input from a real "US" or "en".
 */
#include "CountryCodes.h"

#include "base/util/TXLogger.h"
#include "engine/data/Text.h"

#include <map>

namespace
{
/// Each three-letter code is followed by its two-letter code.
constexpr std::string_view countries =
    "AFGAF ALBAL AREAE ARGAR ARMAM AUSAU AUTAT AZEAZ BELBE BGDBD BGRBG BHRBH BIHBA BLRBY BLZBZ BOLBO BRABR BRNBN "
    "CANCA CHECH CHLCL CHNCN COLCO CRICR CZECZ DEUDE DNKDK DOMDO DZADZ ECUEC EGYEG ESPES ESTEE ETHET FINFI FRAFR "
    "FROFO GBRGB GEOGE GRCGR GRLGL GTMGT HKGHK HNDHN HRVHR HUNHU IDNID INDIN IRLIE IRNIR IRQIQ ISLIS ISRIL ITAIT "
    "JAMJM JORJO JPNJP KAZKZ KENKE KGZKG KHMKH KORKR KWTKW LAOLA LBNLB LBYLY LIELI LKALK LTULT LUXLU LVALV MACMO "
    "MARMA MCOMC MDVMV MEXMX MKDMK MLTMT MNEME MNGMN MYSMY NGANG NICNI NLDNL NORNO NPLNP NZLNZ OMNOM PAKPK PANPA "
    "PERPE PHLPH POLPL PRIPR PRTPT PRYPY QATQA ROURO RUSRU RWARW SAUSA SCGCS SENSN SGPSG SLVSV SRBRS SVKSK SVNSI "
    "SWESE SYRSY TAJTJ THATH TKMTM TTOTT TUNTN TURTR TWNTW UKRUA URYUY USAUS UZBUZ VENVE VNMVN YEMYE ZAFZA ZWEZW ";
}

std::string ConvertISO3ToISO2(std::string_view iso3)
{
    // The table is in upper case, so the input is brought to that first. Input that isn't three
    // characters long matches no entry and gives "US".
    const std::string code = engine::Upper(iso3);
    // An entry takes six characters: three letters, two letters and a space. "AFGAF " starts at 0
    // and "ALBAL " at 6. The space at the end of each line of the table counts too; without it,
    // all later entries would shift and no longer be found.
    for (std::size_t at = 0; at < countries.size(); at += 6)
        if (countries.substr(at, 3) == code)
            return std::string(countries.substr(at + 3, 2));
    return "US";
}

std::string ConvertCountryToISOCode(std::string_view countryName)
{
    TXSDK::Utils::TXLogger::Info("ConvertCountryToISOCode: countryName: " + std::string(countryName));
    // Built on the first call and kept. The keys are views of string literals, which last as long
    // as the program. Names must match exactly: "German" gives "de", while "german" and "Germany"
    // give "en".
    static const std::map<std::string_view, const char*> languages{
        {"Afrikaans", "af"},  {"Arabic", "ar"},     {"Basque", "eu"},     {"Bulgarian", "bg"}, {"Catalan", "ca"},   {"Chinese", "zh"},
        {"Czech", "cs"},      {"Danish", "da"},     {"Dutch", "nl"},      {"Estonian", "et"},  {"Faroese", "fo"},   {"Finnish", "fi"},
        {"French", "fr"},     {"German", "de"},     {"Greek", "el"},      {"Hebrew", "he"},    {"Hungarian", "hu"}, {"Icelandic", "is"},
        {"Indonesian", "id"}, {"Italian", "it"},    {"Japanese", "ja"},   {"Korean", "ko"},    {"Latvian", "lv"},   {"Lithuanian", "lt"},
        {"Norwegian", "no"},  {"Polish", "pl"},     {"Portuguese", "pt"}, {"Romanian", "ro"},  {"Russian", "ru"},   {"SerboCroatian", "sh"},
        {"Slovak", "sk"},     {"Slovenian", "sl"},  {"Spanish", "es"},    {"Swedish", "sv"},   {"Thai", "th"},      {"Turkish", "tr"},
        {"Ukrainian", "uk"},  {"Vietnamese", "vi"},
    };
    const auto found = languages.find(countryName);
    return found == languages.end() ? "en" : found->second;
}
