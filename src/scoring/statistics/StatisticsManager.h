#pragma once

#include "StatisticsData.h"
#include "base/records/DataManagers.h"
#include "engine/object/Event.h"

namespace Trevalo
{
class GameManager;
}

namespace Trevalo::Statistics
{
class VehicleStatsMeter;

/// Counts the player's runs, and saves the statistics.
class StatisticsManager : public engine::Living, public DataManagement::DocsDataManager
{
public:
    static constexpr const char* directoryPath = "Statistics/";
    static constexpr const char* fileName = "statistics";

    engine::Event<> LevelStatsRegistered; ///< a run has been counted, and is saved next

    static StatisticsManager& Instance();

    /// Counts every mission from now on.
    void Init();

    StatisticsData& Stats() { return *statistics; }
    const engine::Handle<Statistics::VehicleStatsMeter>& VehicleStatsMeter() const { return vehicleStatMeter; }
    void RegisterCarMeter(Statistics::VehicleStatsMeter& statMeter);

    void LoadStatistics();
    void SaveStatistics() const;

private:
    void Watch(GameManager& game);
    void CountRun(const GameManager& game);
    void CountRecords(const GameManager& game);

    std::shared_ptr<StatisticsData> statistics = std::make_shared<StatisticsData>();
    engine::Handle<Statistics::VehicleStatsMeter> vehicleStatMeter;
    bool isWatching = false;
};
}
