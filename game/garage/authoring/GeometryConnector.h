#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Object.h"

/// Names the roots of geometry that was made apart. What lies below one is addressed as "[Link]/Frame/Door", or as
/// "[Link]Door" wherever that is.
class GeometryConnectorSettings : public engine::Component {
public:
    struct Link {
        FIELDS(Link, engine::Record, name, rootObject, positionRelativeToRoot, offset)
        std::string name;
        engine::Ref<engine::Object> rootObject;
        bool positionRelativeToRoot = false;  // copies stand as if the root stood at `offset`
        engine::Vec3 offset{0};
    };
    struct InParams {
        engine::Ref<engine::Object> root;
        std::string namePrefix, searchPath;
        bool stopSearchOnFirst = false;
    };
    struct Output {
        struct FoundItem {
            engine::Ref<engine::Object> transform;
            std::string name;
        };
        std::vector<FoundItem> found;
        bool HasFound() const { return !found.empty(); }
    };
    FIELDS(GeometryConnectorSettings, engine::Component, links, HideAllLinks)
    std::vector<Link> links;

    const Link* GetLink(std::string_view name) const;
    void SetAllLinksActive(bool active) const;
    void HideAllLinks() { SetAllLinksActive(false); }
    engine::Ref<engine::Object> InstantiateLinkedObject(std::string_view path, engine::Object* parent) const;
    static engine::Vec3 GetWorldPositionUnderLink(const Link& link, const engine::Object& transform);
    static void FindPath(const InParams& inParams, Output& output);

    // --- the game itself calls none of these ---
    engine::Ref<engine::Object> GetLinkedObject(std::string_view path) const { return Resolve(path).second; }

private:
    std::pair<const Link*, engine::Ref<engine::Object>> Resolve(std::string_view path) const;
};

/// Brings linked geometry into a sub-part, and remembers what it brought.
class GeometryConnector : public engine::Component {
public:
    struct Connection {
        FIELDS(Connection, engine::Record, path, changeScale, scale, setLocalPositionAndRotationToZero,
               setLocalPositionToZero, offsetPosition)
        std::string path;
        bool changeScale = false;
        engine::Vec3 scale{1};
        bool setLocalPositionAndRotationToZero = false, setLocalPositionToZero = false;
        engine::Vec3 offsetPosition{0};
    };
    struct LoadedTransform {
        FIELDS(LoadedTransform, engine::Record, path, transform)
        std::string path;
        engine::Ref<engine::Object> transform;
    };
    FIELDS(GeometryConnector, engine::Component, connections, loaded)
    std::vector<Connection> connections;
    std::vector<LoadedTransform> loaded;

    engine::Ref<GeometryConnectorSettings> FindSettings() const { return GetInParents<GeometryConnectorSettings>(); }
    void AddLoaded(std::string path, const engine::Ref<engine::Object>& transform);
    /// Carries out the connections, unless it has brought something already.
    void Connect();

    // --- the game itself calls none of these ---
    void ClearLoaded();
};
