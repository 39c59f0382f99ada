#pragma once

#include "Renderer.h"
#include "engine/data/Random.h"

namespace engine
{
/// Smoke, dust, sparks, rain: many small pictures that face the camera. Emits them by itself while it plays, and on request at any time.
class ParticleSystem : public Renderer
{
public:
    struct Particle
    {
        Vector3 position;   ///< in the world, or in the object's space; see followsObject
        Vector3 velocity;   ///< metres a second
        float size = 1;     ///< metres
        float lifetime = 1; ///< seconds
        engine::Color color;
        float turn = 0; ///< degrees
        float spin = 0; ///< degrees a second
        float age = 0;
    };

    bool emits = true;  ///< by itself, while it plays
    float rate = 10;    ///< a second
    int burst = 1;      ///< particles emitted at a time, from one place
    float duration = 5; ///< seconds that it plays, unless it loops
    bool looping = true;
    bool playsOnStart = true;
    bool followsObject = false; ///< its particles move and turn with the object
    int mostParticles = 1000;

    float minSize = 0.5f;
    float maxSize = 1;
    float growth = 1; ///< size at its end, relative to that at its start
    float minLifetime = 1;
    float maxLifetime = 2;
    engine::Color startColor;
    engine::Color endColor{1, 1, 1, 0};

    float startSpeed = 1;  ///< along the object's forward axis
    float spread = 15;     ///< largest angle away from it, degrees
    Vector3 localVelocity; ///< added, along the object's axes
    Vector3 worldVelocity;
    Vector3 acceleration; ///< in the world; rain and sparks fall
    Vector3 boxSize;      ///< of the box around the object in which particles start
    float maxSpin = 0;    ///< degrees a second, either way
    float stretch = 0;    ///< length of a streak, in seconds of the particle's movement, as for the drops of a jet

    static void Describe(Fields<ParticleSystem>& fields);

    /// These also affect the systems on the objects below its own.
    void Play();
    void Stop(); ///< existing particles live on
    void Clear();
    bool IsPlaying() const { return playing; }
    bool IsAlive() const { return playing || !particles.empty(); }

    void Emit(int count);
    void Emit(const Particle& particle);
    const std::vector<Particle>& Particles() const { return particles; }

    std::shared_ptr<engine::Mesh> DrawnMesh() const override;
    Matrix4 DrawnPose() const override;

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    template <class Call>
    void EachBelow(Call call);
    Particle Make();

    std::vector<Particle> particles;
    RandomSource random;
    float playTime = 0;
    float owed = 0; ///< fraction of a particle still to be emitted
    bool playing = false;
    mutable std::shared_ptr<engine::Mesh> mesh;
    mutable bool stale = false;
};
}
