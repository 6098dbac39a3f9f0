#include "TestMachine.h"

#include "Framework/GameFiles.h"
#include "Framework/LoadingSteps.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Everything that the client reads before the front end appears, on the test's own thread.
struct Loading {
    RecordedLog log;
    RecordedErrors errors;
    DataFolder folder;
    LoadingPlaces loading;
    ImageSource pictures{folder, PixelDepth::Rgb888};
    CImageBox images{pictures};
    GameFiles files{pictures, images, {}, loading};
    std::vector<std::string> lines;

    explicit Loading(const fs::path& game) : folder{game, TestFolder::TextMask, log, errors} {
        files.LoadFirst();
        for (const auto& act : LoadingSteps(loading)) {
            if (const auto* work = std::get_if<std::function<void()>>(&act)) (*work)();
            if (const auto* line = std::get_if<LogLine>(&act)) lines.emplace_back(line->text);
        }
    }
};

// What the client makes of a file that is missing or ends too early.
enum class Outcome {
    Ends,     // it tells the player and closes
    Logged,   // it goes on without what is missing
    Unnoticed // the same, without a word
};
struct File {
    std::string_view name;
    Outcome missing;
    Outcome cut;
};
using enum Outcome;
// clang-format off
constexpr File Files[] = {
    {"data\\ext\\texture.dat",           Ends,   Logged},
    {"data\\ext\\particle_sprite.dat",   Ends,   Logged},
    {"data\\ext\\misc_07.dat",           Ends,   Ends},
    {"data\\ext\\misc_08.dat",           Ends,   Ends},
    {"data\\ext\\misc_04.dat",           Ends,   Ends},
    {"data\\ext\\npc_info.dat",          Ends,   Ends},
    {"data\\ext\\skill_info.dat",        Ends,   Ends},
    {"data\\ext\\zone_info.dat",         Ends,   Ends},
    {"data\\ext\\avatar.dat",            Ends,   Ends},
    {"data\\ext\\item_data.dat",         Ends,   Ends},
    {"data\\ext\\item_bottom.dat",       Ends,   Unnoticed},
    {"data\\ext\\ItemDrop.dat",          Ends,   Unnoticed},
    {"data\\ext\\msgwin.dat",            Ends,   Logged},
    {"data\\ext\\mark_dummy.dat",        Ends,   Logged},
    {"data\\ext\\misc_03.dat",           Ends,   Logged},
    {"data\\ext\\item_rm.dat",           Ends,   Logged},
    {"data\\ext\\btn_log.dat",           Ends,   Logged},
    {"data\\ext\\btn_game.dat",          Ends,   Logged},
    {"data\\ext\\btn_game_ex.dat",       Ends,   Logged},
    {"data\\ext\\btn_game_ex2.dat",      Ends,   Logged},
    {"data\\ext\\btn_game_ex4.dat",      Ends,   Logged},
    {"data\\ext\\gamein.dat",            Logged, Logged},
    {"data\\inter\\CommonUIBack.dat",    Ends,   Logged},
    {"data\\inter\\CommonUIBtn.dat",     Ends,   Logged},
    {"data\\inter\\new_loading_img.dat", Logged, Logged},
};
// clang-format on

} // namespace

TEST(LoadingTest, ReadsTheWholeWorld) {
    const TestMachine machine;
    const Loading all{machine.folder.path()};
    EXPECT_THAT(all.errors.texts, ElementsAre());
    EXPECT_THAT(all.log.lines, ElementsAre());
    EXPECT_EQ(all.files.challenges.size(), 2);
    EXPECT_EQ(all.files.challenges[0].texts.size(), 2);
    EXPECT_GT(all.files.itemIcons.count(), 0);
    EXPECT_GT(all.files.worldEntryScreen.count(), 0);
    EXPECT_GT(all.files.data.avatars.count, 0);
}

TEST(LoadingTest, SaysWhichFileIsMissingOrDamaged) {
    const TestMachine machine;
    const auto expect = [&](const File& file, Outcome outcome, const char* what) {
        const Loading all{machine.folder.path()};
        const auto naming = ElementsAre(HasSubstr(std::string{file.name}));
        if (outcome == Ends)
            EXPECT_THAT(all.errors.texts, naming) << what;
        else
            EXPECT_THAT(all.errors.texts, ElementsAre()) << what << file.name;
        if (outcome == Unnoticed)
            EXPECT_THAT(all.log.lines, ElementsAre()) << what << file.name;
        else
            EXPECT_THAT(all.log.lines, naming) << what;
    };
    for (const auto& file : Files) {
        const auto path = ResolvePath(machine.folder.path(), file.name);
        auto content = *ReadWholeFile(path);
        fs::remove(path);
        expect(file, file.missing, "missing ");

        const auto whole = content;
        content.resize(content.size() / 2);
        WriteWholeFile(path, content);
        expect(file, file.cut, "cut ");
        WriteWholeFile(path, whole);
    }
}
