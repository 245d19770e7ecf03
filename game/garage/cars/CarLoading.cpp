// The scenes of the catalogue's cars, as they come and go.
#include "engine/core/Application.h"
#include "engine/services/Http.h"
#include "engine/services/Services.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Encoding.h"
#include "engine/storage/Storage.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/scene/SceneLoader.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/cars/CarsDB.h"

using namespace engine;

namespace {

constexpr const char* downloads = "cars";  // a folder of the device's
constexpr HttpLimits bundleLimits{.bytes = 32 << 20, .seconds = 300};

/// A catalogue names the archive's digest in hexadecimal letters, small or large.
bool IsExpected(std::string_view archive, const CarsDB::Car& car) {
    return std::ranges::equal(ToHex(Sha256(archive)), car.assetBundleSha256,
                              [](unsigned char a, unsigned char b) { return std::toupper(a) == std::toupper(b); });
}

/// Lays the files of a tar archive into a folder of the device's, and answers the name of the first scene among them.
/// Nothing for an archive without one, or one that is damaged.
std::string Unpack(std::string_view archive, const std::string& folder) {
    constexpr size_t block = 512;
    constexpr std::string_view scenes = "scenes/", ending = ".layout";
    std::string scene;
    while (archive.size() >= block && archive[0] != '\0') {
        const std::string name(archive.substr(0, std::min<size_t>(archive.find('\0'), 100)));
        const size_t size = std::strtoul(std::string(archive.substr(124, 12)).c_str(), nullptr, 8);
        const bool isFile = archive[156] == '0';
        archive.remove_prefix(block);
        if (size > archive.size() || name.starts_with('/') || name.find("..") != name.npos) return {};
        if (isFile && !Application::Current().storage->files.Write(folder + "/" + name, archive.substr(0, size)))
            return {};
        if (isFile && scene.empty() && name.starts_with(scenes) && name.ends_with(ending))
            scene = name.substr(scenes.size(), name.size() - scenes.size() - ending.size());
        archive.remove_prefix(std::min(archive.size(), (size + block - 1) / block * block));
    }
    return scene;
}

/// Gets the files of a car that does not come with the game, from the device if they were here before.
Routine Download(CarsDB::LoadCarRequest& request, std::string& sceneName) {
    const CarsDB::Car& car = *request.car;
    Files& files = Application::Current().storage->files;
    const std::string folder = fmt::format("{}/{}", downloads, car.name);
    std::string bundle = files.Read(folder + ".tar").value_or("");
    if (!IsExpected(bundle, car)) {
        Http& http = *Application::Current().services->http;
        const auto answer = std::make_shared<std::optional<HttpAnswer>>();
        const Http::Ticket ticket =
            http.Get(car.assetBundleURL(), bundleLimits, [answer](HttpAnswer it) { *answer = std::move(it); });
        for (; !*answer; co_await NextFrame()) request.progress = http.Progress(ticket);
        bundle = std::move((*answer)->body);
        if (!(*answer)->Success() || !IsExpected(bundle, car)) {
            Log::Info("{} did not come from {}: {}", car.name, Http::ForLog(car.assetBundleURL()),
                      (*answer)->Success() ? "it is another file" : (*answer)->error);
            co_return;
        }
        files.Write(folder + ".tar", bundle);
    }
    sceneName = Unpack(bundle, folder);
    if (!sceneName.empty()) Assets::AddFolder(files.PathOf(folder).string());
}

/// Loads the scene of a car that comes with the game. If nobody waits for it any more when it is there, it goes again.
Routine LoadFromPackage(CarsDB::Car* car) {
    SceneLoader& loader = *GameModule::Scene.Get();
    const std::string name = car->sceneName;
    while (loader.SceneIsLoading(name) || loader.SceneIsUnloading(name)) co_await NextFrame();
    const auto waiting = std::make_shared<CarsDB::Car*>(car);
    const auto onLoaded = [waiter = std::weak_ptr(waiting), name](const Ref<Scene>& scene) {
        if (const auto wanted = waiter.lock())
            (*wanted)->scene = scene;
        else
            GameModule::Scene->UnloadScene(name);
    };
    loader.LoadScene(name, LoadSceneMode::Additive, onLoaded, false, 100, car->assetBundleName);
    while (loader.SceneIsLoading(name)) co_await NextFrame();
}

/// What was downloaded lies in no package, so the engine loads it.
Routine LoadDownloaded(CarsDB::LoadCarRequest& request) {
    CarsDB::Car* car = request.car;
    std::string sceneName;
    co_await Download(request, sceneName);
    request.isError = sceneName.empty();
    if (request.isError) co_return;
    car->scene = World::Current().LoadScene(sceneName, true, [car](const Ref<Scene>& scene) {
        if (!(car->scene == scene)) World::Current().UnloadScene(scene);  // another car was asked for meanwhile
    });
    for (const Ref<Scene> scene = car->scene; !scene->IsDone(); co_await NextFrame())
        request.progress = scene->progress;
}

}  // namespace

Routine CarsDB::Load(LoadCarRequest& loadRequest) {
    Car* car = loadRequest.car;
    UnloadScenes();
    if (car->sceneName.empty())
        co_await LoadDownloaded(loadRequest);
    else
        co_await LoadFromPackage(car);
    if (car->scene && !car->scene->roots.empty()) {
        car->rootTransform = car->scene->roots.front();
        for (const Ref<Object>& root : car->scene->roots)
            if (!car->sceneBehaviour) car->sceneBehaviour = root->Get<CarScene>();
    }
    loadRequest.isDone = true;
}

void CarsDB::RemoveDownloads() {
    std::error_code ignored;  // there may be none
    std::filesystem::remove_all(Application::Current().storage->files.PathOf(downloads), ignored);
}

void CarsDB::UnloadScenes() {
    for (Car& car : carsList) {
        if (car.scene && GameModule::Scene && GameModule::Scene->SceneIsLoaded(car.scene->name))
            GameModule::Scene->UnloadScene(car.scene->name);
        else if (car.scene)
            World::Current().UnloadScene(car.scene);
        car.scene = nullptr;
        car.rootTransform = nullptr;
        car.sceneBehaviour = nullptr;
    }
}
