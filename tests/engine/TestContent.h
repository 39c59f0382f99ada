#pragma once

#include "engine/data/Content.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/Services.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <map>

namespace engine
{
/// The game's content, with some files replaced by the test's own.
class TestContent : public Content
{
public:
    explicit TestContent(std::map<std::string, std::string, std::less<>> own) : changed(std::move(own))
    {
        // The publisher's test server may be running beside the tests. Tests that set no server address must not reach it.
        const std::string settings = "Hubrex/Editor/editorConfig.xml";
        const ContentBytes shipped = real->Read(settings);
        const std::string text(reinterpret_cast<const char*>(shipped.bytes.data()), shipped.bytes.size());
        changed.try_emplace(settings, ReplaceAll(text, "127.0.0.1:8721", "127.0.0.1:1"));

        files = real->Files();
        for (const auto& [file, bytes] : changed)
            if (!std::ranges::binary_search(real->Files(), file))
                files.push_back(file);
        std::ranges::sort(files);
    }

    ContentBytes Read(std::string_view file) const override
    {
        const auto found = changed.find(file);
        return found == changed.end() ? real->Read(file) : ContentBytes{std::as_bytes(std::span(found->second)), nullptr};
    }

    /// Replaces the content until the test's services end.
    static void Use(std::map<std::string, std::string, std::less<>> changed)
    {
        Services::Current().resources = std::make_shared<ResourceStore>(std::make_shared<TestContent>(std::move(changed)));
    }

private:
    const std::shared_ptr<const Content> real = OpenContent();
    std::map<std::string, std::string, std::less<>> changed;
};
}
