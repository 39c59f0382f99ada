#pragma once

#include "ConsoleStore.h"
#include "engine/gui/GuiSkin.h"
#include "engine/math/Rect.h"
#include "engine/object/Component.h"

#include <map>

namespace TXSDK::Testing
{
/// Shows the log in a window over the running game, with search, pause and a way to send it. Its button appears while the SDK's log is on.
class Console : public engine::Component
{
public:
    static engine::Handle<Console> Instance();
    /// Creates the console if there is none.
    static void Prepare();
    static bool IsShown();
    static bool HoldsTouches(); ///< the game gets no touches

    void ShowConsole();
    void HideConsole();

protected:
    void OnCreate() override;
    void OnDestroy() override { StopLog(); }
    void OnGui() override;

private:
    void StartLog();
    void StopLog();
    void HandleLog(const std::string& message, const std::string& stackTrace, engine::LogType type);
    void ReadLimit();
    void SetMessagesToDisplay(int count);
    void RebuildLines();
    void Measure();
    bool IsNearEnd() const;
    void Find(bool forward);
    void ToggleLogLevel();
    void SetTouchLock(bool locked);

    void PrepareStyles();
    void DrawDebugButton();
    void DrawLines(const engine::Rect& at);
    void DrawBottomSection(const engine::Rect& at);

    void DrawPause(engine::Rect at);
    void SendDebugToMail();
    void SendDebugButtonClicked(const std::string& button);
    void ShowSendingInfo() const;
    void SendDebugInText();
    void SendDebugInAttachment();

    ConsoleStore store;
    std::vector<ConsoleStore::Line> lines;
    std::vector<float> linePositionInScroll; ///< where each line begins, and where the last one ends
    std::map<std::int64_t, float> heights;   ///< of the lines, by message number; only valid for measuredWidth
    float measuredWidth = 0;
    int messagesToDisplay = 200;
    int lastFound = -1;
    std::string findText = "Plugin";
    float scrollPos = 0;
    int listening = 0; ///< id of the log listener; 0: none
    bool show = false;
    bool collapse = false;
    bool touchIsLocked = false;
    bool newMessageReceived = true;
    bool sendLogProcess = false;
    engine::Vector2 moved; ///< how far the tester has dragged the window
    engine::GuiStyle buttonStyle, labelStyle, textFieldStyle, windowStyle;
};
}
