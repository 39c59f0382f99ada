/*
 * Does small geometry and picture work: tests points and signs, converts pixels to world
 * positions, draws debug outlines, builds a quad mesh and resamples textures. The functions are
 * independent of one another, except that DrawBounds relies on DrawRect and the line colour it
 * sets.
 */
#include "UtilHXGUI.h"

#include "engine/data/Number.h"
#include "engine/math/Approach.h"
#include "engine/render/Camera.h"
#include "engine/render/DebugLines.h"
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"

#include <algorithm>
#include <array>

using engine::DebugLines;
using engine::Vector2;
using engine::Vector3;

bool UtilHXGUI::Contains(const engine::Rect& rect, Vector2 point)
{
    // Each axis is tested alone. With x 10 and width -4 the right side is 6, less than 10, so x is
    // not limited.
    const auto isWithin = [](float from, float to, float value) { return to < from || (value >= from && value <= to); };
    return isWithin(rect.x, rect.Right(), point.x) && isWithin(rect.y, rect.Top(), point.y);
}

int UtilHXGUI::Sign(float value, int defaultWhenZero) { return value == 0 ? defaultWhenZero : value < 0 ? -1 : 1; }

Vector3 UtilHXGUI::TranslatePointerPosition(const engine::Camera& camera, Vector2 pixel)
{
    const Vector3 point = camera.ScreenToWorld({pixel.x, pixel.y, 0});
    return {point.x, point.y, camera.Position().z + 1};
}

void UtilHXGUI::DrawBounds(const engine::Bounds& bounds, const engine::Color& color)
{
    const Vector3 from = bounds.Min(), to = bounds.Max();
    DrawRect({from.x, from.y, to.x - from.x, to.y - from.y}, color, bounds.center.z);
    // Runs after DrawRect, which has set the shared line colour. The diagonal joins the minimum
    // and maximum corners, so it also shows the depth that the flat rectangle leaves out.
    DebugLines::Line(from, to);
}

void UtilHXGUI::DrawRect(const engine::Rect& rect, const engine::Color& color, float depth)
{
    DebugLines::color = color;
    DebugLines::Quad({rect.x, rect.y, depth}, {rect.x, rect.Top(), depth}, {rect.Right(), rect.Top(), depth},
                     {rect.Right(), rect.y, depth});
}

std::shared_ptr<engine::Mesh> UtilHXGUI::PrepareMesh(float width, float height)
{
    const std::array<Vector2, 4> uv{{{0, 0}, {1, 0}, {0, 1}, {1, 1}}};
    std::array<Vector3, 4> corners;
    // A width of 20 puts the corners at x -1 and 1: (0 - 0.5) * 20 / 10 is -1.
    std::ranges::transform(uv, corners.begin(),
                           [=](Vector2 at) { return Vector3{(at.x - 0.5f) * width / 10, (at.y - 0.5f) * height / 10, 0}; });
    const auto mesh = std::make_shared<engine::Mesh>();
    mesh->name = "plane" + engine::ToText(width) + "x" + engine::ToText(height);
    mesh->SetVertices(corners);
    mesh->SetUv(uv);
    mesh->SetUv2(uv);
    // Corners 0 and 1 are the lower ones, 2 and 3 the upper. Both triangles share the diagonal
    // from 1 to 2 and turn the same way, so their normals agree.
    mesh->SetTriangles(std::array<std::uint32_t, 6>{0, 2, 1, 2, 3, 1});
    mesh->RecalculateNormals();
    return mesh;
}

std::shared_ptr<engine::Texture> UtilHXGUI::ResizeTexture(const engine::Texture& texture, int width, int height)
{
    const auto resized = std::make_shared<engine::Texture>(width, height);
    // The last column and row are repeated, since the blend below asks for the neighbours at left
    // + 1 and low + 1.
    const auto pixel = [&](int x, int y) { return *texture.Pixel(std::min(x, texture.Width() - 1), std::min(y, texture.Height() - 1)); };
    for (int j = 0; j < height; ++j)
        for (int i = 0; i < width; ++i)
        {
            // From 4 to 8 pixels, i = 3 gives x = 3 * 4 / 8 = 1.5, halfway between columns 1 and
            // 2.
            const float x = float(i * texture.Width()) / float(width), y = float(j * texture.Height()) / float(height);
            const int left = int(x), low = int(y);
            const auto row = [&](int at) { return engine::Lerp(pixel(left, at), pixel(left + 1, at), x - float(left)); };
            engine::Color color = engine::Lerp(row(low), row(low + 1), y - float(low));
            color.a = 1;
            resized->SetPixel(i, j, color);
        }
    return resized;
}
