/*
 * Small components that read something from an object and show it, for looking at a running scene.
 * Classes derived from Inspection refresh a member in their update, and the shared OnGui turns it
 * into a label at the object's place on the screen. The other three stand apart: one copies edited
 * colours into a mesh, two write to text sprites that the scene supplies. Renderers are searched
 * below the component, rigid bodies above it.
 */
#include "ToolPanel.h"
#include "cameras/CameraSettingsManager.h"
#include "cameras/CarCameras.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "engine/gui/Gui.h"
#include "engine/object/Component.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Screen.h"
#include "engine/sprite/TextSprite.h"

using namespace engine;

// Tools that show the engine's data of an object beside it. Only scenes name them.
namespace Testing::Small
{
namespace
{
// A derived class supplies Text; where and when it is drawn is decided here.
class Inspection : public Component
{
protected:
    virtual std::string Text() const = 0;
    void OnGui() override
    {
        const Handle<Camera> camera = Camera::Main();
        if (!camera)
            return;
        const Vector3 seen = camera->WorldToScreen(Position());
        // A point with no positive depth lies beside or behind the camera, where its projected
        // place means nothing.
        if (seen.z <= 0)
            return;
        Gui::Current().SetDepth(ToolPanel::depth);
        // The screen point counts upwards from the bottom and the label downwards from the top: at
        // a height of 1080, a y of 800 becomes 280.
        Gui::Current().Label({seen.x, float(Screen::Current().height) - seen.y, 300, 60}, Text());
        Gui::Current().SetDepth(0);
    }
};

// This overload hides engine::ToText from plain name lookup in this namespace, so calls for
// numbers such as the light map index have to be qualified.
std::string ToText(const Bounds& bounds) { return engine::ToText(bounds.center) + " " + engine::ToText(bounds.Size()); }

/// Shows the world bounds of its renderer.
class ExposeRendererBounds : public Inspection
{
public:
    Bounds bounds;

protected:
    void OnUpdate() override { bounds = FindBelow<Renderer>()->WorldBounds(); }
    std::string Text() const override { return ToText(bounds); }
};

/// The same, but already in OnStart.
class MeshSizeDisplay : public Inspection
{
public:
    Bounds rendererBounds;

protected:
    void OnStart() override { OnUpdate(); }
    void OnUpdate() override { rendererBounds = FindBelow<Renderer>()->WorldBounds(); }
    std::string Text() const override { return ToText(rendererBounds); }
};

class ExposeRigidbodyVelocity : public Inspection
{
public:
    Vector3 velo;

protected:
    void OnUpdate() override { velo = FindAbove<RigidBody>()->Velocity(); }
    std::string Text() const override { return engine::ToText(velo); }
};

/// Lets a tester try another light map.
class ExposeLightmapIndex : public Inspection
{
public:
    int lightmapIndex = -1;

    static void Describe(Fields<ExposeLightmapIndex>& fields) { fields.Add<&ExposeLightmapIndex::lightmapIndex>(); }

protected:
    // Takes over the renderer's own index first. Otherwise the first update would overwrite it
    // with -1.
    void OnStart() override { lightmapIndex = FindBelow<Renderer>()->lightmapIndex; }
    void OnUpdate() override { FindBelow<Renderer>()->lightmapIndex = lightmapIndex; }
    std::string Text() const override { return engine::ToText(lightmapIndex); }
};

/// Lets a tester change the colours of a mesh's vertices.
class ShowMeshColors : public Component
{
public:
    std::vector<Color> cols;

    static void Describe(Fields<ShowMeshColors>& fields) { fields.Add<&ShowMeshColors::cols>(); }

protected:
    void OnStart() override
    {
        mesh = FindBelow<MeshRenderer>()->DrawnMesh();
        cols = mesh->Colors();
    }
    void OnUpdate() override
    {
        // Compares first, so that the mesh is written to only after an edit.
        if (cols == mesh->Colors())
            return;
        mesh->SetColors(cols);
        // Reading back what the mesh kept makes the next comparison equal. With the unrounded
        // values it would differ again, and the colours would be set in each update.
        cols = mesh->Colors(); // rounded
    }

private:
    std::shared_ptr<Mesh> mesh;
};

/// Shows the velocity of its rigid body on a text in the scene.
class ShowVelocity : public Component
{
public:
    Handle<TextSprite> font;

    static void Describe(Fields<ShowVelocity>& fields) { fields.Add<&ShowVelocity::font>(); }

protected:
    void OnUpdate() override
    {
        const Handle<RigidBody> body = FindAbove<RigidBody>();
        // The factor 3.6 turns metres a second into kilometres an hour: a speed of 10 shows as 36.
        if (font && body)
            font->SetText(Upper("v = " + engine::ToText(body->Velocity()) +
                                "\n vmag = " + engine::ToText(Length(body->Velocity()) * 3.6f, 2) +
                                "\nang=" + engine::ToText(body->AngularVelocity(), 2)));
    }
};

/// Shows the light map index of its renderer on a text that faces the camera.
class FontLightmapDebug : public Component
{
public:
    Handle<TextSprite> font;
    Handle<SceneObject> fontPivot;

    static void Describe(Fields<FontLightmapDebug>& fields) { fields.Add<&FontLightmapDebug::font, &FontLightmapDebug::fontPivot>(); }

protected:
    void OnUpdate() override
    {
        if (!font)
            return;
        font->SetText(engine::ToText(FindBelow<Renderer>()->lightmapIndex));
        // The direction runs from the pivot to the camera. Without a camera or pivot the text is
        // still updated, but not turned.
        if (const auto camera = Trevalo::CameraSettingsManager::Instance().CarCamera(); camera && fontPivot)
            fontPivot->SetRotation(Quaternion::Look(camera->Position() - fontPivot->Position()));
    }
};

// Inspection is left out because it is abstract and can't be created.
const Registered<ExposeRendererBounds, MeshSizeDisplay, ExposeRigidbodyVelocity, ExposeLightmapIndex, ShowMeshColors, ShowVelocity,
                 FontLightmapDebug>
    registered;
}
}
