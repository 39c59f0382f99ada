/*
 * Checks the directions, order and signs of rotations and that poses can be undone. Results are
 * compared by distance or angle with a small tolerance, since they are rounded.
 */
#include "engine/math/Matrix4.h"

#include <gtest/gtest.h>

namespace engine
{
TEST(Quaternion, TurnsTheWayTheGameCounts)
{
    struct Case
    {
        Vector3 degrees, from, to;
    };
    // The last two cases fix the order z, x, y: with {90, 0, 90}, z turns right to up, then x
    // turns up to forward.
    for (const Case& c : {Case{{0, 90, 0}, Vector3::Forward(), Vector3::Right()}, Case{{90, 0, 0}, Vector3::Forward(), -Vector3::Up()},
                          Case{{0, 0, 90}, Vector3::Right(), Vector3::Up()}, Case{{90, 0, 90}, Vector3::Right(), Vector3::Forward()},
                          Case{{0, 90, 90}, Vector3::Up(), Vector3::Forward()}})
        EXPECT_LT(Distance(Quaternion::Euler(c.degrees) * c.from, c.to), 1e-5f);
}

TEST(Quaternion, EulerAnglesReadBack)
{
    for (const Vector3& v : {Vector3{10, 20, 30}, {350, 200, 359}, {0, 0, 0}, {45, 270, 180}, {300, 1, 90}})
        EXPECT_LT(Distance(Quaternion::Euler(v).EulerAngles(), v), 1e-3f) << v.x << " " << v.y << " " << v.z;
    // Looking straight down, y and z turn about the same axis, so the whole turn is expected in y.
    const Vector3 down = Quaternion::Euler(90, 30, 0).EulerAngles();
    EXPECT_NEAR(down.x, 90, 0.05f);
    EXPECT_NEAR(down.y, 30, 0.05f);
}

TEST(Quaternion, LerpTowardsAllZeroKeepsTheView)
{
    const Quaternion view = Quaternion::Euler(10, 50, 0);
    // Halfway to zero only shortens the quaternion, and normalizing restores it.
    EXPECT_LT(Angle(Nlerp(view, {0, 0, 0, 0}, 0.5f), view), 0.01f);
}

TEST(Quaternion, LookKeepsUp)
{
    for (const Vector3& to : {Vector3{1, 0, 0}, {0, 0, -1}, {1, -0.5f, 2}, {-3, 0.2f, -0.1f}})
    {
        const Quaternion look = Quaternion::Look(to);
        EXPECT_LT(Distance(look * Vector3::Forward(), Normalized(to)), 1e-5f);
        // Together with the level right side this rules out any roll.
        EXPECT_GT((look * Vector3::Up()).y, 0);
        EXPECT_NEAR((look * Vector3::Right()).y, 0, 1e-5f);
    }
}

TEST(Matrix4, InverseGoesBack)
{
    const Matrix4 pose = Matrix4::Pose({1, 2, 3}, Quaternion::Euler(10, 20, 30), {2, 0.5f, 3});
    EXPECT_LT(Distance(Inverse(pose).Point(pose.Point({4, 5, 6})), {4, 5, 6}), 1e-4f);
}
}
