/*
 * Sets up a world with a camera, an input source and a touch observer, so that tests can play
 * fingers on GUI objects. Touches are given in world units, turned into pixels and put into the
 * input source, and a frame is run after each so that the observer sees them one by one. Objects
 * are built inactive and get their components and settings before they are activated.
 */
#pragma once

#include "engine/TestWorld.h"
#include "engine/input/InputSystem.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/sprite/HitBox.h"
#include "ui/input/DragObserver.h"
#include "ui/input/ObserverCollider.h"

namespace Trevalo
{
/// A GUI without a window. One unit is one pixel, and a finger can touch it.
class TestGui : public engine::TestWorld
{
public:
    // The input source is in place before the input system is fetched. An orthographic size of 50
    // is half the height, so 100 units fill the 100 pixels. The observer gets its camera while it
    // is still inactive.
    TestGui()
    {
        engine::Services::Current().input = input;
        Get<engine::InputSystem>();
        engine::Screen::Current() = {200, 100};
        const engine::Handle<engine::Camera> camera = New<engine::Camera>("GUI Camera");
        camera->orthographic = true;
        camera->orthographicSize = 50;
        camera->Object().SetPosition({0, 0, -100});
        observer = NewObject("DragObserver");
        observer->SetActive(false);
        observer->Add<DragObserver>()->Cam = camera;
        observer->SetActive(true);
    }
    ~TestGui() { engine::Services::Current().input = nullptr; }

    /// An inactive object that can be touched, around this point. Add its components, then activate it.
    engine::Handle<engine::SceneObject> Touchable(std::string name, engine::Vector2 at, engine::Vector2 size = {20, 20}, float z = 0)
    {
        const engine::Handle<engine::SceneObject> object = NewObject(std::move(name));
        object->SetActive(false);
        object->SetPosition({at.x, at.y, z});
        object->Add<engine::HitBox>()->size = {size.x, size.y, 0};
        object->Add<ObserverCollider>();
        return object;
    }

    void Down(engine::Vector2 at, int finger = 0) { input->TouchDown(Pixel(at), finger), Frame(); }
    void Move(engine::Vector2 at, int finger = 0) { input->TouchMove(Pixel(at), finger), Frame(); }
    void Up(int finger = 0) { input->TouchUp(finger), Frame(); }
    void Tap(engine::Vector2 at)
    {
        Down(at);
        Up();
    }

    std::shared_ptr<engine::InputSource> input = std::make_shared<engine::InputSource>();
    engine::Handle<engine::SceneObject> observer;

private:
    // The world's origin is the middle of the 200 x 100 screen, so {-80, 0} becomes pixel {20,
    // 50}. The offset is fixed and doesn't follow a change of screen size.
    static engine::Vector2 Pixel(engine::Vector2 at) { return at + engine::Vector2{100, 50}; }
};
}
