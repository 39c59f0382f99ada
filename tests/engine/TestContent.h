#pragma once

#include "engine/data/Content.h"
#include "engine/data/ResourceStore.h"
#include "engine/data/Services.h"

#include <algorithm>
#include <map>

namespace engine
{
/// The game's content with some files of the test's own in place of its.
class TestContent : public Content
{
public:
    explicit TestContent(std::map<std::string, std::string, std::less<>> changed) : changed(std::move(changed))
    {
        files = real->Files();
        for (const auto& [file, text] : this->changed)
            if (!std::ranges::binary_search(real->Files(), file))
                files.push_back(file);
        std::ranges::sort(files);
    }

    ContentBytes Read(std::string_view file) const override
    {
        const auto found = changed.find(file);
        return found == changed.end() ? real->Read(file) : ContentBytes{std::as_bytes(std::span(found->second)), nullptr};
    }

    /// Until the test's services end.
    static void Use(std::map<std::string, std::string, std::less<>> changed)
    {
        Services::Current().resources = std::make_shared<ResourceStore>(std::make_shared<TestContent>(std::move(changed)));
    }

private:
    const std::shared_ptr<const Content> real = OpenContent();
    const std::map<std::string, std::string, std::less<>> changed;
};
}
