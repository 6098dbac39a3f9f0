/*
 * Checks how downloaded files get into the game folder. Each test puts files into the download
 * folder of a temporary game, calls ApplyPatches, and compares the files on the disk, the log and
 * the reported errors. The last letter of a name chooses the destination and is cut off on the
 * way. Programs also need a valid signature, some names are refused altogether, and a patch that
 * fails leaves the old file as it was.
 */
#include "Framework/Patches.h"

#include "Framework/Signature.h"
#include "Platform/FileSystem.h"
#include "Support/ZipArchive.h"
#include "TestMachine.h"

#include <gmock/gmock.h>
#include <nettle/eddsa.h>
#include <sys/stat.h>

namespace fs = std::filesystem;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct PatchesTest : testing::Test {
    TemporaryFolder folder;
    fs::path game = folder.path();
    ManualClock clock;
    // Only the folder and the clock are real. Patching has to work without a display, sound, boxes
    // or a network.
    const Machine machine{.gameFolder = game,
                          .desktop = {},
                          .clock = clock,
                          .seed = 0,
                          .openDisplay = {},
                          .openSound = {},
                          .showBox = {},
                          .startProgram = {},
                          .openDocument = {},
                          .openSocket = {}};
    std::optional<Logs> logs{machine};
    // The office sees later changes of this string: ProgramsNeedASignature sets it between two
    // runs of the same office.
    std::string key;
    std::vector<std::string> errors;
    // Keeps only the name of the file, because the path of the temporary folder differs in each
    // run.
    PatchOffice office{game, key, *logs, [this](auto& caption, auto& text) {
                           errors.push_back(caption + " " + fs::path{text}.filename().string());
                       }};

    void Put(std::string_view name, std::string_view content = "new") const {
        WriteWholeFile(game / name, std::as_bytes(std::span{content}));
    }
    // A missing file gives a text of its own, so it can't be confused with an empty one.
    std::string Text(std::string_view name) const {
        const auto bytes = ReadWholeFile(game / name);
        return bytes ? std::string{reinterpret_cast<const char*>(bytes->data()), bytes->size()} : "(no file)";
    }
    // No test advances the clock, so the day in the name stays the same.
    std::string Log() const { return Text("Log/PatchLog_2024_01_01.txt"); }
};

// Signs files as the developers of the game do.
struct Signer {
    std::array<std::uint8_t, ED25519_KEY_SIZE> secret{1, 2, 3};
    std::array<std::uint8_t, ED25519_KEY_SIZE> known{};

    Signer() { ed25519_sha512_public_key(known.data(), secret.data()); }
    // Two digits for each byte, with a leading zero, so 10 becomes "0a" and the 32 bytes become 64
    // digits.
    std::string key() const {
        std::string digits;
        for (auto byte : known) digits += Sprintf("%02x", byte);
        return digits;
    }
    // The signature is 64 raw bytes, not digits like the key, and may contain zeros, hence the
    // string of fixed size.
    std::string Sign(std::string_view content) const {
        std::string signature(ED25519_SIGNATURE_SIZE, '\0');
        ed25519_sha512_sign(known.data(), secret.data(), content.size(),
                            reinterpret_cast<const std::uint8_t*>(content.data()),
                            reinterpret_cast<std::uint8_t*>(signature.data()));
        return signature;
    }
};

} // namespace

TEST_F(PatchesTest, TheLastLetterTellsTheFolder) {
    // For example, item.date loses its e and goes to data/ext as item.dat, and a capital E does
    // the same. The names map01.dat and Convert end in t but don't go to the tiles: they keep
    // their whole name under data/unknown. A lone e would leave no name, so it stays.
    struct Case {
        const char* name;
        const char* place; // empty: the file stays where it is
    };
    // clang-format off
    const Case cases[] = {
        {"item.date",    "data/ext/item.dat"},
        {"item.datE",    "data/ext/item.dat"},
        {"a.heroc",      "data/char/a.hero"},
        {"t.datd",       "data/ext/sdata/t.dat"},
        {"a.hlph",       "data/ext/hlp/a.hlp"},
        {"ui.dati",      "data/inter/ui.dat"},
        {"1.datq",       "data/quest/1.dat"},
        {"version.datr", "version.dat"},
        {"a.wavs",       "data/sound/a.wav"},
        {"map01.datt",   "data/tile/map01.dat"},
        {"map01.dat",    "data/unknown/map01.dat"},
        {"Convert",      "data/unknown/Convert"},
        {"a.datv",       "data/event/a.dat"},
        {"a.zonz",       "data/zone/a.zon"},
        {"otherini",     "otherini"},
        {"readme.txt",   ""},
        {"x.dll",        ""},
        {"note",         "data/ext/not"},
        {"e",            ""},
        {"a.datb",       ""},
    };
    // clang-format on
    for (const auto& [name, place] : cases) {
        const auto source = "download/" + std::string{name};
        // The content is the file's own name, which shows at the destination which download
        // arrived there.
        Put(source, name);
        office.ApplyPatches();
        if (*place) {
            EXPECT_EQ(Text(place), name);
            EXPECT_EQ(Text(source), "(no file)");
        } else {
            EXPECT_EQ(Text(source), name);
        }
        // Several cases share a destination, such as item.date and item.datE, so a result left
        // behind could hide a failure. Files that stay would also be tried again.
        fs::remove_all(game / "download");
        fs::remove_all(game / "data");
    }
}

TEST_F(PatchesTest, TellsWhatItDid) {
    // The capitals differ from data/ext/item.dat on purpose: the patch has to find this file
    // instead of creating a second one beside it.
    Put("Data/EXT/Item.dat", "old");
    Put("download/item.date");
    Put("download/map01.dat");
    Put("download/readme.txt");
    office.ApplyPatches();
    EXPECT_EQ(Text("Data/EXT/Item.dat"), "new") << "an existing file, however it is written";
    // The report counts two files, not three, because readme.txt is no patch. The unknown file
    // counts as failed although it is moved.
    EXPECT_THAT(Log(), AllOf(HasSubstr(">>Patch Log info Started..."), HasSubstr("item.date ==> "),
                             HasSubstr("Item.dat success"), HasSubstr("map01.dat failed Unknown file!"),
                             HasSubstr("Report : All 2 files Patch... Success 1 Failed 1")));
    fs::remove_all(game / "Log");
    Logs next{machine};
    // Only readme.txt is left in the download folder, and a file that is passed over doesn't start
    // a log.
    PatchOffice{game, key, next, {}}.ApplyPatches();
    EXPECT_FALSE(fs::exists(game / "Log")) << "there was nothing to tell";
}

TEST_F(PatchesTest, ProgramsNeedASignature) {
    const Signer developers;
    // Endings count in any case, a library may have a version behind its ending, and one
    // configuration file is treated like a program.
    const std::string_view programs[] = {"Launcher.exe", "game.DLL", "libgame.so.2", "alsoft.conf"};
    for (auto program : programs) {
        Put(program, "old");
        Put("download/" + std::string{program} + "r");
        // The signature lies beside the download under its full name, including the last letter,
        // and covers the content "new".
        Put("download/" + std::string{program} + "r.sig", developers.Sign("new"));
    }
    // Nothing in this name tells that it is a program, but the first bytes of an ELF file do. The
    // octal escape ends after three digits, whereas a hexadecimal one would swallow the E.
    Put("download/clientr", "\177ELF...");
    office.ApplyPatches(); // without a public key
    for (auto program : programs) EXPECT_EQ(Text(program), "old");
    EXPECT_EQ(Text("client"), "(no file)");
    EXPECT_THAT(Log(), HasSubstr("Launcher.exe failed No valid signature!"));

    key = developers.key();
    // The signature beside it still belongs to "new", so it no longer fits this content.
    Put("download/game.DLLr", "changed");
    // An unusual mode, to see that the new file takes over the permissions of the old one.
    chmod((game / "Launcher.exe").c_str(), 0750);
    // Nothing is downloaded again: the programs refused before are still in the folder and get
    // their second chance here.
    office.ApplyPatches();
    EXPECT_EQ(Text("Launcher.exe"), "new");
    EXPECT_EQ(Text("libgame.so.2"), "new");
    EXPECT_EQ(Text("game.DLL"), "old");
    EXPECT_EQ(Text("client"), "(no file)");
    EXPECT_EQ(Text("download/Launcher.exer.sig"), "(no file)");
    struct stat status {};
    stat((game / "Launcher.exe").c_str(), &status);
    // The mask removes the bits for the type of the file, which st_mode holds as well.
    EXPECT_EQ(status.st_mode & 0777, 0750);
}

TEST_F(PatchesTest, NothingUnsignedTakesTheRightToBeExecuted) {
    struct Case {
        const char* name;
        const char* old;
        const char* now; // the old file's whole text, or "new"
    };
    // Executable files that can be recognised as programs by their content or name keep their old
    // text. The others are replaced, but lose the right to be executed.
    const Case cases[] = {{"client", "\177ELF", "\177ELF"},
                          {"start", "#!/bin/sh", "#!/bin/sh"},
                          {"Game.desktop", "[Desktop Entry]", "[Desktop Entry]"},
                          {"script", "./client", "new"}, // nothing tells that it is one
                          {"version.dat", "12", "new"}};
    for (const auto& [name, old, now] : cases) {
        Put(name, old);
        Put("download/" + std::string{name} + "r");
        chmod((game / name).c_str(), 0755);
    }
    office.ApplyPatches();
    for (const auto& [name, old, now] : cases) {
        EXPECT_EQ(Text(name), now) << name;
        // The right has to be there exactly when the old file stayed. The string_view makes this a
        // comparison of texts, not of pointers.
        EXPECT_EQ(access((game / name).c_str(), X_OK) == 0, now == std::string_view{old}) << name;
    }
}

// Shells, git and Python obey the first ones, and a disk can take the others for files that need a signature.
TEST_F(PatchesTest, NothingUnsignedGetsANameWithAnotherMeaning) {
    // The r added below would send each of them straight into the game folder.
    const std::string names[] = {".bashrc",     "HEAD",         "argparse.py", ".ssh\\authorized_keys",
                                 "Client.ini.", "Client.ini. ", "START~1.DES", "Client\u200B.ini"};
    for (const auto& name : names) Put("download/" + name + "r");
    Put("download/.gitd");
    office.ApplyPatches();
    std::vector<std::string> there;
    for (const auto& entry : fs::directory_iterator{game}) there.push_back(entry.path().filename().string());
    // Lists the whole folder, so a file that arrives under a changed name is noticed, too. A data
    // folder would appear if .gitd had been accepted.
    EXPECT_THAT(there, testing::UnorderedElementsAre("download", "Log"));
}

TEST_F(PatchesTest, TheSettingsAreThePlayersOwn) {
    // Other capitals or a space at the end don't get past the rule, and it holds even while the
    // player has no settings yet.
    for (const char* name : {"download/CLIENT.INIr", "download/Client.ini r"}) Put(name);
    office.ApplyPatches();
    EXPECT_FALSE(fs::exists(game / "CLIENT.INI"));
    EXPECT_FALSE(fs::exists(game / "Client.ini"));
    Put("Client.ini", "mine");
    office.ApplyPatches();
    EXPECT_EQ(Text("Client.ini"), "mine");
}

TEST_F(PatchesTest, UnpacksArchives) {
    Put("source", "packed");
    // CompressFileToZip writes into this folder, and no earlier Put has created it.
    fs::create_directories(game / "download");
    // The entry inside has a last letter of its own, so once unpacked it is moved like any other
    // download.
    ASSERT_TRUE(CompressFileToZip(game / "download/patch.zipk", "item.date", game / "source"));
    // Unpacked in the download folder, this entry would land one level higher, in the game folder.
    ASSERT_TRUE(CompressFileToZip(game / "download/evil.zipk", "../outside", game / "source"));
    // A second bad archive shows that the player gets one box for a run, not one for each archive.
    fs::copy(game / "download/evil.zipk", game / "download/worse.zipk");
    office.ApplyPatches();
    EXPECT_EQ(Text("data/ext/item.dat"), "packed");
    EXPECT_EQ(Text("download/patch.zipk"), "(no file)");
    EXPECT_THAT(errors, ElementsAre("Unpack Error! evil.zipk")) << "a single box";
    EXPECT_FALSE(fs::exists(game / "outside"));
}

// The client would read it into memory, at each start.
TEST_F(PatchesTest, AFileThatIsTooLargeStays) {
    Put("download/item.date");
    // One byte more than 1 GiB. The file is only stretched to this size, so the test doesn't have
    // to write that much.
    fs::resize_file(game / "download/item.date", (std::uintmax_t{1} << 30) + 1);
    office.ApplyPatches();
    EXPECT_FALSE(fs::exists(game / "data/ext/item.dat"));
    EXPECT_THAT(Log(), HasSubstr("File too large"));
}

TEST_F(PatchesTest, AnEmptyDownloadLeavesTheOldFile) {
    Put("data/ext/item.dat", "old");
    // An empty file counts as a failed download, not as a wish to empty the old one.
    Put("download/item.date", "");
    office.ApplyPatches();
    EXPECT_EQ(Text("data/ext/item.dat"), "old");
    EXPECT_THAT(Log(), HasSubstr("empty"));
}

TEST_F(PatchesTest, AFullDiskLeavesTheOldFile) {
    Put("data/ext/item.dat", "old");
    Put("download/item.date");
    // The new content is first written beside the old file, under a name with the process id, for
    // example item.dat.42.new for process 42. The old file is therefore untouched when writing
    // fails.
    fs::create_directories(
        // A folder with this name prevents writing.
        game / ("data/ext/item.dat." + std::to_string(getpid()) + ".new"));
    office.ApplyPatches();
    EXPECT_EQ(Text("data/ext/item.dat"), "old");
    EXPECT_EQ(Text("download/item.date"), "new") << "it is tried again at the next start";
    EXPECT_THAT(Log(), HasSubstr("Success 0 Failed 1"));
}
