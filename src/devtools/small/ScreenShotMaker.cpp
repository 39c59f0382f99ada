/*
 * Renders one frame of a camera into a large texture and writes it as a PNG. A key press starts a
 * routine that swaps the camera's target, waits until the frame has been drawn, puts the old
 * target back, and only then reads and stores the picture.
 */
#include "engine/data/DateTime.h"
#include "engine/data/File.h"
#include "engine/data/FileStore.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "engine/input/InputSource.h"
#include "engine/object/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/render/View.h"

using namespace engine;

namespace Testing::Small
{
namespace
{
/// Key K saves a picture of the camera above it, much larger than the window.
class ScreenShotMaker : public Component
{
public:
    // The default size has about 33.5 million pixels, or 128 MiB at four bytes each.
    int resWidth = 8192;
    int resHeight = 4096;
    bool useApplicationDataPath = false; ///< beside the program
    std::string path;                    ///< empty: the player's data folder

    static void Describe(Fields<ScreenShotMaker>& fields)
    {
        using S = ScreenShotMaker;
        fields.Add<&S::resWidth, &S::resHeight, &S::useApplicationDataPath, &S::path>();
    }

protected:
    void OnLateUpdate() override
    {
        if (Input().WentDown(Key::K))
            StartRoutine(Take(), "Take");
    }

private:
    /// The picture is there once its frame has been drawn.
    Routine Take()
    {
        const Handle<Camera> camera = FindAbove<Camera>();
        const auto picture = std::make_shared<Texture>(resWidth, resHeight);
        // The earlier target is kept, since the camera may already have been drawing into a
        // texture.
        const std::shared_ptr<Texture> before = std::exchange(camera->target, picture);
        co_await EndOfFrame();
        // Restored before the reading and encoding, so the following frame goes to its usual place
        // again.
        camera->target = before;
        const std::string file = ScreenShotName();
        std::string error;
        if (const std::shared_ptr<Texture> seen = World::Current().Get<View>().Read(picture);
            seen && WriteFile(file, seen->EncodePng(), &error))
            Log().Error("Took screenshot to: " + file);
        else
            Log().Error("No screenshot: " + error);
    }

    std::string ScreenShotName() const
    {
        // The program's folder takes precedence over a given path.
        const std::string& folder = useApplicationDataPath ? Files().applicationData : path.empty() ? Files().persistentData : path;
        // With the default size, the name starts with "screen_8192x4096_", followed by the date
        // and time.
        return Format("{0}/screen_{1}x{2}_{3}.png",
                      {folder, ToText(resWidth), ToText(resHeight), DateTime::Now().Text("yyyy-MM-dd_HH-mm-ss")});
    }
};

const Registered<ScreenShotMaker> registered;
}
}
