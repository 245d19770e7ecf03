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

ENUM(NamedPropertyDataType, int, Int, String, Bool, Float)

/// Holds its value in the field of its kind. Readers take the field that they ask for, whatever the kind says.
struct NamedProperty {
    FIELDS(NamedProperty, engine::Record, name, dataType, intVal, boolVal, strVal, floatVal)
    std::string name;
    NamedPropertyDataType dataType = NamedPropertyDataType::Int;
    int intVal = 0;
    bool boolVal = false;
    std::string strVal;
    float floatVal = 0;

    int GetInt() const { return intVal; }
    bool GetBool() const { return boolVal; }
    const std::string& GetString() const { return strVal; }
};

struct Variation {
    FIELDS(Variation, engine::Record, name, properties)
    std::string name;
    std::vector<NamedProperty> properties;

    /// The last one of that name.
    const NamedProperty* GetProperty(std::string_view name) const;
};

class Optimize;

struct Experiment {
    FIELDS(Experiment, engine::Record, name, guid, bucketRange, customDimensionToMark, onlyNewUsers, acceptsNewUsers,
           useLocalBucket, isArchived, variations)
    std::string name;
    std::string guid;  // under which players' buckets are remembered
    BucketRange bucketRange;
    std::string customDimensionToMark;  // a designers' note
    bool onlyNewUsers = false;
    bool acceptsNewUsers = true;  // new players are marked as new on it
    bool useLocalBucket = false;  // draws a bucket of its own
    bool isArchived = false;
    std::vector<Variation> variations;

    bool IsActive(Optimize& optimize) const;
    const Variation* GetActiveVariation(int bucket) const;
};

struct ExperimentsDefinition {
    FIELDS(ExperimentsDefinition, engine::Record, defaultProperties, experiments)
    Variation defaultProperties{"Default_Properties"};
    std::vector<Experiment> experiments;
};

/// The asset that designers write.
struct ExperimentDefinitionAssetStore : engine::Asset {
    FIELDS(ExperimentDefinitionAssetStore, engine::Record, experimentsDefinition)
    ExperimentsDefinition experimentsDefinition;

    static ExperimentDefinitionAssetStore* instance();
};

/// Answers properties for the player of this device.
class Optimize {
public:
    explicit Optimize(const ExperimentsDefinition& definition) { Init(definition); }
    /// A player without a bucket gets one now, and a new player is marked as such.
    void Init(const ExperimentsDefinition& definition);

    int userBucket() const { return dataModel().userBucket; }
    int GetUserBucket(const Experiment& experiment);

    /// What the player's profile says of an experiment; null when nothing.
    ProtoModels::ExperimentData* GetExperimentData(const Experiment& e) const;
    void SetUserIsNewOnExperiment(const Experiment& experiment);
    bool IsNewUserOnExperiment(const Experiment& e) const;

    std::vector<const Experiment*> GetActiveExperiments();
    /// From the last active experiment that knows the name, else from the defaults; null when nobody does.
    const NamedProperty* GetNamedProperty(std::string_view name);
    int GetInt(std::string_view propertyName, int defaultValue);
    bool GetBool(std::string_view propertyName, bool defaultValue);
    std::string GetString(std::string_view propertyName, std::string_view defaultValue);

private:
    static ProtoModels::ExperimentsData& dataModel();  // in the profile that is there now
    ProtoModels::ExperimentData& DataOf(const Experiment& experiment);

    const ExperimentsDefinition* experimentsDefinition = nullptr;
};

}  // namespace QzOptimize

/// What the experiments say about a property: `QzAB::GetInt("Match3ParticlesVariant", 0)`.
class QzAB {
public:
    static int GetInt(std::string_view propertyName, int defaultValue);
    static bool GetBool(std::string_view propertyName, bool defaultValue);
    static std::string GetString(std::string_view propertyName, std::string_view defaultValue);

    // --- the game itself calls none of these ---
    static std::vector<const QzOptimize::Experiment*> GetActiveExperiments();
};

/// The properties that the classic board asks for.
class QzTest {
public:
    static constexpr const char* stagesDBNameString = "StagesDBName";
    static constexpr const char* settingsDBNameString = "SettingsDBName";
    static constexpr const char* match3ParticlesVariantString = "Match3ParticlesVariant";
    static constexpr const char* adaptiveShowMatchString = "adaptiveShowMatch";

    static std::string settingsDBName() { return QzAB::GetString(settingsDBNameString, ""); }
    static int match3ParticlesVariant() { return QzAB::GetInt(match3ParticlesVariantString, 0); }
    static bool showAdaptiveShowMatch() { return QzAB::GetBool(adaptiveShowMatchString, false); }

    // --- the game itself calls none of these ---
    static std::string stagesDBName() { return QzAB::GetString(stagesDBNameString, ""); }
};
