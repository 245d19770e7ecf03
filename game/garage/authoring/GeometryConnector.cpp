#include "game/garage/authoring/GeometryConnector.h"

#include "engine/core/World.h"
#include "game/shared/QzUtil.h"

REGISTER(GeometryConnectorSettings)
REGISTER(GeometryConnector)

using namespace engine;
using Link = GeometryConnectorSettings::Link;

const Link* GeometryConnectorSettings::GetLink(std::string_view name) const {
    const auto found = std::ranges::find(links, name, &Link::name);
    return found == links.end() ? nullptr : &*found;
}

void GeometryConnectorSettings::SetAllLinksActive(bool active) const {
    for (const Link& link : links) QzUtil::SetActive(link.rootObject, active);
}

void GeometryConnectorSettings::FindPath(const InParams& inParams, Output& output) {
    const std::string& wanted = inParams.searchPath;
    if (wanted.empty() || wanted == "/") return output.found.push_back({inParams.root, wanted});
    for (const Ref<Object>& child : inParams.root->Children()) {
        if (inParams.stopSearchOnFirst && output.HasFound()) return;
        const std::string name = inParams.namePrefix + "/" + child->name;
        if (wanted == name || wanted == child->name)
            output.found.push_back({child, name});
        else
            FindPath({child, name, wanted, inParams.stopSearchOnFirst}, output);
    }
}

std::pair<const Link*, Ref<Object>> GeometryConnectorSettings::Resolve(std::string_view path) const {
    const size_t end = path.find(']');
    if (std::ranges::count(path, ']') != 1 || end == 0) return {};
    const std::string_view name = path.substr(1, end - 1);
    const Link* link = GetLink(name);
    if (!link || !link->rootObject) {
        Log::Info("Missing Link {}", name);
        return {};
    }
    Output output;
    FindPath({link->rootObject, "", std::string(path.substr(end + 1)), true}, output);
    if (output.HasFound()) return {link, output.found[0].transform};
    Log::Info("Missing Path {}", path);
    return {};
}

Vec3 GeometryConnectorSettings::GetWorldPositionUnderLink(const Link& link, const Object& transform) {
    return link.positionRelativeToRoot ? link.rootObject->ToLocal(transform.Position()) + link.offset
                                       : transform.Position();
}

Ref<Object> GeometryConnectorSettings::InstantiateLinkedObject(std::string_view path, Object* parent) const {
    const auto [link, source] = Resolve(path);
    if (!source) return {};
    const Ref<Object> copy = Clone(source, parent);
    copy->name = source->name;
    copy->SetActive(true);
    QzUtil::CopyWorldTransform(*source, *copy);
    copy->SetPosition(GetWorldPositionUnderLink(*link, *source));
    return copy;
}

void GeometryConnector::AddLoaded(std::string path, const Ref<Object>& transform) {
    loaded.push_back({std::move(path), transform});
}

void GeometryConnector::ClearLoaded() {
    for (const LoadedTransform& one : std::exchange(loaded, {}))
        if (one.transform) DestroyNow(one.transform);
}

void GeometryConnector::Connect() {
    const auto settings = FindSettings();
    if (!settings || !loaded.empty()) return;
    for (const Connection& connection : connections) {
        const Ref<Object> copy = settings->InstantiateLinkedObject(connection.path, &GetObject());
        if (!copy) continue;
        if (connection.changeScale) copy->SetLocalScale(connection.scale);
        if (connection.setLocalPositionAndRotationToZero) copy->SetLocalAngles(Vec3(0));
        if (connection.setLocalPositionAndRotationToZero || connection.setLocalPositionToZero)
            copy->SetLocalPosition(Vec3(0));
        copy->SetLocalPosition(copy->LocalPosition() + connection.offsetPosition);
        AddLoaded(connection.path, copy);
    }
}
