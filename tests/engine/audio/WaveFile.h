#pragma once
#include <cstdint>
#include <fstream>
#include <string>
#include <vector>

/// Writes a mono wave file.
inline void WriteWave(const std::string& file, const std::vector<int16_t>& samples, uint32_t rate = 48000) {
    std::ofstream out(file, std::ios::binary);
    auto number = [&](auto value) { out.write(reinterpret_cast<const char*>(&value), sizeof value); };
    const uint32_t size = uint32_t(samples.size() * 2);
    out << "RIFF";
    number(size + 36);
    out << "WAVEfmt ";
    number(uint32_t(16));
    number(uint16_t(1));
    number(uint16_t(1));
    number(rate);
    number(rate * 2);
    number(uint16_t(2));
    number(uint16_t(16));
    out << "data";
    number(size);
    out.write(reinterpret_cast<const char*>(samples.data()), size);
}
