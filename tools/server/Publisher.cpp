/*
 * Plays the part of a publisher's services on top of LoopbackServer: it stores consents and takes
 * in events, pings and taps. The server passes requests to AnswerTo, which sorts them by path and
 * checks their form strictly; a wrong form gets status 400, and an unknown path is left to the
 * server's files. What is accepted or refused is noted as a line for Lines() and onLine. Given
 * consents are kept per player and, if a file is named, written to it after each accepted answer.
 * The server's lock around its callback keeps two requests from changing them at once.
 */
#include "Publisher.h"

#include "engine/data/File.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "engine/data/Xml.h"

#include <algorithm>

namespace engine
{
namespace
{
// Undoes the encoding of URLs and forms: "a%20b+c" becomes "a b c".
std::string Decode(std::string_view text)
{
    std::string decoded;
    // A "%" counts only with two characters after it, so the one at the end of "50%" is kept. The
    // loop's own step adds the third character to the two skipped here.
    for (std::size_t i = 0; i < text.size(); ++i)
        if (text[i] == '%' && i + 2 < text.size())
        {
            decoded += char(std::strtol(std::string(text.substr(i + 1, 2)).c_str(), nullptr, 16));
            i += 2;
        }
        else
            decoded += text[i] == '+' ? ' ' : text[i];
    return decoded;
}

// 32 hexadecimal digits in lower case; capitals are refused.
bool IsPlayersId(std::string_view id) { return id.size() == 32 && id.find_first_not_of("0123456789abcdef") == id.npos; }

/// The kind of consent for each id in the consent form.
std::map<std::string, int> KindsOfForm(const std::string& folder)
{
    // A missing file is read as empty text and leads to an empty map.
    const std::optional<XmlNode> form = XmlNode::Parse(ReadText(folder + "/rest/consent/getxml").value_or(""));
    const std::vector<const XmlNode*> ids = form ? form->FindAll("id") : std::vector<const XmlNode*>();
    // Without a form, ids is the empty list, so it serves for the types too.
    const std::vector<const XmlNode*> types = form ? form->FindAll("type") : ids;
    std::map<std::string, int> kinds;
    // The first id belongs to the first type, and so on; whatever is left over in the longer list
    // is ignored. A type that isn't a number becomes -1.
    for (std::size_t i = 0; i < std::min(ids.size(), types.size()); ++i)
        kinds[ids[i]->InnerText()] = ParseInt(types[i]->InnerText()).value_or(-1);
    return kinds;
}

/// Describes an event: "session_start session 2, 95.5 s in the game, at 1766497000.25".
std::string EventLine(const Json& data)
{
    const Json& properties = data["properties"];
    std::string line = data["type"].Text();
    // The session number and the time in the game are optional and are left out of the line if
    // absent.
    if (const Json& number = properties["session_number"]; number.IsNumber())
        line += " session " + ToText(number.Int());
    if (const Json& time = properties["time_in_game"]; time.IsNumber())
        line += ", " + ToText(time.Double(), 1) + " s in the game";
    return line + ", at " + ToText(data["timestamp"].Double(), 1);
}

/// Describes how a command breaks the protocol; empty if it is valid.
std::string Fault(const Json& command)
{
    const Json& data = command["data"];
    const bool isEvent = command["name"].Text() == "crm/events";
    if (!isEvent && command["name"].Text() != "crm/customers")
        return "an unknown command";
    if (data["project_id"].Text().empty())
        return "no project";
    // The two commands name the player's ids differently: events have "customer_ids", customers
    // have "ids".
    if (data[isEvent ? "customer_ids" : "ids"]["cookie"].Text().empty())
        return "no player";
    if (!data["properties"].IsObject())
        return "no properties";
    return isEvent && (data["type"].Text().empty() || !data["timestamp"].IsNumber()) ? "no event" : "";
}
}

// Members are initialized in the order of their declaration, so playersFile has to be declared
// before players, which is read from it. Without a readable file there are no players yet.
Publisher::Publisher(std::string folder, int port, std::string file)
    : playersFile(std::move(file)), players(Json::Parse(ReadText(playersFile).value_or("{}"))), server(std::move(folder), port)
{
    server.answer = [this](const std::string& request) { return AnswerTo(request); };
}

std::vector<std::string> Publisher::Lines() const
{
    const std::lock_guard lock(mutex);
    return lines;
}

void Publisher::Note(const std::string& line)
{
    {
        const std::lock_guard lock(mutex);
        lines.push_back(line);
    }
    // Called after the lock is released, so the receiver may call Lines() without blocking itself.
    if (onLine)
        onLine(line);
}

Publisher::Answer Publisher::Refuse(const std::string& why)
{
    Note("refused: " + why);
    return {.status = "400 Bad Request"};
}

std::optional<Publisher::Answer> Publisher::AnswerTo(const std::string& request)
{
    // The second word exists, because the server calls this only for requests whose second word
    // starts with "/".
    const std::string path(SplitWords(request)[1]);
    const std::size_t end = request.find("\r\n\r\n");
    const std::string body = end == request.npos ? "" : request.substr(end + 4);
    const std::vector<std::string_view> parts = Split(path, '/');
    // The empty part before the first slash counts too, so in "/rest/consent/user/required/X/ID"
    // the ID is the seventh part, at index 6.
    if (path.starts_with("/rest/consent/user/required/"))
        return parts.size() == 7 && IsPlayersId(parts[6]) ? TellConsents(std::string(parts[6])) : Refuse("a question after no player");
    if (path == "/rest/consent/saveuser")
        return SaveConsents(body);
    if (path == "/analytics/bulk" || path == "/eventproxy/v1/bulk")
        return TakeEvents(body, path != "/analytics/bulk");
    if (path.starts_with("/trackcp/"))
        return TakePing(path);
    if (path.starts_with("/tapped/"))
    {
        Note("tapped: " + std::string(parts.back()));
        return Answer{};
    }
    // Makes the server look for a file.
    return std::nullopt;
}

Publisher::Answer Publisher::TellConsents(const std::string& player)
{
    Json info = Json::Object();
    const Json& given = players[player];
    // A player who answered but agreed to nothing has an empty array, which isn't missing, so the
    // question isn't asked again.
    info.Set("askForConsent", given.IsMissing());
    if (!given.IsMissing())
    {
        Json required = Json::Array();
        for (const auto& [id, kind] : KindsOfForm(server.Folder()))
            required.Add(kind);
        info.Set("requiredConsents", required);
        info.Set("userActiveGivenTypes", given);
    }
    Json answer = Json::Object();
    answer.Set("obj", info);
    return {.body = answer.Write()};
}

Publisher::Answer Publisher::SaveConsents(const std::string& body)
{
    // The answer comes as a form field, so 5 skips "data=". Any other body becomes empty text, has
    // no valid player and is refused below.
    const Json reply = Json::Parse(body.starts_with("data=") ? Decode(std::string_view(body).substr(5)) : "");
    const std::map<std::string, int> kinds = KindsOfForm(server.Folder());
    // Agreed and refused ids together must be as many as the form has: for three ids, 2 + 1 is
    // accepted and 2 + 0 is not.
    if (!IsPlayersId(reply["userID"].Text()) || reply["appID"].Text().empty() || reply["acceptedPrivacyPolicy"] != Json(true) ||
        reply["consentIDs"].Size() + reply["notAgreed"].Size() != kinds.size())
        return Refuse("an answer to another form");
    Json given = Json::Array();
    for (const Json& id : reply["consentIDs"].AllItems())
    {
        const auto kind = kinds.find(id.Text());
        // Nothing has been stored by now, so a refusal leaves the player's earlier consents as
        // they were.
        if (kind == kinds.end())
            return Refuse("an answer to another form");
        // The kind is stored rather than the id, as TellConsents returns kinds.
        given.Add(kind->second);
    }
    Note("consents given: " + given.Write());
    // Replaces an earlier answer of the same player; the file is then rewritten with all players.
    players.Set(reply["userID"].Text(), given);
    if (!playersFile.empty())
        WriteFile(playersFile, players.Write());
    return {.body = "{}"};
}

Publisher::Answer Publisher::TakeEvents(const std::string& body, bool isProxy)
{
    const Json bulk = Json::Parse(body);
    const Json& commands = bulk["commands"];
    // At most 49 commands are accepted at once. The proxy path also needs a project for the whole
    // batch.
    if (!commands.IsArray() || commands.Size() > 49 || (isProxy && bulk["project_id"].Text().empty()))
        return Refuse("no events");
    // All commands are checked before the first is noted, so one bad command refuses the batch and
    // leaves no lines of its neighbours.
    for (const Json& command : commands.AllItems())
        if (const std::string fault = Fault(command); !fault.empty())
            return Refuse("an event with " + fault);
    Json results = Json::Array();
    for (const Json& command : commands.AllItems())
    {
        const bool isEvent = command["name"].Text() == "crm/events";
        Note(isEvent ? "event " + EventLine(command["data"]) : "what is known of a player");
        // One result per command, in the same order.
        results.Add(Json::Object()).Set("status", "ok");
    }
    Json answer = Json::Object();
    answer.Set("success", true);
    answer.Set("results", results);
    return {.body = answer.Write()};
}

/// Describes a ping: "displayed AA in com.game END_SCREEN 1" has provider, type, game, variant, creative and number so far.
Publisher::Answer Publisher::TakePing(const std::string& path)
{
    const std::size_t query = path.find('?');
    // "/trackcp/" has 9 characters, so in "/trackcp/clicked?r=1" the query starts at 16 and the
    // kind is the 7 characters "clicked". Without a query, the kind is the whole rest.
    const std::string kind = path.substr(9, query - 9);
    std::string keys, line = kind;
    std::map<std::string, std::string> values;
    for (const std::string_view entry : Split(query == path.npos ? "" : std::string_view(path).substr(query + 1), '&'))
    {
        const std::string key(entry.substr(0, entry.find('=')));
        // Collects the names in order, "r=1&User=2" giving "r User ", so that one comparison below
        // finds missing, extra and misplaced names.
        keys += key + " ";
        // An entry without "=" ends with its key; the minimum then gives an empty value where
        // substr() would throw.
        values[key] = Decode(entry.substr(std::min(entry.size(), key.size() + 1)));
    }
    const std::string first = "r User App Platform Geo ";
    // Any kind other than "installed" and "clicked" has to match the last form.
    const std::string expected = kind == "installed" ? first
                                 : kind == "clicked" ? first + "Provider Type From Placement Variant Repetition "
                                                     : first + "Provider Ads Type Placement Variant Repetition ";
    if (keys != expected || !IsPlayersId(values["r"]) || values["User"].empty() || values["App"].empty())
        return Refuse("a ping \"" + kind + "\" in another form");
    // Names that this kind of ping lacks have empty values here and are skipped. The order is that
    // of the line, not of the query.
    for (const char* key : {"Provider", "Type", "Ads", "From", "Placement", "Variant", "Repetition"})
        if (!values[key].empty())
            line += " " + values[key];
    Note(line);
    return {};
}
}
