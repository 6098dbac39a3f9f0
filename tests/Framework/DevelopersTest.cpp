/*
 * Tests the tools for developers inside a running village: typed commands, files dropped on the
 * window, the scene editor, the record of the hero's last steps and the display modes. One fixture
 * sets up all the tools around the same world and stands in for the machine, whose message boxes
 * it collects as text. The tests type, click or drop something and then look at the notices, the
 * boxes, the files or the drawn picture.
 */
#include "Framework/Developers/DisplayModes.h"
#include "Framework/Developers/DroppedFiles.h"
#include "Framework/Developers/GameCommands.h"
#include "Framework/PublicCommands.h"
#include "Framework/Reports/LastMoves.h"
#include "Play/Items/ItemMoves.h"
#include "Support/ZipArchive.h"
#include "TestScreen/HeroWorld.h"
#include "TestWorld/WritePictures.h"

#include <gmock/gmock.h>

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The developers' tools, with the hero in the village.
struct DeveloperWorld : HeroWorld {
    DeveloperWorld() : HeroWorld{0, {16, 21}} {}

    // Returns only the last notice that the command has caused, or an empty text if there was
    // none. Clearing first keeps the answer of an earlier command from being taken for this one's.
    std::string Type(const std::string& line) {
        world.notices.Clear();
        chat.commands.Dispatch(line, true);
        return world.notices.lines().empty() ? "" : world.notices.lines().back();
    }
    // True means that some tool has taken the file, not that the file was any good: a broken
    // sprite is taken, too.
    bool Drop(const fs::path& file) {
        return places.fileDrops.Offer(All<FileDropPlace>, file.string()).has_value();
    }

    std::vector<std::string> boxes;
    // Only the message box does something: it notes its text and answers Ok at once, so questions
    // of the tools are always agreed to. The functions left empty must not be reached in these
    // tests.
    const Machine machine{.gameFolder = files.place.path(),
                          .desktop = {},
                          .clock = time,
                          .seed = 1,
                          .openDisplay = {},
                          .openSound = {},
                          .showBox =
                              [this](BoxKind, const std::string& caption, const std::string& text) {
                                  boxes.push_back(caption + ": " + text);
                                  return BoxAnswer::Ok;
                              },
                          .startProgram = {},
                          .openDocument = {},
                          .openSocket = {}};
    int weather = 0;
    Hook sky = world.OnWeather.Add([this](int order) { weather = order; });
    SceneEditor editor{{places, ui, state, machine, world.files, true}};
    DroppedFiles drops{{tools, landscape, editor, machine, true}};
    GameCommands commands{{tools, landscape, machine}};
    LastMoves moves{places, world};
};

} // namespace

// The answers show how far each command got: too few values bring the usage line, a wrong zone or
// name its own message, and a success the old and the new state. State 12 is accepted and 14 is
// not.
TEST(DevelopersTest, CommandsReachTheWorld) {
    DeveloperWorld game;
    EXPECT_EQ(game.Type("/changezone 1"), "/changezone [zoneNumber] [x] [y]");
    EXPECT_EQ(game.Type("/changezone 999 1 1"), "BadZone");
    EXPECT_EQ(game.Type("/big size 4711 2"), "[id] is wrong");
    EXPECT_EQ(game.Type("/setcharpstate Me 12 3"), "OK -1 -> 3");
    EXPECT_EQ(game.Type("/setcharpstate Me 14 3"), "PState Index Error");
    EXPECT_EQ(game.Type("/setcharpstate Nobody 1 3"), "NoFind");
    game.Type("/setWeather 3");
    EXPECT_EQ(game.weather, 3);
    EXPECT_EQ(game.Type("/showbossbuf 1 1"), "/showbossbuf [num] [on/off] [minute] [value]");
    EXPECT_EQ(game.Type("/big local 1 1 on 20 20 2000000000 -2000000000"), "Charactor Array is Full");
    EXPECT_EQ(game.Type("/big nonsense"), "/big name [str]") << "the last of the lines about /big";
    game.Type("/mana 2 3 100");
    EXPECT_EQ(game.world.effects.overlays().size(), 1);
    // The same line without the developer's flag isn't taken as a command.
    EXPECT_FALSE(game.chat.commands.Dispatch("/mana 2 3 100", false));
}

// The number at the end of the file's name becomes the hero's new position in the list of sprites,
// so "wolf_0009.npc" gives 9.
TEST(DevelopersTest, TheHeroWearsWhatWasDropped) {
    DeveloperWorld game;
    game.state.WorldReady = true;
    const auto sprite = DrawnWorld() / "data" / "char" / "npc_634.npc";
    const fs::path dropped = game.files.place.path() / "wolf_0009.npc",
                   broken = game.files.place.path() / "x_0009.npc";
    fs::copy_file(sprite, dropped);
    std::ofstream{broken} << "nothing";

    const auto before = game.hero().animation.sprite;
    // The broken file goes first, while the hero still has his old look to compare with. The drop
    // is accepted, but nothing may change.
    EXPECT_TRUE(game.Drop(broken));
    EXPECT_EQ(game.hero().animation.sprite, before) << "the hero keeps his look";
    EXPECT_TRUE(game.Drop(dropped));
    EXPECT_NE(game.hero().animation.sprite, before);
    EXPECT_EQ(game.hero().identity.pos, 9);
    EXPECT_TRUE(game.hero().animation.monster) << "the hero has the monster's voice";
    game.Frame();

    const Cell at = game.hero().motion.at;
    EXPECT_TRUE(game.Drop("village.zon"));
    EXPECT_EQ(game.hero().motion.at, at);
    EXPECT_FALSE(game.Drop("letter.txt") && !game.boxes.empty());
}

// The name "a.b" is too short to be packed and has to be passed over. The file "a.datd" goes into
// "a.pack", and the second round has to cope with the archive that the first one left.
TEST(DevelopersTest, APatchFolderIsPackedAsOftenAsItIsDropped) {
    DeveloperWorld game;
    const auto folder = game.files.place.path() / "Patch";
    fs::create_directory(folder);
    std::ofstream{folder / "a.datd"} << "content";
    std::ofstream{folder / "a.b"} << "too short a name";
    for (int i = 0; i < 2; ++i) {
        game.boxes.clear();
        EXPECT_TRUE(game.Drop(folder));
        EXPECT_THAT(game.boxes, ElementsAre("Notice: Data Packing Start.", "Done: Pack Complete."));
        // Set anew for each round, so that both extractions start with the same limit.
        std::uint64_t room = 1'000'000;
        EXPECT_TRUE(ExtractZipArchive(game.files.place.path(), folder / "a.pack", room));
        EXPECT_EQ(fs::file_size(game.files.place.path() / "a.datd"), 7);
    }
    // The two files and one archive: the second round has replaced "a.pack" and not added another.
    // The extracted copy doesn't count, because it lies outside this folder.
    EXPECT_EQ(std::distance(fs::directory_iterator{folder}, {}), 3);
}

TEST(DevelopersTest, TheBlackListNamesTheMonstersAroundTheHero) {
    DeveloperWorld game;
    Logs logs{game.machine};
    logs.OpenNetworkLog();
    // Nothing calls this object by name. It has to exist before the command is typed, because it
    // is what answers it.
    PublicCommands everybodys{{game.chat, logs, game.screen.fonts, game.option}};
    constexpr int wolf = 1, elder = 10;
    game.server.Says(HeroWorld::Npc(7, wolf, true, {18, 21}));
    game.server.Says(HeroWorld::Npc(8, elder, false, {14, 21}));
    game.Type("/blacklist");
    const auto list = ReadWholeFile(game.machine.gameFolder / "Log" / "AutoHunt BlackList.txt").value();
    const std::string text{reinterpret_cast<const char*>(list.data()), list.size()};
    // The list starts with 1, the wolf's kind, and has a single line. The elder, who isn't a
    // monster, is left out although he stands just as near.
    EXPECT_TRUE(text.starts_with("1 ")) << text;
    EXPECT_EQ(std::ranges::count(text, '\n'), 1) << text;
}

TEST(DevelopersTest, LoadingScreensAreEditedAndSaved) {
    constexpr int name = 8;
    // These points have to match the layout of the editor; if a button moves there, the clicks
    // below miss it.
    constexpr Point layer{20, 20}, nameBox{600, 317}, save{585, 456}, close{663, 456};
    DeveloperWorld game;
    game.state.app = AppState::FrontEnd;
    game.state.ScreenState = Screen::Login;
    game.screen.Press(Key::F8);
    ASSERT_TRUE(game.editor.open());
    const auto folder = game.files.place.path();
    const Scene scene{FromUtf8("画面"), {{"", {{"", {.size = {40, 40}, .kind = ImageKind::Argb}}}}, {""}}};
    ASSERT_TRUE(SaveScene(scene, folder));
    // The editor saves under one ending and opens the other, so the saved scene is renamed before
    // it is dropped.
    fs::rename(folder / "画面.dati", folder / "画面.dat");
    EXPECT_TRUE(game.Drop(folder / "画面.dat"));
    game.screen.Frame();

    game.screen.Click(layer);
    // From here on the keys go to the name box. Delete must then edit the text and not remove the
    // chosen layer, which would bring up a question.
    game.screen.Click(nameBox);
    game.screen.Type("sky");
    game.screen.Press(Key::Delete);
    EXPECT_EQ(game.ui.edits[name].text(), "sky");
    EXPECT_THAT(game.boxes, ElementsAre()) << "the layer stays";
    // Clicking the layer again takes the keys away from the box, so the same Delete now does ask
    // about the layer.
    game.screen.Click(layer);
    game.screen.Type("!");
    EXPECT_EQ(game.ui.edits[name].text(), "sky") << "nobody types into the box any more";
    game.screen.Press(Key::Delete);
    EXPECT_EQ(game.boxes.size(), 1);

    game.boxes.clear();
    // The second save must not overwrite the first; it gets a number in its name instead.
    for (int twice = 0; twice < 2; ++twice) game.screen.Click(save);
    EXPECT_THAT(game.boxes, ElementsAre("画面: 저장 성공", "画面: 저장 성공"));
    EXPECT_TRUE(fs::exists(folder / "download" / "画面(1).dati"));
    game.screen.Click(close);
    EXPECT_TRUE(game.editor.open()) << "no file name is left, and what isn't saved would be lost";
}

// Before the first step there are just two empty headings. The three clicks go six cells along y,
// forth, back and forth again, so that both directions are noted.
TEST(DevelopersTest, KnowsTheHerosLastSteps) {
    DeveloperWorld game;
    EXPECT_EQ(game.moves.Text(), "NextPush :0\nPrev :0\n");
    for (int i = 0; i < 3; ++i) {
        game.Click(game.hero().motion.at + Cell{0, i % 2 == 0 ? 6 : -6});
        game.Play(400);
    }
    const auto text = game.moves.Text();
    EXPECT_EQ(std::ranges::count(text, '\n'), 12) << text;
    EXPECT_THAT(text, HasSubstr("Dir : ↑"));
}

TEST(DevelopersTest, TheFourthPressEndsTheDisplayModes) {
    for (const bool inHouse : {true, false}) {
        DeveloperWorld game;
        const FrameRate rate;
        const DisplayModes modes{{game.tools, game.landscape.drawn(), rate, game.screen.picture, inHouse}};
        const auto picture = [&] {
            game.Render();
            // The pixels are copied, since the next picture is drawn into the same memory.
            const auto* pixels = game.screen.picture.pixels<std::uint32_t>();
            return std::vector<std::uint32_t>(pixels, pixels + 800 * 600);
        };
        const auto plain = picture();
        for (int press = 1; press <= 4; ++press) {
            game.places.keys.Run(KeyPlace::DeveloperDisplay, {Key::F8, true, false, {}});
            // In the house, presses 1 to 3 each change the picture and the fourth brings the plain
            // one back. Elsewhere the key must never change anything.
            EXPECT_EQ(picture() == plain, !inHouse || press == 4) << press;
        }
    }
}
