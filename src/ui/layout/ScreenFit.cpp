#include "PlacementManager.h"
#include "ScreenChangeHandler.h"
#include "base/util/Util.h"
#include "engine/math/Approach.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/sprite/Frame.h"
#include "engine/sprite/HitBox.h"
#include "engine/sprite/Sprite.h"

using namespace engine;

// Components that adapt elements to the size of the screen. Only scenes name these classes.
namespace Trevalo
{
namespace
{
/// Base of components that are sized to the screen, and again when its size changes.
class FitToScreen : public Component
{
protected:
    /// `screen` is what the GUI camera sees, in world units.
    virtual void SetSize(Vector2 screen) = 0;

    void OnStart() override
    {
        On(PlacementManager::Of(Object()).CameraLoaded, [this] { Fit(); });
        On(ScreenChangeHandler::ScreenSizeChanged, [this] { Fit(); });
        Fit();
    }

private:
    void Fit()
    {
        if (const Handle<Camera> camera = PlacementManager::Of(Object()).Cam())
            SetSize({Util::ScreenWorldWidth(*camera), 2 * camera->orthographicSize});
    }
};

/// The same with a margin, optionally for only one axis.
class StretchToScreen : public FitToScreen
{
public:
    Vector2 margin;
    bool axisX = true;
    bool axisY = true;

    static void Describe(Fields<StretchToScreen>& fields)
    {
        fields.Add<&StretchToScreen::margin, &StretchToScreen::axisX, &StretchToScreen::axisY>();
    }

protected:
    /// The wanted size, or the old one on an axis that is left alone.
    Vector2 Stretched(Vector2 wanted, Vector2 old) const { return {axisX ? wanted.x : old.x, axisY ? wanted.y : old.y}; }
};

/// Scales its object to the screen's width if that is more than `fraction` times half the height.
class StretchBackgroundToScreen : public FitToScreen
{
public:
    float fraction = 3.55f;

    static void Describe(Fields<StretchBackgroundToScreen>& fields) { fields.Add<&StretchBackgroundToScreen::fraction>(); }

protected:
    void OnStart() override
    {
        realSize = Get<Renderer>()->WorldBounds().Size().x;
        FitToScreen::OnStart();
    }
    void SetSize(Vector2 screen) override
    {
        if (const float scale = screen.x / realSize; screen.x / (screen.y / 2) > fraction)
            Object().SetLocalScale({scale, scale, 1});
    }

private:
    float realSize = 1;
};

class StretchBorderToScreen : public StretchToScreen
{
public:
    Handle<Frame> boxCollider; ///< defaults to the one on its object

    static void Describe(Fields<StretchBorderToScreen>& fields)
    {
        fields.Base<StretchToScreen>().Add<&StretchBorderToScreen::boxCollider>();
    }

protected:
    void SetSize(Vector2 screen) override
    {
        Frame& frame = boxCollider ? *boxCollider : *Get<Frame>();
        const Vector2 size = Stretched((screen - margin * 2) * 10, {frame.Width(), frame.Height()});
        frame.SetWidth(size.x);
        frame.SetHeight(size.y);
    }
};

class StretchBoxColliderToScreen : public StretchToScreen
{
public:
    Handle<HitBox> boxCollider; ///< defaults to the one on its object

    static void Describe(Fields<StretchBoxColliderToScreen>& fields)
    {
        fields.Base<StretchToScreen>().Add<&StretchBoxColliderToScreen::boxCollider>();
    }

protected:
    void SetSize(Vector2 screen) override
    {
        HitBox& box = boxCollider ? *boxCollider : *Get<HitBox>();
        const Vector2 size = Stretched(screen - margin * 2, {box.size.x, box.size.y});
        box.size = {size.x, size.y, 0};
    }
};

/// Covers the upper or lower half of the screen.
class StretchColliderToScreen : public StretchToScreen
{
protected:
    void SetSize(Vector2 screen) override
    {
        HitBox& box = *Get<HitBox>();
        const Vector2 size = Stretched({screen.x, screen.y / 2}, {box.size.x, box.size.y});
        box.size = {size.x, size.y, box.size.z};
    }
};

class StretchScaleToScreen : public StretchToScreen
{
protected:
    void SetSize(Vector2 screen) override
    {
        const Vector3 scale = Object().LocalScale(), size = Get<Renderer>()->WorldBounds().Size();
        const auto stretched = [](float wanted, float size, float scale) { return size > 0 ? wanted / size * scale : scale; };
        const Vector2 now{scale.x, scale.y};
        const Vector2 wanted =
            Stretched({stretched(screen.x - 2 * margin.x, size.x, scale.x), stretched(screen.y / 2 - 2 * margin.y, size.y, scale.y)}, now);
        Object().SetLocalScale({wanted.x, wanted.y, scale.z});
    }
};

/// Scales its object on small screens.
class ScaleObjectToDevice : public Component
{
public:
    float newScale = 1.6f;

    static void Describe(Fields<ScaleObjectToDevice>& fields) { fields.Add<&ScaleObjectToDevice::newScale>(); }

protected:
    void OnCreate() override
    {
        const Vector3 own = Object().LocalScale();
        if (!Util::IsScreenBig() && newScale != 1)
            Object().SetLocalScale({own.x * newScale, own.y * newScale, 1});
    }
};

/// Moves its object on small screens.
class MoveObjectOnDevice : public Component
{
public:
    Vector3 positionChangeVector;

    static void Describe(Fields<MoveObjectOnDevice>& fields) { fields.Add<&MoveObjectOnDevice::positionChangeVector>(); }

protected:
    void OnCreate() override
    {
        if (!Util::IsScreenBig())
            Object().SetPosition(Object().Position() + positionChangeVector);
    }
};

/// Interpolates a sprite's scale between two aspect ratios of the screen, and extrapolates beyond them.
class SetSpriteScaleToAspect : public Component
{
public:
    Handle<Sprite> sprite;
    Vector2 aspectMin{4, 3}; ///< width and height
    Vector2 aspectMax{16, 9};
    float scaleMin = 1;
    float scaleMax = 1;

    static void Describe(Fields<SetSpriteScaleToAspect>& fields)
    {
        fields.Add<&SetSpriteScaleToAspect::sprite, &SetSpriteScaleToAspect::aspectMin, &SetSpriteScaleToAspect::aspectMax,
                   &SetSpriteScaleToAspect::scaleMin, &SetSpriteScaleToAspect::scaleMax>();
    }

protected:
    void OnStart() override
    {
        On(ScreenChangeHandler::ScreenSizeChanged, [this] { Fit(); });
        Fit();
    }

private:
    void Fit()
    {
        const float narrow = aspectMin.x / aspectMin.y, wide = aspectMax.x / aspectMax.y;
        const float scale = LerpUnclamped(scaleMin, scaleMax, (Screen::Current().Aspect() - narrow) / (wide - narrow));
        sprite->SetScale({scale, scale});
    }
};

/// Undoes the horizontal scale of its parent.
class IgnorParentScale : public Component
{
protected:
    void OnUpdate() override
    {
        if (const Handle<SceneObject> parent = Object().Parent())
            Object().SetLocalScale({parent->LocalScale().x > 0.01f ? 1 / parent->LocalScale().x : 0, 1, 1});
    }
};

const Registered<StretchBackgroundToScreen, StretchBorderToScreen, StretchBoxColliderToScreen, StretchColliderToScreen,
                 StretchScaleToScreen, ScaleObjectToDevice, MoveObjectOnDevice, SetSpriteScaleToAspect, IgnorParentScale>
    registered;
}
}
