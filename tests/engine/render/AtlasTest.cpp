#include <nlohmann/json.hpp>

#include <algorithm>
#include <fstream>

using nlohmann::json;

// Two sprites that share pixels show slivers of each other on the screen; so does one that reaches over its page.
TEST(Atlas, SpritesKeepTheirDistanceOnTheirPages) {
    const std::string folder = BUILD_FOLDER "/data/";
    const json atlas = json::parse(std::ifstream(folder + "sprites.json"));
    ASSERT_GT(atlas["sprites"].size(), 100u);

    struct Place {
        int left, top, right, bottom;
        std::string name;
    };
    std::vector<std::vector<Place>> pages(atlas["pages"].size());
    for (const auto& [name, sprite] : atlas["sprites"].items()) {
        const std::vector<int> rect = sprite["rect"], border = sprite["border"];
        pages.at(sprite["page"].get<size_t>())
            .push_back({rect[0], rect[1], rect[0] + rect[2], rect[1] + rect[3], name});
        EXPECT_LT(border[0] + border[2], rect[2]) << name << " has no middle between its borders";
        EXPECT_LT(border[1] + border[3], rect[3]) << name << " has no middle between its borders";
    }
    for (size_t i = 0; i < pages.size(); ++i) {
        const std::string file = atlas["pages"][i];
        unsigned char head[24] = {};
        std::ifstream(folder + file, std::ios::binary).read(reinterpret_cast<char*>(head), sizeof head);
        const int width = head[18] << 8 | head[19], height = head[22] << 8 | head[23];

        std::ranges::sort(pages[i], {}, &Place::left);
        for (auto a = pages[i].begin(); a != pages[i].end(); ++a) {
            EXPECT_TRUE(a->left >= 0 && a->top >= 0 && a->right <= width && a->bottom <= height)
                << a->name << " leaves " << file;
            for (auto b = a + 1; b != pages[i].end() && b->left < a->right + 4; ++b)
                EXPECT_TRUE(b->top >= a->bottom + 4 || b->bottom + 4 <= a->top) << a->name << " touches " << b->name;
        }
    }
}
