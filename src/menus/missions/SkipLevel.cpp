#include "engine/data/Log.h"
#include "mission/GameManager.h"
#include "scoring/LevelScoreDataManager.h"
#include "services/ads/VideoForLevel.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// Unlocks the level after the loaded one in return for a rewarded video.
class SkipLevel : public VideoForLevel
{
public:
    SkipLevel() : VideoForLevel("SkipLevel") {}

protected:
    void HandleAnswer(const char* answer) override { Log().Info(std::string(answer) + " SKIP"); }
    int LevelToUnlock() const override { return GameManager::Instance()->LevelIndex + 1; }
};

/// Shows its object only while the next level is locked, or only once it is unlocked. After the last level counts as unlocked.
class SkipButtonDisabler : public Component
{
public:
    bool state = false;

    static void Describe(Fields<SkipButtonDisabler>& fields) { fields.Add<&SkipButtonDisabler::state>(); }

protected:
    void OnCreate() override
    {
        On(GameManager::Instance()->GameFinished, &SkipButtonDisabler::HandleLevelDataReloaded);
        On(GameManager::Instance()->LevelDataReloaded, &SkipButtonDisabler::HandleLevelDataReloaded);
    }

private:
    void HandleLevelDataReloaded()
    {
        const Scoring::ScoreList& records = GameManager::Instance()->CurrentModeScoreData();
        const std::size_t next = std::size_t(GameManager::Instance()->LevelIndex) + 1;
        const bool isOpen = next >= records.size() || records[next]->LevelState != Scoring::LevelState::Locked;
        Object().SetActive(isOpen == state);
    }
};

const Registered<SkipLevel, SkipButtonDisabler> registered;
}
}
