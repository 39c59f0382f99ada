/*
 * Measures how long a camera takes to draw and shows the average and latest times in colour. The
 * camera's two draw events feed a ring of samples, which DrawBox reads. A derived panel adds
 * buttons that switch groups of objects, so their cost shows in the same figures.
 */
#include "FrameTimes.h"

#include "engine/data/Number.h"
#include "engine/data/Services.h"
#include "engine/data/WallClock.h"
#include "engine/gui/Gui.h"
#include "engine/render/Camera.h"

#include <numeric>

using namespace engine;

namespace Testing::Small
{
namespace
{
// Kept as double until two readings are subtracted: at 100000 seconds a float moves in steps of
// about 8 ms, too coarse for frame times.
double RealTime() { return std::chrono::duration<double>(Services::Current().clock->Steady()).count(); }

/// Hides and shows groups of objects, to see what they cost, and changes the field of view.
class TreeMultiplicator : public RenderTimeInMs
{
public:
    std::vector<Handle<SceneObject>> lines;
    int currentIndex = 0;
    Handle<Camera> cam;

    static void Describe(Fields<TreeMultiplicator>& fields)
    {
        fields.Base<ToolPanel>().Add<&TreeMultiplicator::lines, &TreeMultiplicator::currentIndex, &TreeMultiplicator::cam>();
    }

protected:
    void Draw() override
    {
        DrawBox(16, 20);
        Gui& gui = Gui::Current();
        gui.Box(Row(0.1f, 0.04f), "Trees");
        if (gui.Button(Row(0.1f, 0.1f), "ADD"))
            Switch(true);
        if (gui.Button(Row(0.1f, 0.1f), "REMOVE"))
            Switch(false);
        if (!cam)
            cam = FindAbove<Camera>();
        if (!cam)
            return;
        gui.Box(Row(0.1f, 0.04f), "FOV: " + ToText(cam->fieldOfView));
        cam->fieldOfView += gui.HeldButton(Row(0.1f, 0.1f), "Add FOV", gui.Skin()->button);
        cam->fieldOfView -= gui.HeldButton(Row(0.1f, 0.1f), "Subs FOV", gui.Skin()->button);
        if (gui.Button(Row(0.1f, 0.1f), "Reset"))
            cam->fieldOfView = 60;
    }

private:
    void Switch(bool isThere)
    {
        // An empty list has no element to switch, and the clamp below would get an upper bound of
        // -1.
        if (lines.empty())
            return;
        lines[std::size_t(currentIndex)]->SetActive(isThere);
        // With three groups and the index at 0, three presses of ADD show 0, 1 and 2 and the index
        // stays at 2; REMOVE then hides 2, 1 and 0.
        currentIndex = std::clamp(currentIndex + (isThere ? 1 : -1), 0, int(lines.size()) - 1);
    }
};

const Registered<RenderTimeInMs, TreeMultiplicator> registered;
}

void FrameTimes::Add(float seconds)
{
    intervalsEnds[index] = seconds;
    // Wraps to 0 after the last slot, so the oldest sample is the next to be overwritten.
    index = (index + 1) % intervalsEnds.size();
}

float FrameTimes::Average() const
{
    // Divides by the full size of the ring, even before each slot has had a sample.
    return std::accumulate(intervalsEnds.begin(), intervalsEnds.end(), 0.0f) / float(intervalsEnds.size());
}

void RenderTimeInMs::OnCreate()
{
    const Handle<Camera> camera = FindAbove<Camera>();
    if (!camera)
        return;
    // Both handlers share intervalStart, so a sample covers the time from BeforeDraw to AfterDraw
    // and not the whole frame.
    On(camera->BeforeDraw, [this] { intervalStart = RealTime(); });
    On(camera->AfterDraw, [this] { times.Add(float(RealTime() - intervalStart)); });
}

void RenderTimeInMs::DrawBox(float good, float bearable)
{
    Gui& gui = Gui::Current();
    const auto row = [&](const char* name, float seconds) {
        const float time = seconds * 1000;
        // Limits are in milliseconds and inclusive: with 16 and 20, a time of 0.0185 s becomes
        // 18.5 and shows yellow.
        const char* color = time <= good ? "green" : time <= bearable ? "yellow" : "red";
        gui.Box(Row(0.25f, 0.05f), std::string(name) + " <color=" + color + ">" + ToText(time, 2) + "</color>");
    };
    row("AvgFrameTime (ms):", times.Average());
    row("LastFrameTime (ms):", times.Last());
}
}
