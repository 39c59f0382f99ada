/*
 * Turns the text of an icon list into rows, one for each line with at least four fields; shorter
 * lines are skipped. ParseIconList splits the text and FieldsOf cuts each line at its commas. The
 * number of fields and the fifth one then decide between alternative picture, banner and icon.
 * Numbers that can't be read become 0.
 */
#include "IconList.h"

#include "engine/data/Number.h"
#include "engine/data/Text.h"

namespace
{
constexpr std::size_t mostFields = 8;

// A field counts only once a comma outside quotes closes it, so text after the last comma is
// dropped: 7,"a, b",x gives the two fields 7 and a, b.
std::vector<std::string> FieldsOf(std::string_view line)
{
    std::vector<std::string> fields;
    std::size_t begin = 0;
    bool isQuoted = false;
    for (std::size_t i = 0; i < line.size() && fields.size() < mostFields; ++i)
        if (line[i] == '"')
            isQuoted = !isQuoted;
        else if (line[i] == ',' && !isQuoted)
        {
            std::string_view field = line.substr(begin, i - begin);
            // A size below 2 is handled apart because size() - 2 would wrap round.
            if (field.starts_with('"'))
                field = field.size() < 2 ? std::string_view() : field.substr(1, field.size() - 2);
            fields.emplace_back(field);
            begin = i + 1;
        }
    return fields;
}

int Number(const std::string& text) { return engine::ParseInt(text).value_or(0); }
float Rating(const std::vector<std::string>& fields, std::size_t at)
{
    return fields.size() > at ? engine::ParseFloat(fields[at]).value_or(0) : 0;
}
}

std::vector<IconRow> ParseIconList(const std::string& list)
{
    std::vector<IconRow> rows;
    for (const std::string_view line : engine::Split(list, '\n'))
    {
        const std::vector<std::string> fields = FieldsOf(line);
        if (fields.size() < 4)
            continue;
        IconRow row{.appId = fields[0], .picture = fields[1], .largePicture = fields[2]};
        if (fields.size() == 4)
        {
            row.kind = IconRow::Kind::Alternative;
            row.version = Number(fields[3]);
        }
        else if (fields[4] == "b")
        {
            row.kind = IconRow::Kind::Banner;
            row.priority = Number(fields[3]);
            row.rating = Rating(fields, 5);
        }
        else
        {
            // Here the fourth field is the version, while in a banner it is the priority.
            row.version = Number(fields[3]);
            row.priority = Number(fields[4]);
            if (fields.size() > 6)
            {
                row.title = fields[5];
                row.text = fields[6];
            }
            row.rating = Rating(fields, 7);
        }
        rows.push_back(std::move(row));
    }
    return rows;
}
