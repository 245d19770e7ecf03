#include <gtest/gtest.h>

#include "game/shared/ComponentPool.h"
#include "game/shared/EnumeratorsList.h"
#include "game/shared/QzUtil.h"
#include "game/shared/singleton/Singleton.h"

using namespace engine;

namespace {

struct Toolkit : testing::Test {
    Application application;
};

struct Counter : SingletonInit<Counter> {
    int begun = 0;
    void Init() override { instance()->begun++; }
};

class Manager : public BehaviourSingletonInit<Manager> {
public:
    int begun = 0;
    void Init() override { begun++; }
};

TEST_F(Toolkit, SingletonsAreMadeOnceAndBeginAnewWithTheApplication) {
    EXPECT_EQ(Counter::instance()->begun, 1);
    EXPECT_EQ(Counter::Instance()->begun, 1);
}

TEST_F(Toolkit, AManagerIsFoundInTheSceneOrMadeAndComesBackAfterItsSceneWent) {
    const Ref<Object> holder = NewObject("Holder");
    const Ref<Manager> placed = holder->Add<Manager>();
    EXPECT_EQ(Manager::instance(), placed);
    EXPECT_EQ(placed->begun, 0);  // what a scene holds is begun by the scene
    Destroy(holder);
    application.Step();
    const Ref<Manager> made = Manager::instance();
    ASSERT_TRUE(made);
    EXPECT_EQ(made->begun, 1);
    EXPECT_EQ(Manager::instance(), made);
}

class Visitor : public DestroyableSingleton<Visitor> {};

TEST_F(Toolkit, ASecondVisitorGoesAndTheFirstCanBeSentAway) {
    const Ref<Visitor> first = Visitor::Instance();
    EXPECT_FALSE(NewObject("Second")->Add<Visitor>());
    EXPECT_EQ(Visitor::Instance(), first);
    Visitor::DestroyInstance();
    EXPECT_FALSE(first);
    EXPECT_TRUE(Visitor::Instance());
}

struct Unwritten : SingleAsset<Unwritten> {
    FIELDS(Unwritten, Record, lives)
    int lives = 5;
};

TEST_F(Toolkit, SettingsThatNobodyWroteAreTheirDefaults) {
    EXPECT_EQ(Unwritten::Instance()->lives--, 5);
    EXPECT_EQ(Unwritten::Instance()->lives, 4);
}

TEST_F(Toolkit, PoolKeepsEachRowsObjectFromRefreshToRefresh) {
    ComponentPool pool;
    EXPECT_FALSE(pool.Next());
    pool.parent = NewObject("List");
    pool.prefab = NewObject("Row", pool.parent);
    pool.resetScale = true;
    pool.prefab->SetLocalScale(3);
    const Ref<Object> a = pool.Next(), b = pool.Next(), c = pool.Next();
    EXPECT_EQ(a->LocalScale(), Vec3(1));
    a->SetLocalScale(2);
    pool.Clear();
    EXPECT_FALSE(pool.prefab->IsActiveSelf());
    EXPECT_TRUE(c->IsActive());  // nothing flickers between Clear and HideNotUsed
    EXPECT_EQ(pool.Next(), a);
    EXPECT_EQ(pool.Next(), b);
    EXPECT_EQ(a->LocalScale(), Vec3(2));
    pool.HideNotUsed();
    EXPECT_TRUE(b->IsActive());
    EXPECT_FALSE(c->IsActive());
    EXPECT_EQ(pool.prefabSizeDelta(), Vec2(0));
    EXPECT_EQ(pool.prefab->LocalScale(), Vec3(1)) << "a template that is measured has the size of its copies";
}

TEST_F(Toolkit, PoolReusesRowsAfterResetButNotAfterRenewOrForAnotherTemplate) {
    const Ref<Object> list = NewObject("List"), row = NewObject("Row", list), other = NewObject("Other", list);
    ComponentPool pool;
    pool.Reset(row);
    const Ref<Object> a = pool.Next(), b = pool.Next();
    pool.Reset(row);
    EXPECT_EQ(pool.Next(), a);
    EXPECT_TRUE(a->IsActive());
    EXPECT_FALSE(b->IsActive() || row->IsActive());
    pool.Renew(row);
    EXPECT_FALSE(a || b);
    EXPECT_FALSE(pool.Next(false)->IsActive());
    pool.Reset(other);
    EXPECT_EQ(pool.Next()->name, "Other");
}

TEST_F(Toolkit, RoutineListStartsEachEntryAfterItsDelay) {
    EnumeratorsList list;
    std::string order;
    auto step = [](std::string& order, char name, int steps) -> Routine {
        while (steps--) {
            order += name;
            co_await NextFrame();
        }
    };
    list.Add({}, 0).Add(step(order, 'a', 2)).Add(step(order, 'b', 1), 0.08f, [&] { order += '!'; }).Add({}, 0, [&] {
        order += '?';
    });
    std::string running;
    for (int i = 0; i < 5; ++i) {
        application.Step(0.05f);
        order += ' ';
        running += list.Update() ? 'y' : 'n';
    }
    EXPECT_EQ(order, " a? a !b  ");
    EXPECT_EQ(running, "yyynn");
}

TEST_F(Toolkit, ARoutineMayDropItself) {
    EnumeratorsList list;
    int done = 0;
    auto closing = [](EnumeratorsList& list, int& done) -> Routine {
        co_await NextFrame();
        list.Clear();
        ++done;
        co_await NextFrame();
        ++done;
    };
    list.Add(closing(list, done)).Add(closing(list, done));
    while (list.Update()) {
    }
    EXPECT_EQ(done, 1);
}

TEST_F(Toolkit, ShufflesAreDrawnFromTheBoardsSeed) {
    RandomProvider random;
    std::vector<int> first{1, 2, 3, 4, 5, 6, 7, 8}, again = first;
    random.SetSeed(42);
    QzUtil::Shuffle(first, random);
    RandomProvider other;
    other.Init();
    EXPECT_EQ(other.internalSeed, 42);
    random.SetSeed(other.internalSeed);
    QzUtil::Shuffle(again);
    EXPECT_EQ(first, again);
    EXPECT_TRUE(std::is_permutation(first.begin(), first.end(), std::vector{1, 2, 3, 4, 5, 6, 7, 8}.begin()));
    std::array<int, 8> cards{1, 2, 3, 4, 5, 6, 7, 8};
    ListExtension::Shuffle(cards);
    EXPECT_TRUE(std::ranges::is_permutation(cards, first));
}

TEST_F(Toolkit, LettersAndBlanksOfEveryLanguageAreKnown) {
    const std::pair<const char*, const char*> words[] = {{"", ""},           {"wheel", "Wheel"}, {"école", "École"},
                                                         {"śruba", "Śruba"}, {"中", "中"},       {"\xc3", "\xc3"}};
    for (const auto& [text, upper] : words) EXPECT_EQ(QzUtil::FirstCharToUpper(text), upper);
    for (const char* blank : {"", " \n", "\u00a0\u3000\t"}) EXPECT_FALSE(QzUtil::HasText(blank)) << blank;
    for (const char* text : {"a", "\u00a0é", "中"}) EXPECT_TRUE(QzUtil::HasText(text)) << text;
}

}  // namespace
