#pragma once
#include <string_view>

#include "engine/core/Fields.h"

namespace engine {

/// One of the layers in which everything seen is drawn, the first at the back. "layers.json" names them.
/// An unknown name reads as the first.
struct SortingLayer {
    SortingLayer() = default;
    SortingLayer(int id) : id(id) {}
    SortingLayer(std::string_view name);
    SortingLayer(const char* name) : SortingLayer(std::string_view(name)) {}
    operator int() const { return id; }
    std::string_view Name() const;

    int id = 0;
};

template <> struct Mapping<SortingLayer> {
    static void Read(SortingLayer& to, const Data& data, Reading& reading);
    static Data Write(const SortingLayer& from) { return from.Name(); }
    static void Copy(SortingLayer& to, const SortingLayer& from, const Copies&) { to = from; }
};

/// The number of a layer that objects are in (Object::layer), by its name in "layers.json"; -1 when there is none.
int ObjectLayer(std::string_view name);

/// Which object layers something concerns. In data: a list of their names, or a number of bits.
struct LayerMask {
    LayerMask(uint32_t bits = ~0u) : bits(bits) {}
    operator uint32_t() const { return bits; }

    uint32_t bits;
};

template <> struct Mapping<LayerMask> {
    static void Read(LayerMask& to, const Data& data, Reading& reading);
    static Data Write(const LayerMask& from) { return int64_t(from.bits); }
    static void Copy(LayerMask& to, const LayerMask& from, const Copies&) { to = from; }
};

}  // namespace engine
