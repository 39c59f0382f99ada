/*
 * Moves, ages and emits particles once a frame and turns them into a mesh with four vertices for
 * each. OnLateUpdate advances the existing particles, removes the expired ones and then emits new
 * ones through Make and Emit. Changes mark the mesh as stale, and DrawnMesh rebuilds it only when
 * it is next asked for. Positions are in the object's space or in the world depending on
 * followsObject, and Make, DrawnPose and the streaks in DrawnMesh have to agree on that.
 */
#include "ParticleSystem.h"

#include "Camera.h"
#include "Mesh.h"
#include "SoftDot.h"
#include "engine/math/Approach.h"

#include <numbers>

namespace engine
{
namespace
{
const Registered<ParticleSystem> registered;
}

void ParticleSystem::Describe(Fields<ParticleSystem>& fields)
{
    fields.Base<Renderer>()
        .Add<&ParticleSystem::emits, &ParticleSystem::rate, &ParticleSystem::duration, &ParticleSystem::looping,
             &ParticleSystem::playsOnStart, &ParticleSystem::followsObject, &ParticleSystem::mostParticles, &ParticleSystem::minSize,
             &ParticleSystem::maxSize, &ParticleSystem::growth, &ParticleSystem::minLifetime, &ParticleSystem::maxLifetime,
             &ParticleSystem::startColor, &ParticleSystem::endColor, &ParticleSystem::startSpeed, &ParticleSystem::spread,
             &ParticleSystem::localVelocity, &ParticleSystem::worldVelocity, &ParticleSystem::acceleration, &ParticleSystem::boxSize,
             &ParticleSystem::maxSpin, &ParticleSystem::stretch, &ParticleSystem::burst>();
}

void ParticleSystem::OnStart()
{
    if (!SharedMaterial())
        SetSharedMaterial(SoftDotMaterial("Particles/Blend"));
    // Keeps a Play that came before the start, while an earlier Stop has already cleared
    // playsOnStart and so prevents it.
    playing = playing || playsOnStart;
}

template <class Call>
void ParticleSystem::EachBelow(Call call)
{
    for (const Handle<ParticleSystem>& system : Object().FindAllBelow<ParticleSystem>(Including::Inactive))
        call(*system);
}

void ParticleSystem::Play()
{
    EachBelow([](ParticleSystem& system) {
        // A system that already plays goes on undisturbed; only one at rest starts its time
        // afresh.
        if (!system.playing)
            system.playTime = system.owed = 0;
        system.playing = true;
    });
}

void ParticleSystem::Stop()
{
    // Clearing playsOnStart too keeps a system that has not started yet from playing later.
    EachBelow([](ParticleSystem& system) { system.playing = system.playsOnStart = false; });
}

void ParticleSystem::Clear()
{
    EachBelow([](ParticleSystem& system) {
        system.particles.clear();
        system.stale = true;
    });
}

ParticleSystem::Particle ParticleSystem::Make()
{
    const SceneObject& object = Object();
    const auto around = [&](float extent) { return random.Range(-extent, extent); };
    const Vector3 offset{around(boxSize.x / 2), around(boxSize.y / 2), around(boxSize.z / 2)};
    // The tilt is drawn separately for two axes, each up to spread either way, before
    // localVelocity is added in the same space.
    const Vector3 way = Quaternion::Euler(around(spread), around(spread), 0) * Vector3::Forward() * startSpeed + localVelocity;
    return {.position = followsObject ? offset : object.PointToWorld(offset),
            .velocity = followsObject ? way : object.DirectionToWorld(way) + worldVelocity,
            .size = random.Range(minSize, maxSize),
            .lifetime = random.Range(minLifetime, maxLifetime),
            .color = startColor,
            .turn = maxSpin > 0 ? random.Range(0, 360) : 0,
            .spin = around(maxSpin)};
}

void ParticleSystem::Emit(int count)
{
    for (int i = 0; i < count && int(particles.size()) < mostParticles; ++i)
        Emit(Make());
}

void ParticleSystem::Emit(const Particle& particle)
{
    // The limit holds for single particles as well; those beyond it are dropped silently.
    if (int(particles.size()) >= mostParticles)
        return;
    particles.push_back(particle);
    stale = true;
}

void ParticleSystem::OnLateUpdate()
{
    const float delta = GameTime().Delta();
    // Existing particles move before new ones are emitted, so that a new one is not advanced twice
    // in its first frame.
    for (Particle& particle : particles)
    {
        particle.age += delta;
        particle.velocity += acceleration * delta;
        particle.position += particle.velocity * delta;
        particle.turn += particle.spin * delta;
    }
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
    stale = stale || !particles.empty() || mesh;

    if (!playing)
        return;
    playTime += delta;
    if (emits)
    {
        // Carries fractions over between frames: at a rate of 10 and 0.05 seconds a frame, one
        // falls due every second frame.
        owed += rate * delta;
        // Moves each particle on by the time since it left within this frame, or a jet would be a string of blobs.
        for (; owed >= 1 && int(particles.size()) < mostParticles; --owed)
        {
            Particle particle = Make();
            // The earliest due is the oldest. With a rate of 100 and 5.5 owed, the ages run from
            // 0.045 down to 0.005 seconds, and 0.5 is left over.
            particle.age = std::min((owed - 1) / rate, delta);
            particle.position += particle.velocity * particle.age;
            Emit(particle);
            // The rate counts bursts, not particles: 10 a second with a burst of 3 makes 30. The
            // others share the first one's place but draw their own velocity, size and lifetime.
            for (int i = 1; i < burst; ++i)
            {
                Particle another = Make();
                another.position = particle.position;
                Emit(another);
            }
        }
        // Whole particles are still owed only if the limit ended the loop. They are forgotten, or
        // they would all burst out as soon as there is room.
        owed -= std::floor(owed);
    }
    playing = looping || playTime < duration;
}

Matrix4 ParticleSystem::DrawnPose() const { return followsObject ? Object().LocalToWorld() : Matrix4(); }

std::shared_ptr<Mesh> ParticleSystem::DrawnMesh() const
{
    if (particles.empty())
        return nullptr;
    if (!mesh)
        mesh = std::make_shared<engine::Mesh>();
    // Emit sets the flag, so the first call with particles always fills the new mesh. Later calls
    // refill the same object, so whoever holds it sees the new contents.
    if (!std::exchange(stale, false))
        return mesh;

    std::vector<Vector3> vertices;
    std::vector<engine::Color> colors;
    std::vector<Vector2> uv, uv2;
    engine::Mesh::Indices corners;
    // Starts at a particle rather than at the origin, which would stretch the bounds for a distant
    // system.
    Bounds bounds{particles.front().position, {}};
    float largest = 0;
    const Handle<engine::Camera> camera = stretch > 0 ? Camera::Main() : nullptr;
    for (const Particle& particle : particles)
    {
        const float progress = particle.age / particle.lifetime;
        const engine::Color fade = LerpUnclamped(startColor, endColor, progress);
        // A particle's own colour fades as the system's does.
        engine::Color color = particle.color == startColor ? fade : particle.color;
        // Only the alpha follows the system here: halfway from alpha 1 to 0, a particle with 0.8
        // gets 0.4. A start alpha of 0 is left out, as it cannot be divided by.
        if (!(particle.color == startColor) && startColor.a > 0)
            color.a *= fade.a / startColor.a;
        const float size = particle.size * LerpUnclamped(1.0f, growth, progress);
        const std::uint32_t first = std::uint32_t(vertices.size());
        float turn = particle.turn * std::numbers::pi_v<float> / 180;
        // Half a streak, from the middle to either end: at 10 metres a second and a stretch of 0.1
        // it is 0.5 metres, so the ends lie 1 metre apart.
        const Vector3 half = particle.velocity * (stretch / 2);
        if (stretch > 0 && camera)
        {
            const Vector3 seen = camera->Object().DirectionToLocal(followsObject ? Object().DirectionToWorld(half) : half);
            // Replaces the particle's own turn with the direction of its movement as the camera
            // sees it: 0 for straight up, -90 degrees for movement to the right.
            turn = std::atan2(-seen.x, seen.y);
        }
        for (const Vector2 corner : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}})
        {
            // Without a stretch all four vertices lie at the particle's middle; the corner in uv
            // and the size and turn in uv2 are what tell them apart.
            vertices.push_back(particle.position + half * (corner.y * 2 - 1));
            colors.push_back(color);
            uv.push_back(corner);
            uv2.push_back({size, turn});
        }
        corners.insert(corners.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        bounds.Enclose(particle.position);
        largest = std::max(largest, size);
    }
    // Two vertices without triangles: the bounds have to hold whole squares, not their middles alone.
    vertices.push_back(bounds.Min() - Vector3::One() * largest);
    vertices.push_back(bounds.Max() + Vector3::One() * largest);
    mesh->SetVertices(vertices);
    mesh->SetColors(colors);
    mesh->SetUv(uv);
    mesh->SetUv2(uv2);
    mesh->SetTriangles(corners);
    return mesh;
}
}
