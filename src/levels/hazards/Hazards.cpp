#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/math/Approach.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/TouchedColliders.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Screen.h"
#include "engine/sprite/TextSprite.h"
#include "levels/things/SceneBehaviours.h"
#include "mission/GameManager.h"
#include "mission/GameSettings.h"
#include "mission/level/LevelElement.h"
#include "mission/messages/MiscTexts.h"
#include "mission/recording/IntervalFrameRecorder.h"
#include "navigation/EmergencyCheckpoint.h"
#include "ui/tweens/StageObjectAnimation.h"
#include "vehicles/PlayersVehicle.h"

#include <algorithm>
#include <cmath>

using namespace engine;

// Things along the way that burn, sink, explode or show text. Only templates name these classes.
namespace Trevalo::Levels
{
namespace
{
/// The vehicle or trailer that a collider belongs to: the object two levels above it.
Handle<SceneObject> Grandparent(const Collider& collider)
{
    const Handle<SceneObject> parent = collider.Object().Parent();
    return parent ? parent->Parent() : nullptr;
}

/// Text over the road, shown while the vehicle is near.
class TextTrigger : public LevelElement
{
public:
    Handle<TextSprite> font;
    Handle<TriggerObject> trigger;

    static void Describe(Fields<TextTrigger>& fields) { fields.Add<&TextTrigger::font, &TextTrigger::trigger>(); }

    void ResetObjectState() override
    {
        LevelElement::ResetObjectState();
        inside.Clear();
        if (animation)
            animation->Rewind();
    }

protected:
    void ExchangeParameters(ParameterExchange& exchange) override
    {
        ::TransformValue fontTransform(font->Object()), triggerTransform(trigger->Object());
        exchange.Required("fontTransform", fontTransform).Required("triggerTransform", triggerTransform).Required("text", text);
        font->SetText(Translated(text));
        Place(font->Object(), fontTransform);
        Place(trigger->Object(), triggerTransform);
    }
    void OnStart() override
    {
        animation = font->Get<StageObjectAnimation>();
        if (animation)
            animation->Rewind();
        On(trigger->TriggerEnter, [this](Collider& collider) {
            if (IsPlayersVehicle(collider) && inside.Add(collider) && animation)
                animation->Play();
        });
        On(trigger->TriggerExit, [this](Collider& collider) {
            if (inside.Remove(collider))
                Hide();
        });
        if (const Handle<GameManager> game = GameManager::Instance())
            On(game->EndGameAnimationStarted, [this] {
                if (!inside.IsEmpty())
                    Hide(); // or the text would show through the end screen
                inside.Clear();
            });
    }
    /// Fades the text out before the edge of the screen cuts it off.
    void OnLateUpdate() override
    {
        const bool isHidden = animation && inside.IsEmpty() && !animation->IsPlaying();
        const Handle<Camera> camera = Camera::Main();
        if (isHidden || !camera)
            return;
        const Rect words = font->LocalRect();
        float room = 1; // between the text and the side of the screen, as a fraction of the screen's width
        for (const float end : {words.x, words.Right()})
        {
            const float place = camera->WorldToScreen(font->Object().PointToWorld({end, 0, 0})).x / float(Screen::Current().width);
            room = std::min({room, place, 1 - place});
        }
        font->SetAlpha(InverseLerp(0, 0.03f, room));
    }

private:
    void Hide()
    {
        if (animation)
            animation->PlayReverse();
    }
    static void Place(SceneObject& object, const ::TransformValue& value)
    {
        object.SetPosition(value.Position());
        object.SetLocalEulerAngles(value.Rotation());
        object.SetLocalScale(value.Scale());
    }
    static std::string Translated(const std::string& text)
    {
        constexpr std::pair<const char*, const char*> prefixes[] = {{"WELCOME", MiscTexts::welcome},
                                                                    {"OR", MiscTexts::followGreenMarkers},
                                                                    {"GO LEFT TO PRACTICE", MiscTexts::followGreenMarkers},
                                                                    {"FOLLOW GREEN MARKERS", MiscTexts::followGreenMarkers},
                                                                    {"< < < GO LEFT", MiscTexts::goLeft},
                                                                    {"< < <  STOP HERE", MiscTexts::stopHere}};
        for (const auto& [prefix, words] : prefixes)
            if (text.starts_with(prefix))
                return words;
        return text;
    }

    Handle<StageObjectAnimation> animation;
    TouchedColliders inside;
    std::string text; ///< untranslated
};

/// Explosions were removed from the game: this only logs an error.
class MineManager : public Component
{
public:
    void Explode(const Vector3&, RigidBody&, float, float, float)
    {
        Log().Error("The mine manager is disabled, and its effects were removed");
    }
};

/// Goes off when the vehicle comes near, at most once every four seconds. Touching it is a crash.
class Mine : public LevelElement
{
public:
    float explosionForceMultiplier = 6;
    float explosionRadius = 5;
    float upwardsModifier = 3;

    static void Describe(Fields<Mine>& fields)
    {
        fields.Add<&Mine::explosionForceMultiplier, &Mine::explosionRadius, &Mine::upwardsModifier>();
    }

    void ResetObjectState() override
    {
        LevelElement::ResetObjectState();
        canApplyForce = true;
    }

protected:
    void OnTriggerEnter(Collider& collider) override
    {
        if (GameManager::Instance()->IsPaused() || Settings::Chosen().GameDifficulty() == GameDifficulty::Baby ||
            !IsPlayersVehicle(collider))
            return;
        const Handle<SceneObject> above = Grandparent(collider);
        Handle<RigidBody> body = above ? above->Get<RigidBody>() : nullptr;
        if (!body)
            body = collider.Get<RigidBody>();
        if (!body)
            return Log().Info("Did not find rigidbody");
        if (!std::exchange(canApplyForce, false))
            return;
        if (const Handle<MineManager> manager = World::Current().Find<MineManager>())
            manager->Explode(Position(), *body, explosionForceMultiplier, explosionRadius, upwardsModifier);
        After(4, [this] { ResetObjectState(); });
    }

private:
    bool canApplyForce = true;
};

/// Scales its flames to its size, and picks a sound to match.
class Fire : public LevelElement
{
public:
    Vector3 size{1, 1, 1};
    std::shared_ptr<AudioClip> smallFireSund, mediumFireSund, bigFireSund;

    static void Describe(Fields<Fire>& fields)
    {
        fields.Add<&Fire::size, &Fire::smallFireSund, &Fire::mediumFireSund, &Fire::bigFireSund>();
    }

protected:
    void ExchangeParameters(ParameterExchange& exchange) override { exchange.Required("Size", size); }
    void OnStart() override
    {
        for (const Handle<SceneObject>& flame : Object().Children())
            flame->SetLocalScale(size);
        const Handle<AudioSource> source = Get<AudioSource>();
        if (!source)
            return;
        source->clip = size.x <= 2 ? smallFireSund : size.x <= 4 ? mediumFireSund : bigFireSund;
        source->minDistance *= Length(size);
        source->maxDistance *= Length(size);
        source->Play();
    }
};

/// Sets off fireworks when the vehicle arrives, once per run.
class FireworksTrigger : public LevelElement
{
public:
    Handle<SceneObject> rootAnim;
    Handle<ParticleSystem> fireworksAnim1, fireworksAnim2;
    std::vector<std::shared_ptr<AudioClip>> fireworksSounds;

    static void Describe(Fields<FireworksTrigger>& fields)
    {
        using Self = FireworksTrigger;
        fields.Add<&Self::rootAnim, &Self::fireworksAnim1, &Self::fireworksAnim2, &Self::fireworksSounds>();
    }

    void ResetObjectState() override {}
    bool WentOff() const { return wentOff; }
    void SetWentOff(bool value)
    {
        wentOff = value;
        for (const Handle<ParticleSystem>& fireworks : {fireworksAnim1, fireworksAnim2})
        {
            fireworks->Stop();
            fireworks->Clear();
            if (wentOff)
                fireworks->Play();
        }
        const Handle<AudioSource> source = Get<AudioSource>();
        if (!source || fireworksSounds.empty())
            return;
        source->Stop();
        if (!wentOff)
            return;
        source->clip = fireworksSounds[std::size_t(Random().Int(0, int(fireworksSounds.size()) - 1))];
        source->Play();
    }

protected:
    void OnCreate() override
    {
        LevelElement::OnCreate();
        NowOrOnce(bool(GameManager::Instance()), GameManager::InstanceInit,
                  [this] { On(GameManager::Instance()->LevelLoaded, [this] { SetWentOff(false); }); });
    }
    void ExchangeParameters(ParameterExchange& exchange) override
    {
        Vector3 place = rootAnim->LocalPosition();
        exchange.Required("posX", place.x).Required("posY", place.y).Required("posZ", place.z);
        rootAnim->SetLocalPosition(place);
    }
    void OnTriggerEnter(Collider& collider) override
    {
        const Handle<SceneObject> above = Grandparent(collider);
        if (IsPlayersVehicle(collider) && !(above && above->Name() == "Trailer") && !wentOff)
            SetWentOff(true);
    }

private:
    bool wentOff = false;
};

/// Rewinds the fireworks, so that they can go off again.
class FireworksStateRecorder : public IntervalFrameRecorder
{
protected:
    void ListValues() override
    {
        const Handle<FireworksTrigger> fireworks = Get<FireworksTrigger>();
        Changes([fireworks] { return fireworks->WentOff(); },
                [fireworks](bool wentOff) {
                    if (wentOff != fireworks->WentOff())
                        fireworks->SetWentOff(wentOff);
                });
    }
};

/// A sinking ship. It is under water when the target time runs out, and then the mission is lost. It keeps sinking across all steps of
/// the mission, and the fires aboard sink with it.
class ShipSinking : public LevelElement
{
public:
    Handle<SceneObject> hull;

    static void Describe(Fields<ShipSinking>& fields) { fields.Add<&ShipSinking::hull>(); }

protected:
    void OnStart() override
    {
        const Handle<GameManager> game = GameManager::Instance();
        On(game->GameFinished, [this] { Forget(true); });
        On(game->GameRestart, [this] {
            Forget(false);
            SetSpeed(0);
        });
        On(game->GameStarted, [this] {
            SetSpeed(speed);
            if (work.empty())
                FindWork();
        });
        // Fraction of the time until the ship sinks. A slower rescue still wins.
        constexpr float forThreeStars = 0.6f;
        game->SetTimeLimit(game->BestTime, Gameplay::FailureCause::Sunk); // the clock counts down to the sinking
        game->BestTime *= forThreeStars;
        animator = FindBelow<Animator>();
        const float targetTime = game->CurrentLevelSettings ? game->CurrentLevelSettings->TargetTime : 0;
        speed = targetTime > 0 ? 1 / targetTime : 0;
        if (!animator)
            return;
        SetSpeed(0);
        const Carried& carried = Carried::Current();
        if (carried.state != 0 && game->CurrentLevelSettings && game->CurrentLevelSettings->IsStep)
            animator->Play(carried.state, carried.time);
    }
    void OnLateUpdate() override
    {
        for (const Fire& fire : fires)
            fire.flames->SetPosition(hull->PointToWorld(fire.place));
        const Handle<GameManager> game = GameManager::Instance();
        // Once everyone is picked up and all fires are out, a timeout is no longer blamed on the sinking.
        const bool isSaved = !work.empty() && std::ranges::all_of(work, [](const auto& each) { return each->isFinished; });
        game->TimeoutCause = isSaved ? Gameplay::FailureCause::TimeUp : Gameplay::FailureCause::Sunk;
        if (!animator || speed == 0 || game->GameState() != GameState::Playing)
            return;
        // Extra time, after a crash or from a life ring, keeps the ship afloat for as long.
        const float due = 1 - game->TimeLeft() * speed;
        if (AnimatorMoment now = animator->Current(); now.normalizedTime > due + 0.01f)
        {
            now.normalizedTime = due;
            animator->PutBack(now);
        }
        if (due >= 1)
            game->Lose(game->TimeoutCause);
    }
    void OnDestroy() override
    {
        LevelElement::OnDestroy();
        if (!hasLevelFinished && animator)
            Carried::Current() = {animator->Current().path, animator->Current().normalizedTime};
    }

private:
    /// State of the sinking, which the mission's next step continues.
    struct Carried
    {
        std::uint32_t state = 0;
        float time = 0;
        static Carried& Current() { return World::Current().Get<Carried>(); }
    };

    struct Fire
    {
        Handle<SceneObject> flames;
        Vector3 place; ///< in the hull's local space
    };

    void FindWork()
    {
        constexpr float aboard = 6; // metres from the ship's middle
        work = World::Current().FindAll<EmergencyCheckpoint>();
        for (const Handle<EmergencyCheckpoint>& each : work)
            if (!each->takenAlong && Distance(each->emergencyObject->Position(), Position()) < aboard)
                fires.push_back({each->emergencyObject, Object().PointToLocal(each->emergencyObject->Position())});
    }
    void SetSpeed(float value)
    {
        if (animator)
            animator->SetFloat("AnimationSpeed", value);
    }
    void Forget(bool isOver)
    {
        hasLevelFinished = isOver;
        Carried::Current() = {};
    }

    Handle<Animator> animator;
    std::vector<Handle<EmergencyCheckpoint>> work; ///< everything to do: people to pick up, fires to put out
    std::vector<Fire> fires;
    float speed = 0;
    bool hasLevelFinished = false;
};

const Registered<TextTrigger, MineManager, Mine, Fire, FireworksTrigger, FireworksStateRecorder, ShipSinking> registered;
}
}
