#pragma once

#include "mission/level/LevelElement.h"

namespace Trevalo::Story
{
/// Lines that a character says, one after another.
struct LineData
{
    std::string characterName;
    std::vector<std::string> lines;
    static void Describe(engine::Fields<LineData>& fields);
};

struct AvatarTextures
{
    std::string characterName;
    std::string avatarTexturePath;
    static void Describe(engine::Fields<AvatarTextures>& fields);
};

struct StoryData
{
    std::vector<std::shared_ptr<LineData>> dialogText;
    std::vector<std::shared_ptr<AvatarTextures>> avatars;
    std::string backgroundTexturePath;
    static void Describe(engine::Fields<StoryData>& fields);
};

/// A level's story: the dialogs before the mission, and after it is won.
class StoryLevelElement : public Levels::LevelElement
{
public:
    std::shared_ptr<StoryData> storyStartData;
    std::shared_ptr<StoryData> storyData; ///< after the mission

protected:
    void ElementParametersLoaded() override;
    void ElementParametersSaving() override;
};
}
