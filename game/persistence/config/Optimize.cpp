#include "game/persistence/config/Optimize.h"

#include "engine/core/Random.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/config/ConfigBase.h"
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

bool Experiment::IsActive(Optimize& optimize) const {
    if (isArchived || (onlyNewUsers && !optimize.IsNewUserOnExperiment(*this))) return false;
    return bucketRange.Contains(optimize.GetUserBucket(*this));
}

ExperimentDefinitionAssetStore* ExperimentDefinitionAssetStore::instance() {
    return ConfigAsset<ExperimentDefinitionAssetStore>("ExperimentDefinitionAssetStore");
}

void Optimize::Init(const ExperimentsDefinition& definition) {
    experimentsDefinition = &definition;
    if (dataModel().isUserBucketSet) return;
    QzPlayerSettings& settings = *QzPlayerSettings::instance();
    dataModel() = {};
    // The version is stored, so a player is still new when the first question comes many runs later.
    if (settings.model.version == ConfigBase::instance()->initialPlayerVersion) {
        for (const Experiment& experiment : definition.experiments) {
            if (experiment.acceptsNewUsers) SetUserIsNewOnExperiment(experiment);
        }
    }
    dataModel().userBucket = DrawBucket();
    dataModel().isUserBucketSet = true;
    settings.Save();
}

ProtoModels::ExperimentsData& Optimize::dataModel() {
    auto& player = QzPlayerSettings::instance()->model.experiments;
    if (!player) player = std::make_shared<ProtoModels::ExperimentsData>();
    return *player;
}

ProtoModels::ExperimentData* Optimize::GetExperimentData(const Experiment& e) const {
    auto& known = dataModel().experiments;
    const auto found = std::ranges::find(known, e.guid, &ProtoModels::ExperimentData::guid);
    return found == known.end() ? nullptr : &*found;
}

ProtoModels::ExperimentData& Optimize::DataOf(const Experiment& experiment) {
    if (auto* known = GetExperimentData(experiment)) return *known;
    return dataModel().experiments.emplace_back(ProtoModels::ExperimentData{.guid = experiment.guid});
}

void Optimize::SetUserIsNewOnExperiment(const Experiment& experiment) {
    DataOf(experiment).isNewUserOnExperiment = true;
}

bool Optimize::IsNewUserOnExperiment(const Experiment& e) const {
    const auto* known = GetExperimentData(e);
    return known && known->isNewUserOnExperiment;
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

std::vector<const Experiment*> Optimize::GetActiveExperiments() {
    Init(*experimentsDefinition);  // the profile may have been replaced by one without a bucket
    std::vector<const Experiment*> active;
    for (const Experiment& experiment : experimentsDefinition->experiments) {
        if (experiment.IsActive(*this)) active.push_back(&experiment);
    }
    return active;
}

const NamedProperty* Optimize::GetNamedProperty(std::string_view name) {
    const auto active = GetActiveExperiments();
    for (auto experiment = active.rbegin(); experiment != active.rend(); ++experiment) {
        const Variation* variation = (*experiment)->GetActiveVariation(GetUserBucket(**experiment));
        if (const NamedProperty* property = variation ? variation->GetProperty(name) : nullptr) return property;
    }
    return experimentsDefinition->defaultProperties.GetProperty(name);
}

int Optimize::GetInt(std::string_view propertyName, int defaultValue) {
    const NamedProperty* property = GetNamedProperty(propertyName);
    return property ? property->GetInt() : defaultValue;
}

bool Optimize::GetBool(std::string_view propertyName, bool defaultValue) {
    const NamedProperty* property = GetNamedProperty(propertyName);
    return property ? property->GetBool() : defaultValue;
}

std::string Optimize::GetString(std::string_view propertyName, std::string_view defaultValue) {
    const NamedProperty* property = GetNamedProperty(propertyName);
    return property ? property->GetString() : std::string(defaultValue);
}

}  // namespace QzOptimize

static QzOptimize::Optimize& Experiments() {
    struct Held {
        QzOptimize::Optimize optimize{QzOptimize::ExperimentDefinitionAssetStore::instance()->experimentsDefinition};
    };
    return Single<Held>()->optimize;
}

int QzAB::GetInt(std::string_view propertyName, int defaultValue) {
    return Experiments().GetInt(propertyName, defaultValue);
}

bool QzAB::GetBool(std::string_view propertyName, bool defaultValue) {
    return Experiments().GetBool(propertyName, defaultValue);
}

std::string QzAB::GetString(std::string_view propertyName, std::string_view defaultValue) {
    return Experiments().GetString(propertyName, defaultValue);
}
std::vector<const QzOptimize::Experiment*> QzAB::GetActiveExperiments() { return Experiments().GetActiveExperiments(); }
