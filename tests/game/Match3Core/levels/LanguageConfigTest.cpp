#include "game/Match3Core/levels/LanguageConfig.h"

#include "engine/services/LocalDevice.h"
#include "engine/services/Services.h"
#include "tests/engine/EngineTest.h"

namespace Match3Core {

struct LanguageConfigTest : engine::EngineTest {};

TEST_F(LanguageConfigTest, TheSavedLanguageComesBeforeTheDevices) {
    LanguageConfig texts;
    texts.Load();
    EXPECT_EQ(texts.GetCurrentLanguage(), Language::English);

    engine::Local<engine::LocalDevice>(app.services->device).language = "ja";
    texts.Load();
    EXPECT_EQ(texts.GetCurrentLanguage(), Language::Japanese);
    texts.Load(int(Language::German));
    EXPECT_EQ(texts.GetCurrentLanguage(), Language::German);

    engine::Local<engine::LocalDevice>(app.services->device).language = "fi";
    texts.Load(99);
    EXPECT_EQ(texts.GetCurrentLanguage(), Language::English);
}

TEST_F(LanguageConfigTest, EveryTextExistsInEveryLanguage) {
    LanguageConfig texts;
    texts.Load();
    for (Language language : engine::MembersOf<Language>()) {
        texts.ChangeLangage(language);
        for (const char* key : {"guide_1_1", "guide_5_4", "guide_32_2"})
            EXPECT_NE(texts.GetString(key), key) << engine::NameOf(language);
    }
    EXPECT_EQ(texts.GetString("no such key"), "no such key");
    EXPECT_FALSE(texts.IsContainKey("no such key"));
}

}  // namespace Match3Core
