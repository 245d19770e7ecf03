#pragma once
#include "engine/core/Fields.h"
#include "game/persistence/records/ProtoModels.h"

/// Experiments with groups of players. A player falls into one of 100 buckets and stays there; an experiment covers a
/// range of buckets and divides it among its variations, each of which gives named properties other values.
namespace QzOptimize {

struct BucketRange {
    FIELDS(BucketRange, engine::Record, min, max)
    int min = 0;
    int max = 100;  // no longer inside

    bool Contains(int bucket) const { return min <= bucket && bucket < max; }
    int count() const { return max - min; }
};

/// Holds its value in the field of its kind.
struct NamedProperty {
    FIELDS(NamedProperty, engine::Record, name, intVal, boolVal, strVal)
    std::string name;
    int intVal = 0;
    bool boolVal = false;
    std::string strVal;
};

struct Variation {
    FIELDS(Variation, engine::Record, name, properties)
    std::string name;
    std::vector<NamedProperty> properties;

    /// The last one of that name.
    const NamedProperty* GetProperty(std::string_view name) const;
};

struct Experiment {
    FIELDS(Experiment, engine::Record, name, guid, bucketRange, onlyNewUsers, acceptsNewUsers, useLocalBucket,
           isArchived, variations)
    std::string name;
    std::string guid;  // under which players' buckets are remembered
    BucketRange bucketRange;
    bool onlyNewUsers = false;
    bool acceptsNewUsers = true;  // new players are marked as new on it
    bool useLocalBucket = false;  // draws a bucket of its own
    bool isArchived = false;
    std::vector<Variation> variations;

    const Variation* GetActiveVariation(int bucket) const;
};

struct ExperimentsDefinition {
    FIELDS(ExperimentsDefinition, engine::Record, defaultProperties, experiments)
    Variation defaultProperties;
    std::vector<Experiment> experiments;
};

/// The asset that designers write.
struct ExperimentDefinitionAssetStore : engine::Asset {
    FIELDS(ExperimentDefinitionAssetStore, engine::Record, experimentsDefinition)
    ExperimentsDefinition experimentsDefinition;
};

/// Answers properties for the player of this device.
class Optimize {
public:
    /// A player without a bucket gets one now.
    explicit Optimize(const ExperimentsDefinition& definition);

    int userBucket() const { return Player().userBucket; }
    std::vector<const Experiment*> GetActiveExperiments();
    /// From the last active experiment that knows the name, else from the defaults; null when nobody does.
    const NamedProperty* GetNamedProperty(std::string_view name);

private:
    static ProtoModels::ExperimentsData& Player();
    static ProtoModels::ExperimentData& DataOf(const Experiment& experiment);
    int GetUserBucket(const Experiment& experiment);
    bool IsActive(const Experiment& experiment);

    const ExperimentsDefinition& definition_;
};

}  // namespace QzOptimize

/// What the experiments say about a property: `QzAB::GetInt("Match3ParticlesVariant", 0)`.
class QzAB {
public:
    static int GetInt(std::string_view propertyName, int defaultValue);
    static bool GetBool(std::string_view propertyName, bool defaultValue);
    static std::string GetString(std::string_view propertyName, std::string_view defaultValue);
    static std::vector<const QzOptimize::Experiment*> GetActiveExperiments();
};

/// The properties that the classic board asks for.
class QzTest {
public:
    static std::string settingsDBName() { return QzAB::GetString("SettingsDBName", ""); }
    static int match3ParticlesVariant() { return QzAB::GetInt("Match3ParticlesVariant", 0); }
    static bool showAdaptiveShowMatch() { return QzAB::GetBool("adaptiveShowMatch", false); }
};
