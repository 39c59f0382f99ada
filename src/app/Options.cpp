/*
 * Turns the words of the command line into Options, in one pass from left to right. Later words
 * win: after "--level level01 menu" the scene is "menu", though --level had set it to "game".
 */
#include "Options.h"

#include <cstdio>

std::optional<Options> Options::Read(const std::vector<std::string>& words)
{
    Options options;
    for (std::size_t i = 0; i < words.size(); ++i)
    {
        // Bound before next moves i, so the message names the option and not its value: "--frames
        // 0" reports "--frames".
        const std::string& word = words[i];
        // Steps over the value so that the loop doesn't read it as a word of its own. After the
        // last word it gives an empty string, which each option here rejects.
        const auto next = [&] { return i + 1 < words.size() ? words[++i] : std::string(); };
        bool understood = true;
        if (word == "--frames")
            understood = (options.frames = std::atoi(next().c_str())) > 0;
        else if (word == "--picture")
            understood = !(options.picture = next()).empty();
        else if (word == "--level")
        {
            options.scene = "game";
            understood = !(options.level = next()).empty();
        }
        else if (word == "--size")
            understood = std::sscanf(next().c_str(), "%dx%d", &options.width, &options.height) == 2;
        else if (word.starts_with("-"))
            understood = false;
        else
            options.scene = word;
        if (!understood)
        {
            std::fprintf(
                stderr,
                "\"%s\" is not understood.\nUse: ./play [SCENE] [--level level01] [--frames N] [--picture FILE.png] [--size 1280x720]\n",
                word.c_str());
            return std::nullopt;
        }
    }
    return options;
}
