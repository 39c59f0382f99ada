/*
 * Fetches setup texts for the player's vehicle and trailers, and applies them to their dynamics.
 * Downloading and applying are separate steps: LoadCarWWW only stores the texts in static strings,
 * which all instances share, and LoadCar(false) applies them later. The callback tells when the
 * texts are ready. Texts from elsewhere can be applied directly, without touching the stored ones.
 */
#include "SettingsLoader.h"

#include "PlayersVehicle.h"
#include "Trailer.h"
#include "engine/data/Log.h"
#include "engine/net/HttpClient.h"
#include "engine/net/HttpRequest.h"
#include "engine/object/World.h"
#include "mission/GameManager.h"
#include "mission/level/LevelData.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "vehicles/wheeled/CarDynamics.h"
#include "vehicles/wheeled/KeltoCarSettingsProcessor.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<SettingsLoader> registered;
const std::string trailerAppendix = "_trailer";
const std::string notFound = "CAR SETTING\nNOT FOUND";

void Tune(const Handle<CarDynamics>& dynamics, const std::string& text)
{
    if (!dynamics || text.empty())
        return;
    KeltoCarSettingsProcessor::LoadSetting(text, *dynamics);
    // These follow the load so that they work with the new values.
    dynamics->SetWheelsParams();
    dynamics->SetBrakes();
    dynamics->SetTiresType();
}
}

Handle<SettingsLoader> SettingsLoader::Instance() { return World::Current().Find<SettingsLoader>(); }

void SettingsLoader::LoadCar(const std::string& carData, const std::string& trailerData)
{
    const Handle<Vehicle> vehicle = PlayersVehicle();
    if (carData.empty() || !vehicle)
        return;
    Tune(vehicle->Get<CarDynamics>(), carData);
    // The game manager needs no check here: without one, PlayersVehicle() would have returned null
    // above.
    for (const Handle<Trailer>& trailer : GameManager::Instance()->Trailers)
        Tune(trailer->Get<CarDynamics>(), trailerData);
}

void SettingsLoader::LoadCar(bool forceSettingsReload)
{
    if (!forceSettingsReload)
        LoadCar(settingsData, settingsDataTrailer);
}

void SettingsLoader::LoadCarWWW(const std::string& name, std::function<void(const std::string& error)> downloadCallback)
{
    // The name becomes part of the address, so it is checked before any request starts. A bad one
    // is reported at once, within this call.
    if (!Levels::IsPlainName(name))
        return downloadCallback(notFound);
    StartRoutine(LoadCarSettingsWWW(name, std::move(downloadCallback)));
}

// The parameters are taken by value because the routine goes on after its caller has returned, and
// references could dangle by then.
Routine SettingsLoader::LoadCarSettingsWWW(std::string carName, std::function<void(const std::string& error)> downloadCallback)
{
    const std::string address = Hubrex::GetLocalParameter("carSettingsUrl") + PercentEncode(carName);
    Log().Info("START REQUEST:" + address + ".txt");
    const std::shared_ptr<HttpRequest> car = Http().Get(address + ".txt");
    co_await Answer(car);
    std::shared_ptr<HttpRequest> trailer;
    if (const Handle<GameManager> game = GameManager::Instance(); game && !game->Trailers.empty())
    {
        trailer = Http().Get(address + trailerAppendix + ".txt");
        co_await Answer(trailer);
    }
    // Leaves before the stored texts are touched, so a failed download keeps the previous ones. A
    // failure of the trailer's text alone still counts as success.
    if (!car->Error().empty())
    {
        downloadCallback(notFound);
        co_return;
    }
    const auto text = [](const HttpRequest& request) {
        const auto& body = request.Body();
        return std::string(reinterpret_cast<const char*>(body.data()), body.size());
    };
    settingsData = text(*car);
    if (trailer && trailer->Error().empty())
        settingsDataTrailer = text(*trailer);
    downloadCallback({});
}
}
