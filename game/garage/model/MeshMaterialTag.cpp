#include "game/garage/model/MeshMaterialTag.h"

REGISTER(MarkMeshMaterialsWithTag)

using namespace engine;

std::vector<MeshMaterialTag> MarkMeshMaterialsWithTag::TagsOf(const Object& object) {
    const auto marks = object.GetInParents<MarkMeshMaterialsWithTag>();
    std::vector<MeshMaterialTag> found;
    for (const auto& mesh : object.GetAllInChildren<MeshRenderer>(true)) {
        const auto isIgnored = [&](const std::string& path) { return mesh->GetObject().Path().ends_with(path); };
        if (!mesh->model || (marks && std::ranges::any_of(marks->ignorePaths, isIgnored))) continue;
        const auto& sections = mesh->model->Sections();
        for (size_t i = 0; i < sections.size(); ++i) {
            if (!sections[i].material) continue;
            std::string tag = sections[i].material->assetName;
            if (marks)
                if (const auto named = std::ranges::find(marks->tags, tag, &TagSelector::selector);
                    named != marks->tags.end())
                    tag = named->tag;
            found.push_back({std::move(tag), mesh, int(i)});
        }
    }
    return found;
}
