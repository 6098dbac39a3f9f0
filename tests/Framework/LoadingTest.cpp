/*
 * Checks what the client has after loading its files from a test machine's folder, and how it
 * reacts when one of them is missing or cut in half. The constructor of Loading builds the parts
 * of the client on top of each other and runs the loading steps to their end, so a test can look
 * at the message boxes, the log and the data as soon as the object exists. A table pairs file
 * names with the reaction expected. The last test runs a single loading place with its own
 * settings.
 */
#include "TestMachine.h"

#include "Framework/Client.h"
#include "Framework/LoadingSteps.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Everything that the client reads before the login screen, read on the test's own thread.
struct Loading {
    // Stays the first member: the initialisers below read it and then each other, and members are
    // initialised in the order in which they are declared.
    TestMachine& machine;
    Logs logs{machine.machine};
    const Settings settings{};
    Basics basics{machine.machine, settings, logs.main};
    Reports reports{machine.machine, settings, logs};
    Client client{machine.machine, settings, logs, basics, reports};

    explicit Loading(TestMachine& itsMachine) : machine{itsMachine} {
        // The machine outlives a single Loading, so boxes of an earlier one have to go before a
        // test compares the whole list.
        machine.boxes.clear();
        client.files.LoadFirst();
        for (const auto& act : LoadingSteps(client.places.loading)) {
            // Loading ends early only at a NextStep. Work that follows a close request but comes
            // before the next such mark still runs.
            if (std::holds_alternative<NextStep>(act) && basics.closeRequested) break;
            if (const auto* work = std::get_if<std::function<void()>>(&act)) (*work)();
        }
        // Also reached after the break, so a request to close doesn't skip the telling of errors.
        basics.TellErrors(machine.machine, settings);
    }
    // The lines in the log about a file.
    std::vector<std::string> Lines(std::string_view of) {
        std::vector<std::string> lines;
        // Takes the lines out of the log, those without the text as well, so a second call sees
        // only what was logged in between.
        while (auto line = logs.main.PopLine())
            if (line->find(of) != std::string::npos) lines.push_back(*line);
        return lines;
    }
};

// How the client reacts to a file that is missing or too short.
enum class Outcome {
    Ends,  // tells the player, and closes
    Logged // continues without the missing data
};
struct File {
    // Written with backslashes, and expected in the log in this form. ResolvePath turns it into
    // the path on the disk.
    std::string_view name;
    Outcome outcome;
};
using enum Outcome;
// clang-format off
constexpr File Files[] = {
    {"data\\ext\\texture.dat",           Ends},
    {"data\\ext\\particle_sprite.dat",   Ends},
    {"data\\ext\\misc_07.dat",           Ends},
    {"data\\ext\\misc_08.dat",           Ends},
    {"data\\ext\\misc_04.dat",           Ends},
    {"data\\ext\\npc_info.dat",          Ends},
    {"data\\ext\\skill_info.dat",        Ends},
    {"data\\ext\\zone_info.dat",         Ends},
    {"data\\ext\\avatar.dat",            Ends},
    {"data\\ext\\item_data.dat",         Ends},
    {"data\\ext\\item_bottom.dat",       Ends},
    {"data\\ext\\ItemDrop.dat",          Ends},
    {"data\\ext\\msgwin.dat",            Ends},
    {"data\\ext\\mark_dummy.dat",        Ends},
    {"data\\ext\\misc_03.dat",           Ends},
    {"data\\ext\\item_rm.dat",           Ends},
    {"data\\ext\\btn_log.dat",           Ends},
    {"data\\ext\\btn_game.dat",          Ends},
    {"data\\ext\\btn_game_ex.dat",       Ends},
    {"data\\ext\\btn_game_ex2.dat",      Ends},
    {"data\\ext\\btn_game_ex4.dat",      Ends},
    {"data\\ext\\gamein.dat",            Logged},
    {"data\\inter\\CommonUIBack.dat",    Ends},
    {"data\\inter\\CommonUIBtn.dat",     Ends},
    {"data\\inter\\new_loading_img.dat", Logged},
    {"data\\tile\\mapinfo.dat",          Ends},
};
// clang-format on

} // namespace

TEST(LoadingTest, ReadsTheWholeWorld) {
    TestMachine machine;
    Loading all{machine};
    const auto& files = all.client.files;
    EXPECT_THAT(machine.boxes, ElementsAre());
    // Any line that contains this word counts as a complaint. The comparison respects upper and
    // lower case.
    EXPECT_THAT(all.Lines("File"), ElementsAre());
    // Without these counts, a client that loads nothing and says nothing would pass, too.
    EXPECT_GT(files.data.itemPictures.icons.count(), 0);
    EXPECT_GT(files.worldEntryScreen.count(), 0);
    EXPECT_GT(files.data.avatars.count, 0);
}

TEST(LoadingTest, SaysWhichFileIsMissingOrDamaged) {
    TestMachine machine;
    // Each call loads everything anew, because the folder has changed since the last one.
    const auto expect = [&](const File& file, Outcome outcome, const char* what) {
        Loading all{machine};
        const auto name = std::string{file.name};
        // A file that ends the client gives exactly one box, which names it; a logged one gives
        // none. In both cases the log has to name the file.
        if (outcome == Ends)
            EXPECT_THAT(machine.boxes, ElementsAre(HasSubstr(name))) << what;
        else
            EXPECT_THAT(machine.boxes, ElementsAre()) << what << name;
        EXPECT_FALSE(all.Lines(name).empty()) << what << name;
    };
    for (const auto& file : Files) {
        const auto path = ResolvePath(machine.folder.path(), file.name);
        // Read before the removal, because this copy is the only one to restore the file from. A
        // listed file that isn't in the test world leaves nothing to dereference.
        auto content = *ReadWholeFile(path);
        fs::remove(path);
        expect(file, file.outcome, "missing ");

        const auto whole = content;
        // Half of the file stays, for example 500 of 1000 bytes, so opening it still works and
        // only its length is wrong.
        content.resize(content.size() / 2);
        WriteWholeFile(path, content);
        expect(file, file.outcome, "cut ");
        // The next file is tested in a complete folder again. Otherwise this one would fail there,
        // too, and blur the result.
        WriteWholeFile(path, whole);
    }
}

TEST(LoadingTest, TheSettingsNameTheKeyOfEncryptedTexts) {
    const TestFolder place;
    const ImageSource source{place.folder, PixelDepth::Rgb888};
    CImageBox images{source};
    LoadingPlaces loading;
    Settings settings;
    settings.MessageKey = "dragon88";
    GameFiles files{source, images, settings, loading};
    files.data.skills.infos.emplace_back().name = "[],.!017223080060223092196222";
    // The test doesn't call GameFiles itself. Running this place reaches the work that is
    // registered there, which replaces the name in the list.
    loading.Run(LoadingPlace::MarkedTexts);
    EXPECT_EQ(files.data.skills.infos[0].name, "abc");
}
