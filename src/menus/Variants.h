#pragma once

#include "ui/input/ConditionalButton.h"

namespace Trevalo
{
enum class SceneType
{
    menu = 0,
    game = 1,
    common = 2,
};
void Describe(engine::Names<SceneType>& names);

/// A button with several looks, to test which one players press most.
class Variants : public ConditionalButton
{
public:
    std::vector<engine::Handle<engine::SceneObject>> ButtonVariants; ///< only one is visible
    std::string VariantType;                                         ///< the experiment's name
    SceneType sceneType = SceneType::menu;
    int index = 0; ///< of the visible look

    static void Describe(engine::Fields<Variants>& fields);

    /// A number past the last look selects the last one.
    void SetVariantEnable(int variant, SceneType type);
    void SaveVariant(SceneType type) const;
    void LoadVariant(SceneType type);
    void SendData(int variant) { index = variant; }
    void SendVariantDataToServer(SceneType type, const std::string& buttonName, int variant) const;

protected:
    void OnButtonDown() override;

private:
    std::string KeyFor(SceneType type) const { return Object().Name() + engine::NameOf(type); }
};

/// Chooses the looks of a scene's experiments: at random, or as the configuration says.
class VariantsManager : public engine::Component
{
public:
    std::vector<engine::Handle<Variants>> ExperimentsTable;
    SceneType type = SceneType::menu;
    std::vector<int> variants; ///< one for each experiment; replaced by the configuration's, if it has any
    bool isFirstTime = true;   ///< false: the looks chosen before are loaded

    static void Describe(engine::Fields<VariantsManager>& fields);

    void GetVariants(bool isOnline);

protected:
    void OnStart() override;
};
}
