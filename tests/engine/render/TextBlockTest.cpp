#include "engine/render/TextBlock.h"

#include "engine/render/Font.h"

namespace engine {
namespace {

class TextBlockTest : public testing::Test {
protected:
    TextBlockTest() {
        EXPECT_TRUE(fonts.Load("game", BUILD_FOLDER "/data/fonts/PoetsenOne.ttf"));
        EXPECT_TRUE(fonts.Load("system", BUILD_FOLDER "/data/fonts/DejaVuSans-Bold.ttf"));
    }
    TextBlock Make(std::string_view words, const TextStyle& style = {.size = 40}, Vec2 box = {0, 0}) {
        TextBlock text;
        text.Set(fonts, words, style, box);
        return text;
    }
    float Width(std::string_view words) { return Make(words).Size().x; }

    FontLibrary fonts;
};

TEST_F(TextBlockTest, BreaksLinesWhereTheyMayBreak) {
    const float width = Width("collect ten");
    const struct {
        std::string_view words;
        int lines;
    } cases[] = {
        {"", 1},
        {"collect", 1},
        {"collect ten", 1},
        {"collect ten    ", 1},  // spaces at the end hang over
        {"collect ten pots", 2},
        {"collect\nten", 2},
        {"collect\n\nten\n", 4},
        {"collectingthings", 2},  // too long for any line: torn
    };
    for (const auto& [words, lines] : cases) {
        const TextBlock text = Make(words, {.size = 40}, {width, 0});
        EXPECT_EQ(text.Lines(), lines) << words;
        EXPECT_LE(text.Size().x, width + 0.01f) << words;
    }
    EXPECT_EQ(Make("收集蜂蜜罐收集蜂", {.size = 40}, {Width("收集蜂"), 0}).Lines(), 3) << "needs no spaces";
}

TEST_F(TextBlockTest, CenteredLinesShareTheirWordsEvenly) {
    const float room = Width("a box of new tools for");
    const TextBlock text = Make("a box of new tools for Pip", {.size = 40}, {room, 0});
    EXPECT_EQ(text.Lines(), 2);
    EXPECT_NEAR(text.Size().x, Width("a box of new"), Width("new")) << "Pip stands alone";
    EXPECT_GT(Make("a box of new tools for Pip", {.size = 40, .align = TextAlign::Left}, {room, 0}).Size().x, room - 1);
}

TEST_F(TextBlockTest, SignsStayWithTheirWord) {
    const float room = Width("ten collect");
    for (const char* words : {"ten collect !", "ten collect %", "ten collect …", "ten « collect"}) {
        const TextBlock text = Make(words, {.size = 40, .align = TextAlign::Left}, {room, 0});
        EXPECT_EQ(text.Lines(), 2) << words;
        EXPECT_LT(text.Size().x, room - 1) << "the last word goes with its sign: " << words;
    }
}

TEST_F(TextBlockTest, TagsTakeNoRoomUnlessTheyAreNone) {
    const float plain = Width("ten pots");
    EXPECT_FLOAT_EQ(Width("<color=#ff9400>ten</color> <b>pots</b>"), plain);
    EXPECT_FLOAT_EQ(Width("<color=red>ten pots"), plain);
    EXPECT_GT(Width("<size=80>ten</size> pots"), plain);
    EXPECT_GT(Width("<colour>ten pots"), plain);
    EXPECT_GT(Width("ten < pots"), plain);
}

TEST_F(TextBlockTest, ColoursFollowTheTags) {
    TextBlock text = Make("a<color=#00ff18>b<color=red>c</color>d</color>e");
    std::vector<uint32_t> colors;
    for (size_t i = 0; i < text.Geometry().vertices.size(); i += 4) colors.push_back(text.Geometry().vertices[i].color);
    const uint32_t white = 0xffffffff, green = 0xff18ff00, red = 0xff0000ff;
    EXPECT_EQ(colors, (std::vector{white, green, red, green, white}));
}

TEST_F(TextBlockTest, ShrinksToFitItsBox) {
    const Vec2 box(300, 90);
    const std::string_view words = "Win the race three times in a row to open the gift";
    const TextBlock text = Make(words, {.size = 60, .minSize = 10}, box);
    EXPECT_LT(text.FontSize(), 60);
    EXPECT_GT(text.FontSize(), 20) << "smaller than needed";
    EXPECT_LE(text.Size().x, box.x + 0.01f);
    EXPECT_LE(text.Size().y, box.y + 0.01f);
    EXPECT_EQ(Make("Gift", {.size = 60, .minSize = 10}, box).FontSize(), 60);
    EXPECT_EQ(Make(words, {.size = 60, .minSize = 50}, box).FontSize(), 50) << "no smaller than allowed";
}

TEST_F(TextBlockTest, OtherFontsStandInForMissingLetters) {
    EXPECT_EQ(fonts.Measure(0, 'a').font, 0);
    EXPECT_EQ(fonts.Measure(0, 0x0416).font, 1);
    EXPECT_FALSE(Make("\xd0\x96").Geometry().Empty());
    // Half a letter (a text cut at a byte) shows a replacement sign, and what follows is whole.
    EXPECT_FLOAT_EQ(Width("\xd0wrench"), Width("\xef\xbf\xbdwrench"));
}

TEST_F(TextBlockTest, AlignsInItsBox) {
    const auto span = [&](TextAlign align, TextPlace place) {
        TextBlock text = Make("oo", {.size = 40, .align = align, .place = place}, {400, 200});
        Vec2 low(1e9f), high(-1e9f);
        for (const Vertex& vertex : text.Geometry().vertices) {
            low = glm::min(low, Vec2(vertex.position));
            high = glm::max(high, Vec2(vertex.position));
        }
        return (low + high) / 2.f;
    };
    EXPECT_NEAR(span(TextAlign::Center, TextPlace::Middle).x, 200, 2);
    EXPECT_NEAR(span(TextAlign::Center, TextPlace::Middle).y, 100, 6);
    EXPECT_LT(span(TextAlign::Left, TextPlace::Bottom).x, 40);
    EXPECT_LT(span(TextAlign::Left, TextPlace::Bottom).y, 40);
    EXPECT_GT(span(TextAlign::Right, TextPlace::Top).x, 360);
    EXPECT_GT(span(TextAlign::Right, TextPlace::Top).y, 160);
}

TEST_F(TextBlockTest, ALetterThatFoundNoRoomAppearsInTheNextFrame) {
    // More signs than the atlas holds.
    std::string all;
    for (uint32_t code = 0x100; code < 0x2000; ++code)
        if (fonts.Measure(0, code).font >= 0)
            all += {char(0xe0 | code >> 12), char(0x80 | (code >> 6 & 63)), char(0x80 | (code & 63))};
    TextBlock many = Make(all), few = Make("wrench");
    many.Geometry();
    EXPECT_TRUE(few.Geometry().Empty());
    fonts.BeginFrame();
    EXPECT_EQ(few.Geometry().vertices.size(), 24u);
}

}  // namespace
}  // namespace engine
