#include "game/persistence/config/Optimize.h"

#include "engine/core/Random.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/profile/QzPlayerSettings.h"

using namespace engine;

namespace QzOptimize {
namespace {

int DrawBucket() { return Random::Effects().Range(0, 100); }

}  // namespace

const NamedProperty* Variation::GetProperty(std::string_view wanted) const {
    const auto found = std::find_if(properties.rbegin(), properties.rend(),
                                    [&](const NamedProperty& property) { return property.name == wanted; });
    return wanted.empty() || found == properties.rend() ? nullptr : &*found;
}

const Variation* Experiment::GetActiveVariation(int bucket) const {
    if (!bucketRange.Contains(bucket) || variations.empty()) return nullptr;
    const int count = static_cast<int>(variations.size()), width = bucketRange.count() / count;
    const int index = width == 0 ? 0 : (bucket - bucketRange.min) / width;
    return &variations[static_cast<size_t>(std::min(index, count - 1))];
}

Optimize::Optimize(const ExperimentsDefinition& definition) : definition_(definition) {
    if (Player().isUserBucketSet) return;
    QzPlayerSettings& settings = *QzPlayerSettings::instance();
    settings.model.experiments = std::make_shared<ProtoModels::ExperimentsData>();
    if (settings.IsNewPlayer()) {
        for (const Experiment& experiment : definition_.experiments) {
            if (experiment.acceptsNewUsers) DataOf(experiment).isNewUserOnExperiment = true;
        }
    }
    Player().userBucket = DrawBucket();
    Player().isUserBucketSet = true;
    settings.Save();
}

ProtoModels::ExperimentsData& Optimize::Player() {
    auto& player = QzPlayerSettings::instance()->model.experiments;
    if (!player) player = std::make_shared<ProtoModels::ExperimentsData>();
    return *player;
}

ProtoModels::ExperimentData& Optimize::DataOf(const Experiment& experiment) {
    auto& known = Player().experiments;
    const auto found =
        std::find_if(known.begin(), known.end(), [&](const auto& data) { return data.guid == experiment.guid; });
    if (found != known.end()) return *found;
    known.emplace_back().guid = experiment.guid;
    return known.back();
}

int Optimize::GetUserBucket(const Experiment& experiment) {
    if (!experiment.useLocalBucket) return userBucket();
    ProtoModels::ExperimentData& data = DataOf(experiment);
    if (!data.isBucketSet) {
        data.userBucket = DrawBucket();
        data.isBucketSet = true;
        QzPlayerSettings::instance()->Save();
    }
    return data.userBucket;
}

bool Optimize::IsActive(const Experiment& experiment) {
    if (experiment.isArchived) return false;
    if (experiment.onlyNewUsers && !DataOf(experiment).isNewUserOnExperiment) return false;
    return experiment.bucketRange.Contains(GetUserBucket(experiment));
}

std::vector<const Experiment*> Optimize::GetActiveExperiments() {
    std::vector<const Experiment*> active;
    for (const Experiment& experiment : definition_.experiments) {
        if (IsActive(experiment)) active.push_back(&experiment);
    }
    return active;
}

const NamedProperty* Optimize::GetNamedProperty(std::string_view name) {
    const auto active = GetActiveExperiments();
    for (auto experiment = active.rbegin(); experiment != active.rend(); ++experiment) {
        const Variation* variation = (*experiment)->GetActiveVariation(GetUserBucket(**experiment));
        if (const NamedProperty* property = variation ? variation->GetProperty(name) : nullptr) return property;
    }
    return definition_.defaultProperties.GetProperty(name);
}

}  // namespace QzOptimize

namespace {

QzOptimize::Optimize& Experiments() {
    struct Held {
        QzOptimize::Optimize optimize{
            ConfigAsset<QzOptimize::ExperimentDefinitionAssetStore>("ExperimentDefinitionAssetStore")
                ->experimentsDefinition};
    };
    return Single<Held>()->optimize;
}

}  // namespace

int QzAB::GetInt(std::string_view propertyName, int defaultValue) {
    const auto* property = Experiments().GetNamedProperty(propertyName);
    return property ? property->intVal : defaultValue;
}
bool QzAB::GetBool(std::string_view propertyName, bool defaultValue) {
    const auto* property = Experiments().GetNamedProperty(propertyName);
    return property ? property->boolVal : defaultValue;
}
std::string QzAB::GetString(std::string_view propertyName, std::string_view defaultValue) {
    const auto* property = Experiments().GetNamedProperty(propertyName);
    return property ? property->strVal : std::string(defaultValue);
}
std::vector<const QzOptimize::Experiment*> QzAB::GetActiveExperiments() { return Experiments().GetActiveExperiments(); }
