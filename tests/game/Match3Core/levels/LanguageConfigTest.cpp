#include "engine/services/LocalDevice.h"
#include "game/Match3Core/levels/LanguageConfig.h"
#include "game/Match3Core/levels/LocalizationText.h"
#include "game/Match3Core/levels/tutorial/GuideConfig.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "tests/game/persistence/GameFixture.h"

namespace Match3Core {

struct LanguageConfigTest : GameFixture {
    static LanguageConfig& Texts() { return *engine::Single<LanguageConfig>(); }
};

TEST_F(LanguageConfigTest, ItIsEnglishUntilItIsChangedAndAChangeIsSaved) {
    engine::Local<engine::LocalDevice>(game->services->device).language = "ja";
    EXPECT_EQ(UserDataManager::Instance()->GetService().language, int(Language::Japanese)) << "a new player's";
    Texts().Load();
    EXPECT_EQ(Texts().GetCurrentLanguage(), Language::English);
    Texts().ChangeLangage(Language::German);
    Restart();
    EXPECT_EQ(UserDataManager::Instance()->GetService().language, int(Language::German));
}

TEST_F(LanguageConfigTest, EveryTextExistsInEveryLanguage) {
    Texts().Load();
    for (Language language : engine::MembersOf<Language>()) {
        Texts().SetCurrentLanguage(language);
        for (const LanguageConfigData& row : Texts().languageConfig)
            EXPECT_TRUE(Texts().IsContainKey(row.Key)) << row.Key << " in " << engine::NameOf(language);
    }
    for (const LevelGuide& guide : GuideConfig::Instance().levelGuideList)
        EXPECT_TRUE(Texts().IsContainKey(guide.localizationKey)) << guide.localizationKey;
    EXPECT_EQ(Texts().GetString("no such key"), "no such key");
}

TEST_F(LanguageConfigTest, LabelsFollowTheLanguageWithTheirFonts) {
    Texts().Load();
    const auto label = engine::NewObject("Label")->Add<LocalizationText>();
    const auto plain = engine::NewObject("Plain")->Add<LocalizationText>();
    label->RussianFont = "Cyrillic";
    plain->IsOpenLocalize = false;
    plain->text = "as written";
    for (const auto& one : {label, plain}) one->SetKeyString("guide_2_3");
    Texts().ChangeLangage(Language::Russian);
    EXPECT_EQ(engine::TextStyles::Find(label->style).font, "Cyrillic");
    Texts().ChangeLangage(Language::French);
    EXPECT_EQ(engine::TextStyles::Find(label->style).font, "");
    EXPECT_EQ(label->text, "Crée-en une autre.");
    EXPECT_EQ(plain->text, "as written");
}

}  // namespace Match3Core
