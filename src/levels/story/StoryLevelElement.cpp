/*
 * Converts a level's two dialogs between the element's untyped parameters and shared StoryData
 * objects. Loading and saving use the same two keys, so a change to one must be made in the other
 * as well. Both call the base class before they touch the parameters.
 */
#include "StoryLevelElement.h"

namespace Trevalo::Story
{
namespace
{
const engine::Registered<StoryLevelElement> registered;
}

void LineData::Describe(engine::Fields<LineData>& fields) { fields.Add<&LineData::characterName, &LineData::lines>(); }

void AvatarTextures::Describe(engine::Fields<AvatarTextures>& fields)
{
    fields.Add<&AvatarTextures::characterName, &AvatarTextures::avatarTexturePath>();
}

void StoryData::Describe(engine::Fields<StoryData>& fields)
{
    fields.Add<&StoryData::dialogText, &StoryData::avatars, &StoryData::backgroundTexturePath>();
}

void StoryLevelElement::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    const auto find = [this](const char* key) {
        const auto found = elementParameters->find(engine::Any(key));
        const std::shared_ptr<StoryData> story = found == elementParameters->end() ? nullptr : found->second.Share<StoryData>();
        // Entries without data are dropped here, because the dialog code dereferences each entry
        // without a check.
        if (story)
            std::erase(story->dialogText, nullptr);
        return story;
    };
    storyData = find("dialogData");
    storyStartData = find("dialogStartData");
}

void StoryLevelElement::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    // A missing story is stored as an empty value, which replaces whatever stood under the key.
    for (const auto& [key, story] : {std::pair("dialogData", storyData), std::pair("dialogStartData", storyStartData)})
        (*elementParameters)[engine::Any(key)] =
            story ? engine::Any(engine::ValueTypeOf<StoryData>(), std::shared_ptr<void>(story)) : engine::Any();
}
}
