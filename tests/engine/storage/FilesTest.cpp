#include "engine/storage/Files.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

#include "tests/engine/storage/TemporaryFolder.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

void Overwrite(const fs::path& path, std::string_view content) {
    std::ofstream(path, std::ios::binary | std::ios::trunc) << content;
}

}  // namespace

TEST(Files, AProcessKilledWhileWritingLosesNothingItReported) {
    TemporaryFolder folder;
    const std::string padding(20000, '.');
    for (int round = 0; round < 25; ++round) {
        int reports[2];
        ASSERT_EQ(pipe(reports), 0);
        const pid_t child = fork();
        ASSERT_GE(child, 0);
        if (child == 0) {
            close(reports[0]);  // or it would outlive a test that is broken off
            Files files(folder.path);
            for (int n = 1;; ++n) {
                if (files.Write("progress", std::to_string(n) + padding)) (void)!write(reports[1], &n, sizeof n);
            }
        }
        close(reports[1]);
        int reported = 0;
        (void)!read(reports[0], &reported, sizeof reported);
        usleep(static_cast<useconds_t>(137 * round % 2500));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        for (int n; read(reports[0], &n, sizeof n) == sizeof n;) reported = n;
        close(reports[0]);

        const std::string content = Files(folder.path).Read("progress").value_or("");
        ASSERT_EQ(content.size() - std::to_string(std::stoi(content)).size(), padding.size());
        EXPECT_GE(std::stoi(content), reported);
    }
}

TEST(Files, DamageToEitherCopyIsRepairedFromTheOther) {
    const auto truncate = [](const fs::path& path) { fs::resize_file(path, 3); };
    const auto empty = [](const fs::path& path) { Overwrite(path, ""); };
    const auto change = [](const fs::path& path) { Overwrite(path, "250 coins, and more bytes than a digest has"); };
    const auto remove = [](const fs::path& path) { fs::remove(path); };
    for (const auto& damage : std::vector<std::function<void(const fs::path&)>>{truncate, empty, change, remove}) {
        for (const char* copy : {"wallet", "wallet.sealed"}) {
            TemporaryFolder folder;
            Files files(folder.path);
            ASSERT_TRUE(files.Write("wallet", "300 coins"));
            damage(folder.path / copy);
            EXPECT_EQ(files.Read("wallet"), "300 coins");
            ASSERT_TRUE(files.Write("wallet", "301 coins"));
            EXPECT_EQ(Files(folder.path).Read("wallet"), "301 coins");
        }
    }
}

TEST(Files, AFileWithoutASealedCopyIsRead) {
    TemporaryFolder folder;
    Overwrite(folder.path / "old", "from an earlier build");
    EXPECT_EQ(Files(folder.path).Read("old"), "from an earlier build");
    EXPECT_EQ(Files(folder.path).Read("never written"), std::nullopt);
}

TEST(Files, AFullDiskKeepsTheLastContentAndSaysSo) {
    TemporaryFolder folder;
    Files files(folder.path);
    ASSERT_TRUE(files.Write("wallet", "300 coins"));
    signal(SIGXFSZ, SIG_IGN);
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit small{100, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    const bool written = files.Write("wallet", std::string(1000, 'x'));
    setrlimit(RLIMIT_FSIZE, &before);
    EXPECT_FALSE(written);
    EXPECT_EQ(files.Read("wallet"), "300 coins");
}

TEST(Files, NamesNeverLeadOutOfTheFolder) {
    TemporaryFolder folder;
    Files files(folder.path / "inside");
    for (const char* name : {"../outside", "a/../../outside", "/tmp/outside", ""}) {
        EXPECT_THROW(files.Write(name, "x"), std::invalid_argument) << name;
    }
    EXPECT_TRUE(files.Write("folder/file..txt", "x"));
}

TEST(Files, WhatCannotBeReadIsSetAsideAndNeverReplaced) {
    TemporaryFolder folder;
    Files files(folder.path);
    ASSERT_TRUE(files.Write("progress", "level 11"));
    for (const char* copy : {"progress", "progress.sealed"}) fs::permissions(folder.path / copy, fs::perms::none);
    fs::permissions(folder.path, fs::perms::all);
    const uid_t before = geteuid();
    if (before == 0) ASSERT_EQ(seteuid(65534), 0);  // root may read everything
    EXPECT_EQ(files.Read("progress"), std::nullopt);
    EXPECT_TRUE(files.Write("progress", "level 1"));
    EXPECT_EQ(files.Read("progress"), "level 1");
    if (before == 0) ASSERT_EQ(seteuid(before), 0);
    fs::permissions(folder.path / "progress.damaged", fs::perms::owner_read);
    EXPECT_EQ(files.Read("progress.damaged"), "level 11");
}

TEST(Files, OnlyRegularFilesAreRead) {
    TemporaryFolder folder;
    ASSERT_EQ(mkfifo((folder.path / "progress").c_str(), 0600), 0);
    fs::create_directory(folder.path / "wallet");
    Files files(folder.path);
    EXPECT_EQ(files.Read("progress"), std::nullopt) << "it would wait for ever";
    EXPECT_EQ(files.Read("wallet"), std::nullopt);
    EXPECT_TRUE(fs::is_directory(folder.path / "wallet"));
}
