/*
 * Turns the layer names in "layers.json" into numbers for sorting layers, object layers and masks.
 * A layer's number is its place in its list, so reordering the file renumbers layers. Both lists
 * are read once, at the first lookup, and every later lookup here shares them.
 */
#include "engine/core/Layers.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

struct LayerNames {
    FIELDS(LayerNames, Record, objects, sorting)
    std::vector<std::string> objects{"Default"}, sorting{"Default"};
};

const LayerNames& Names() {
    static const LayerNames names = [] {
        LayerNames read;
        if (const auto text = Assets::ReadFile("layers.json")) ReadRecord(read, Data::Parse(*text), "layers.json");
        return read;
    }();
    return names;
}

// With a name listed twice, the first place counts.
int Find(const std::vector<std::string>& names, std::string_view name) {
    const auto found = std::find(names.begin(), names.end(), name);
    return found == names.end() ? -1 : int(found - names.begin());
}

}  // namespace

// The -1 of an unknown name is raised to 0, the first layer, without a report.
SortingLayer::SortingLayer(std::string_view name) : id(std::max(Find(Names().sorting, name), 0)) {}

std::string_view SortingLayer::Name() const {
    const auto& names = Names().sorting;
    return id >= 0 && size_t(id) < names.size() ? std::string_view(names[size_t(id)]) : "";
}

void Mapping<SortingLayer>::Read(SortingLayer& to, const Data& data, Reading& reading) {
    if (data.IsNumber())
        to = int(data.AsInt());
    else if (const int id = Find(Names().sorting, data.AsText()); id >= 0)
        to = id;
    else
        reading.Report("there is no sorting layer " + data.ToJson());
}

int ObjectLayer(std::string_view name) { return Find(Names().objects, name); }

void Mapping<LayerMask>::Read(LayerMask& to, const Data& data, Reading& reading) {
    if (data.IsNumber()) {
        to = uint32_t(data.AsInt());
        return;
    }
    // Names add up from an empty mask: layers 1 and 3 give 2 | 8 = 10.
    to = 0;
    // A single name is read as a list of one.
    for (const Data& name : data.IsList() ? data.AsList() : Data::List{data}) {
        const int layer = ObjectLayer(name.AsText());
        if (layer < 0)
            reading.Report("there is no layer " + name.ToJson());
        else
            to.bits |= 1u << (layer & 31);
    }
}

}  // namespace engine
