/*
 * On-screen panels for changing a running game: camera range, time scale, scenery, objects, level
 * unlocks and vehicle upgrades. ToolPanel calls each panel's Draw, which asks Row for its
 * rectangles from top to bottom and acts at once on what the Gui calls return. Most values are
 * read afresh from their owner in each Draw; NumberField is the exception, as it must remember
 * half-typed text between calls. The debug label is no panel and draws itself at a fixed place.
 */
#include "GUIDebugLabel.h"
#include "ToolPanel.h"
#include "base/startup/KeltoSceneManager.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/gui/Gui.h"
#include "engine/object/EnumNames.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "publisher/common/support/HXUtils.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/platform/PlatformHubrex.h"
#include "scoring/GarageConfig.h"
#include "scoring/GarageUpgrades.h"
#include "scoring/LevelScoreDataManager.h"

using namespace engine;
using namespace Trevalo;

// Small tools that lie on the screen. Only scenes name them.
namespace Testing::Small
{
namespace
{
/// An editable number. Text that can't be read leaves the value as it was.
class NumberField
{
public:
    // The upper half of the rectangle holds the name, the lower half the field. The name also
    // identifies the field for the focus check, so fields shown together need different names.
    void Draw(Rect at, std::string_view name, float& value)
    {
        at.height /= 2;
        Gui::Current().Box(at, name);
        at.y += at.height;
        // Text is refreshed from the value only while the field has no focus, so typing is not
        // disturbed. Unreadable text also counts as different: with a value of 1000, "abc" stays
        // while it is edited and turns back into the number after the focus has left.
        if (ParseFloat(text) != value && Gui::Current().FocusedName() != name)
            text = ToText(value);
        text = Gui::Current().TextField(at, std::move(text), Gui::Current().Skin()->textField, name);
        if (const std::optional<float> typed = ParseFloat(text))
            value = *typed;
    }

private:
    std::string text;
};

/// Edits the far clip plane of the camera above it.
class GUICameraFarClipPlane : public ToolPanel
{
public:
    static void Describe(Fields<GUICameraFarClipPlane>& fields) { fields.Base<ToolPanel>(); }

protected:
    void Draw() override
    {
        // The clip distance is passed by reference, so a readable entry takes effect within this
        // call. Without a camera above, nothing is drawn.
        if (const Handle<Camera> camera = FindAbove<Camera>())
            field.Draw(Row(0.1f, 0.08f), "far clip", camera->farClip);
    }

private:
    NumberField field;
};

/// Edits the time scale.
class GUITimeScale : public ToolPanel
{
public:
    static void Describe(Fields<GUITimeScale>& fields) { fields.Base<ToolPanel>(); }

protected:
    void Draw() override
    {
        // Works on a copy because the scale has to be changed through its setter.
        float scale = GameTime().Scale();
        field.Draw(Row(0.1f, 0.08f), "time scale", scale);
        // Time can't run backwards: an entry of -1 sets 0. The field keeps showing -1 until it
        // loses the focus, then takes the real scale.
        if (scale != GameTime().Scale())
            GameTime().SetScale(std::max(scale, 0.0f));
    }

private:
    NumberField field;
};

/// Edits the scenery of the next mission.
class GUIDisplayLevelSettings : public ToolPanel
{
public:
    static void Describe(Fields<GUIDisplayLevelSettings>& fields) { fields.Base<ToolPanel>(); }

protected:
    void Draw() override
    {
        const std::string name = Settings::Chosen().SceneryName();
        Gui::Current().Box(Row(0.1f, 0.04f), "scenery");
        // The field starts from the stored name each time, so an edit lasts only because it is
        // stored right below.
        const std::string edited = Gui::Current().TextField(Row(0.1f, 0.1f), name);
        if (edited != name)
            Settings::Chosen().SetSceneryName(edited);
    }
};

/// Switches each of the listed objects on and off.
class GUIObjectEnabler : public ToolPanel
{
public:
    std::vector<Handle<SceneObject>> gameObjects;

    static void Describe(Fields<GUIObjectEnabler>& fields) { fields.Base<ToolPanel>().Add<&GUIObjectEnabler::gameObjects>(); }

protected:
    void Draw() override
    {
        Row(0, 0.25f); // leaves the upper quarter free
        // Row expects fractions, so 35 pixels are converted: on a screen 700 high this gives 0.05,
        // which Row turns back into 35.
        const float height = 35 / float(Screen::Current().height);
        for (const Handle<SceneObject>& object : gameObjects)
            if (object && Gui::Current().Button(Row(0.15f, height), object->Name()))
                object->SetActive(!object->IsActive());
    }
};

// Unlocks all levels at a single press, without asking.
class GUIUnlockAll : public ToolPanel
{
public:
    static void Describe(Fields<GUIUnlockAll>& fields) { fields.Base<ToolPanel>(); }

protected:
    void Draw() override
    {
        const GuiStyle wrapped = TXSDK::Utils::HXUtils::CreateStyle(Gui::Current().Skin()->button);
        if (Gui::Current().Button(Row(0.125f, 0.125f), "UNLOCK ALL LEVELS", wrapped))
            Scoring::LevelScoreDataManager::Instance().UnlockAllLevels();
    }
};

/// Changes the upgrade level of the player's vehicle, and restarts the mission with it.
class GarageUpgradesTest : public ToolPanel
{
public:
    static void Describe(Fields<GarageUpgradesTest>& fields) { fields.Base<ToolPanel>(); }

protected:
    void Draw() override
    {
        const VehicleType type = Settings::Chosen().VehicleType();
        const auto saved = GarageConfigDataManager::Instance().Config().GetSerializableParameters(type);
        Gui& gui = Gui::Current();
        gui.Label(Row(0.2f, 0.1f),
                  NameOf(type) + ": " + ToText(saved->upgradeLevel) + "/" + ToText(GarageUpgrades::GetMaxUpgradeLevelForVehicle(type)));
        // One row is split into two buttons side by side: a row 200 wide gives two of 100.
        Rect less = Row(0.2f, 0.1f);
        less.width /= 2;
        const Rect more{less.x + less.width, less.y, less.width, less.height};
        // Both buttons are drawn before any condition is looked at. Inside the condition below,
        // short-circuiting would make them vanish whenever no change is allowed.
        const bool isLowered = gui.Button(less, "-"), isRaised = gui.Button(more, "+");
        const Handle<GameManager> game = GameManager::Instance();
        const bool canChange = game && (game->GameState() == GameState::WaitingForPlayer || game->GameState() == GameState::Playing);
        // The mission restarts only if the upgrade or downgrade reports success, so a refused
        // change doesn't interrupt it.
        if (canChange && ((isLowered && GarageUpgrades::DowngradeVehicle(type)) || (isRaised && GarageUpgrades::UpgradeVehicle(type))))
            game->RestartLevel();
    }
};

/// A switch that other tools can read.
class Starter : public ToolPanel
{
public:
    // Static, so all instances of the panel flip the same switch.
    static inline bool engine = false;

    static void Describe(Fields<Starter>& fields) { fields.Base<ToolPanel>(); }

protected:
    // A press yields true, and the exclusive or flips the switch; otherwise it stays as it is.
    void Draw() override { engine ^= Gui::Current().Button(Row(0.1f, 0.05f), "ENGINE"); }
};

/// Loads another scene.
class MenuButtonDemo : public ToolPanel
{
public:
    std::string scene = "Demo Menu";

    static void Describe(Fields<MenuButtonDemo>& fields) { fields.Base<ToolPanel>().Add<&MenuButtonDemo::scene>(); }

protected:
    void Draw() override
    {
        if (Gui::Current().Button(Row(0.1f, 0.05f), "Menu"))
            KeltoSceneManager::LoadKeltoScene(scene);
    }
};

/// Writes the settings that come with the game to the log.
class TestHXNativeUtils : public ToolPanel
{
public:
    static void Describe(Fields<TestHXNativeUtils>& fields) { fields.Base<ToolPanel>(); }

protected:
    void Draw() override
    {
        // The button comes first in the condition so that it is drawn even when there is no Hubrex
        // instance. A press then does nothing.
        if (!Gui::Current().Button(Row(0.1f, 0.05f), "Get Plist") || !Hubrex::Instance())
            return;
        Log().Info("Plist content: ");
        for (const auto& [key, value] : Hubrex::Instance()->platformHubrex->LocalParameters)
            Log().Info(key + "   :   " + value);
    }
};

// The debug label is declared in a header for other code to set, but it is registered here along
// with the panels.
const Registered<GUICameraFarClipPlane, GUITimeScale, GUIDisplayLevelSettings, GUIObjectEnabler, GUIUnlockAll, GarageUpgradesTest, Starter,
                 MenuButtonDemo, TestHXNativeUtils, GUIDebugLabel>
    registered;
}

// The label starts 40 pixels above the lower edge and is 30 high, which leaves a margin of 10.
void GUIDebugLabel::OnGui() { Gui::Current().Label({10, float(Screen::Current().height) - 40, 600, 30}, labelContent); }
}
