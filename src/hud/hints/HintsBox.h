#pragma once

#include "base/records/DataManagers.h"
#include "engine/data/Array.h"
#include "engine/math/Vector2.h"
#include "engine/object/Component.h"
#include "mission/GameTypes.h"
#include "ui/widgets/TextUtils.h"

#include <map>

namespace engine
{
class Frame;
class TextSprite;
}

namespace Trevalo
{
/// A tip, and its place in its set.
struct Hint
{
    int index = 0;
    std::string text;
};

/// Tips for the loading screen: one set for all modes, with additions for some. Boats have sets of their own, named like their types, and
/// aircraft, named like their settings.
class HintsDataManager : public DataManagement::XMLResourcesDataManager
{
public:
    using Texts = engine::Array<std::string>;

    static constexpr const char* resourcePath = "Hints/";
    static constexpr const char* hintsFileAppendix = "Hints";
    static constexpr const char* defaultHintsFileName = "default";
    static const Hint ErrorHint; ///< returned for every missing tip

    HintsDataManager() { LoadAllHints(); }
    void LoadAllHints();
    std::shared_ptr<Texts> LoadHintSet(const std::string& fileName) const { return LoadData<Texts>(GetFilePath(fileName)); }
    static std::string GetFilePath(const std::string& fileName) { return resourcePath + fileName + hintsFileAppendix; }

    Hint GetHint(GameMode mode, int index) const { return GetHint(TextsOf(mode), index); }
    Hint GetRandomHint(GameMode mode) const { return GetRandomHint(TextsOf(mode)); }
    static Hint GetHint(const Texts& texts, int index);
    static Hint GetRandomHint(const Texts& texts);

private:
    const Texts& TextsOf(GameMode mode) const;

    Texts defaultHintsData;
    std::map<GameMode, Texts> hintsModeData;
};

/// Shows a tip on the loading screen. It stays the same while one load leads into another scene.
class HintsBox : public engine::Component
{
public:
    TextDisplayMode displayMode = TextDisplayMode::Default;
    engine::Handle<engine::Frame> border;
    engine::Handle<engine::TextSprite> hintFont;
    engine::Vector2 bubblePaddingSize{300, 150}; ///< added to the text, in tenths of a unit

    static void Describe(engine::Fields<HintsBox>& fields);

protected:
    void OnCreate() override;

private:
    void ShowHint();
    void UpdateVisuals();

    HintsDataManager hintDataManager;
    int loadingScreenCounter = 0; ///< how often the loading screen was shown
};
}
