/*
 * Runs the chat inside a whole test game, in both directions. What the player types goes through
 * the screen's keys to the chat, and its outcome is read from the packets that the test server
 * heard or from the newest notice. What the server says comes in as packets, and the tests then
 * look at the chat lines, the notices, the log file and the balloons. Tables of rows share one
 * game, so a row can depend on what the rows above it have switched.
 */
#include "Play/Chat/ScreenTexts.h"
#include "Play/MainBar/MainBar.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Short texts by number and then by place in the list, so that an outcome such as "near is off"
// shows which text was picked. The list 360 gives the log its folder, the pattern of its file
// name, the names of the channels and the form of a line, and the log tests rely on these.
const TestScreen::Texts Said = {
    {14, {"flood0", "flood1"}},
    {15, {"no whispers"}},
    {16, {"/who", "/near", "%d are near"}},
    {17, {"/block", "/deaf"}},
    {18, {"/blocklist", "-"}},
    {19, {"/unblock", "-"}},
    {20, {"whispers on"}},
    {21, {"whispers off"}},
    {22, {"%s forgiven"}},
    {23, {"%s blocked"}},
    {24, {"only %d"}},
    {25, {"all forgiven"}},
    {26, {"no whispers at all"}},
    {27, {"nobody blocked"}},
    {28, {"%s refuses"}},
    {37, {"to %s: %s"}},
    {38, {"nobody heard"}},
    {50, {"near is off"}},
    {51, {"guild is off"}},
    {52, {"room is off"}},
    {360,
     {"ChatLog", "%s_%d%02d%02d_%02d%02d%02d.txt", "", "near", "room", "guild", "whisper", "system", "union",
      "group", "%d %02d-%02d-%02d %02d:%02d:%02d [%s] %s"}},
    {422,
     {"/reject", "/rejectfriend", "--", "all:", "friends %d", "whispers %d", "no friends", "friends",
      "/rejectparty", "no parties", "parties", "/rejectclub", "no clubs", "clubs", "parties %d", "clubs %d"}},
};

struct ChatTest : testing::Test {
    static constexpr std::uint32_t Li = 7, HeroId = 100;

    TestGame game{Said};
    Chat& chat = game.chat;

    void SetUp() override {
        game.Start();
        // The hero and Li are both in the world before a test begins, so "'Li" names somebody who
        // is there, while an id such as 55 in a packet belongs to nobody.
        auto& hero = game.world.characters.Enter(game.world.hero(), HeroId);
        hero.identity.plain_name = hero.identity.label = "Mei";
        auto& other = *game.world.characters.Enter(Li);
        other.identity.plain_name = other.identity.label = "Li";
        game.screen.ui.edits.set_edit_state(EditControlTable::Chat, EditState::Active);
        enter_world(game.places.enter);
    }
    // Gives the newest notice, or an empty string if there is none. Whoever wants to know what one
    // step has shown must clear the notices before it, as Type does.
    std::string Notice() const {
        const auto& lines = game.world.notices.lines();
        return lines.empty() ? "" : lines.back();
    }
    // Indexes run from first() to end(), so equal ones mean that there are no lines, and the
    // newest line is at end() - 1. The colour codes are taken out, so tests that care for them
    // read chat.lines directly.
    std::string Line() const {
        const auto& lines = chat.lines;
        return lines.end() == lines.first() ? "" : strip_color_codes(lines[lines.end() - 1].text);
    }
    // The new lines in the log since the last call, without their time.
    std::string Logged() {
        std::string all;
        for (const auto& file : std::filesystem::directory_iterator{game.files.place.path() / "ChatLog"}) {
            std::ifstream in{file.path()};
            all.append(std::istreambuf_iterator<char>{in}, {});
        }
        // m_logged counts the characters that earlier calls have read, so only what was added
        // since then is left. This holds as long as the files only grow between two calls.
        const auto fresh = all.substr(m_logged);
        m_logged = all.size();
        // The time ends where the first '[' begins. Without a '[' find gives npos, which min turns
        // into the length, so the result is empty and substr doesn't throw. Only the first new
        // line loses its time, so this is called after each message.
        return fresh.substr(std::min(fresh.find('['), fresh.size()));
    }
    std::size_t m_logged = 0;

    // What is sent to the server, or shown to the player.
    std::string Type(const std::string& line) {
        // Old notices and packets are dropped first, so that the outcome belongs to this line
        // alone. Heard hands over what has gathered and begins anew.
        game.world.notices.clear_notice_lines();
        game.server.Heard();
        game.Pass(5000); // so that it doesn't count as repeated
        game.screen.Type(line);
        game.screen.Press(Key::Enter);
        std::string outcome;
        for (const auto& packet : game.server.Heard())
            if (packet.key() == CPacketKey{100, 0}) {
                // Leaves out the first six bytes, so that the rest can be compared with the text
                // itself.
                const auto bytes = packet.packet().subspan(6);
                outcome += std::string{reinterpret_cast<const char*>(bytes.data()), bytes.size()};
            }
        // The "!" marks a notice. A lone "!" means that nothing was sent and nothing was shown, as
        // for a line of three spaces.
        return outcome.empty() ? "!" + Notice() : outcome;
    }
};

TEST_F(ChatTest, EachLineGoesItsWay) {
    // Plain words are cut after 60 characters, so the five y at the end are lost, while the
    // /Pushobj line goes out with all its 69.
    const std::string sixty(60, 'x');
    // The rows run in order in one game, and what a row switches stays so for those below. With
    // Room switched on, "hello" goes out as ";hello", while ";aside" loses its prefix and is said
    // near. Group then takes over from Room, so switching Room off changes nothing, and only
    // switching Group off brings back plain speech. In the same way "/block Li" blocks him the
    // first time and forgives him the second.
    const struct {
        std::function<void(Chat&)> before;
        std::string typed, outcome;
    } rows[] = {
        {{}, "hello", "hello"},
        {{}, "  hello  ", "  hello"},
        {{}, "   ", "!"},
        {{}, sixty + "yyyyy", sixty},
        {{}, "/Pushobj " + sixty, "/Pushobj " + sixty},
        {{}, ";all", ";all"},
        {{}, "]guild", "]guild"},
        {{}, "`group", "`group"},
        {{}, ";]half", ";]half"},
        {{}, "'Li psst", "'Li psst"},
        {{}, "/dance", "/dance"},
        {{}, "/big size", "/big size"}, // the command is only for developers
        {[](Chat& c) { c.SwitchChannel(Channel::Room, true); }, "hello", ";hello"},
        {{}, "/dance", ";/dance"},
        {{}, ";aside", "aside"},
        {{}, "]guild", "]guild"},
        {[](Chat& c) { c.SwitchChannel(Channel::Group, true); }, "hello", "`hello"},
        {[](Chat& c) { c.SwitchChannel(Channel::Room, false); }, "hello", "`hello"},
        {[](Chat& c) { c.SwitchChannel(Channel::Group, false); }, "hello", "hello"},
        {[](Chat& c) { c.options.Set(ServerOption::Near, false); }, "hello", "!near is off"},
        {{}, "'Li psst", "'Li psst"},
        {{}, "\"Li psst", "!near is off"},
        {{}, "/dance", "/dance"},
        {[](Chat& c) { c.options.Set(ServerOption::Room, false); }, ";hello", "!room is off"},
        {[](Chat& c) { c.options.Set(ServerOption::Guild, false); }, "]hello", "!guild is off"},
        {[](Chat& c) { c.options.Set(ServerOption::Near, true); }, "hello", "hello"},
        {{}, "/block", "!whispers off"},
        {{}, "'Li psst", "!no whispers"},
        {{}, "/block", "!whispers on"},
        {{}, "/block Li", "!Li blocked"},
        {{}, "/blocklist", "!$9>$G$0 $8Li            "},
        {{}, "/block Li", "!Li forgiven"},
        {{}, "/blocklist", "!nobody blocked"},
        {{}, "/blocked", "/blocked"},
        {{}, "/unblock", "!all forgiven"},
        {{}, "/rejectfriend", "!no friends"},
        {{}, "/reject 1", "!no clubs"},
        {{}, "/reject 0", "!clubs"},
        {{}, "/reject 2", "!ex) /reject [option] (option:on = 1, off = 0)"},
        {{}, "/chatlog", "!ex) /chatlog [option] (option: on, off)"},
    };
    for (const auto& [before, typed, outcome] : rows) {
        // Most rows have no step before them, and calling an empty std::function would throw.
        if (before) before(chat);
        EXPECT_EQ(Type(typed), outcome) << typed;
    }
}

// A player may be thrown out of his guild while he types.
TEST_F(ChatTest, WordsForAChannelThatHasEndedArentSaidAloud) {
    chat.SwitchChannel(Channel::Guild, true);
    game.screen.Type("Bob is a fool");
    // The words in the box were begun for the guild, so they still go out with its prefix when
    // they are finished. Only the line begun after that is said near.
    chat.EndChannel(Channel::Guild);
    EXPECT_EQ(Type("!"), "]Bob is a fool!");
    EXPECT_EQ(Type("hello"), "hello");

    chat.SwitchChannel(Channel::Guild, true);
    game.screen.Type("'Li he");
    chat.EndChannel(Channel::Guild);
    EXPECT_EQ(Type("llo"), "'Li hello") << "this was never meant for the guild";

    chat.SwitchChannel(Channel::Room, true);
    game.screen.Type("hel");
    chat.EndChannel(Channel::Guild);
    EXPECT_EQ(Type("lo"), ";hello") << "the player spoke to others";

    game.ui.edits.OnComposition({"bob", 3}); // as an input method does, before the first words are in the box
    chat.EndChannel(Channel::Room);
    EXPECT_EQ(Type("Bob"), ";Bob");
}

TEST_F(ChatTest, WhoIsNearIsListedInColours) {
    // The changed value gives Li's name another colour code than the hero's, $A where his has $1.
    game.world.characters.find_char_index(Li)->identity.agi = 1;
    Type("/who");
    EXPECT_EQ(chat.lines[chat.lines.first()].text, "$1Mei          $ALi");
    // The number comes after the names, so it is the newest line.
    EXPECT_EQ(Line(), "2 are near");
    // With Mei and Li these eight make ten names. They fill two lines, and the number below them
    // makes three.
    for (std::uint32_t id = 50; id < 58; ++id)
        game.world.characters.Enter(*game.world.characters.find_free_char_slot(), id).identity.plain_name =
            "TwelveLetter";
    const auto before = chat.lines.end();
    Type("/who");
    EXPECT_EQ(chat.lines.end() - before, 2 + 1) << "ten names fill two lines";
}

TEST_F(ChatTest, WhoRepeatsHimselfIsNotHeardForAWhile) {
    // Only a second passes before each line, unlike the five in Type, so the same words count as
    // repeated here.
    const auto say = [this](const char* line, Milliseconds later = 1000) {
        game.Pass(later);
        return chat.SubmitChatLine(line);
    };
    // The fourth "buy!" brings the notice but is still sent. From then on nothing is, not even
    // other words, and the 30 seconds that pass further down are enough to end this.
    for (int i = 0; i < 4; ++i) EXPECT_TRUE(say("buy!"));
    EXPECT_EQ(Notice(), "flood0");
    EXPECT_EQ(game.server.Heard().size(), 4) << "the last one is still heard";
    EXPECT_FALSE(say("buy!"));
    EXPECT_FALSE(say("something else"));
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    EXPECT_TRUE(say("buy!", 30'000));
    // Nine is well over the four that were too many above. A command may be repeated each second,
    // and words may be repeated if more than three seconds lie between them.
    for (int i = 0; i < 9; ++i) EXPECT_TRUE(say("/dance"));
    for (int i = 0; i < 9; ++i) EXPECT_TRUE(say("slowly", 3001));
}

TEST_F(ChatTest, EachPacketEndsWhereItBelongs) {
    const auto near = [](std::uint32_t id, const char* name, const char* text) {
        return PacketWriter{100, 1}.u32(id).name(name).text(text, 60);
    };
    // With echo the hero's own whisper comes back: the id is his, but the name is still that of
    // the one he spoke to. So "psst" is shown as "to Li: psst", and an echo without words means
    // that nobody heard him.
    const auto whisper = [](int sub, bool echo, const char* text) {
        return PacketWriter{100, sub}
            .u32(echo ? HeroId : Li)
            .u32(0)
            .u8(echo)
            .name("Li")
            .chars(text, std::string_view{text}.size());
    };
    // The hero's own name is on the list too, to show that his own words appear all the same.
    const auto block = [this] { chat.blocked = {"Li", "Mei"}; };
    // The list is emptied first, so that only the closed whispers can explain why the next whisper
    // is dropped. One sent with 7 in place of 2 is shown even then.
    const auto deaf = [this] {
        chat.blocked.clear();
        chat.options.Set(ServerOption::Whispers, false);
    };
    const auto nearOff = [this] { chat.options.Set(ServerOption::Near, false); };
    const struct {
        PacketWriter packet;
        const char* line;
        const char* notice;
        std::string logged = "";
        std::uint32_t balloon = 0; // id of the character with the balloon
        // Runs ahead of the packet, and its effect lasts for the rows below: the names stay
        // blocked until deaf clears them.
        std::function<void()> before = {};
    } rows[] = {
        {near(Li, "Li", "hello"), "Li: hello", "", "[near] Li: hello\n", Li},
        {near(55, "Far", "hello"), "Far: hello", "", "[near] Far: hello\n"},
        {near(HeroId, "Mei", "hello"), "Mei: hello", "", "[near] Mei: hello\n", HeroId},
        {whisper(2, false, "psst"), "Li:psst", "$0Li$G$0:$4psst", "[whisper] Li->Mei: psst\n", Li},
        {whisper(2, false, ""), "", ""},
        {whisper(2, true, "psst"), "to Li: psst", "to Li: psst", "[whisper] Mei->Li: psst\n", HeroId},
        {whisper(2, true, ""), "", "nobody heard"},
        {PacketWriter{100, 3}.u32(Li).chars("I do", 4), "", ""}, // only allowed during the ceremony
        {PacketWriter{100, 4}.text("%s $6plain", 30), "%s plain", ""},
        {PacketWriter{100, 99}.chars("error", 5), "", "error"},
        {PacketWriter{100, 100}.chars("late", 4), "", "$6late", "[system] system: late\n"},
        {PacketWriter{99, 0}.text("Li", 32), "", "Li refuses"},
        {near(Li, "Li", "blocked"), "", "", "", 0, block},
        {near(HeroId, "Mei", "mine"), "Mei: mine", "", "[near] Mei: mine\n", HeroId},
        {whisper(2, false, "blocked"), "", ""},
        {whisper(2, false, "refused"), "", "", "", 0, deaf},
        {whisper(7, false, "forced"), "Li:forced", "$0Li$G$0:$4forced", "[whisper] Li->Mei: forced\n", Li},
        {near(Li, "Li", "off"), "", "", "", 0, nearOff},
    };
    chat.log.OpenChatLog();
    for (const auto& [packet, line, notice, logged, balloon, before] : rows) {
        if (before) before();
        // Time passes, and the old notices and lines are removed before the packet comes. An empty
        // line or notice in a row therefore means that this packet has added none.
        game.Pass(3000);
        game.world.notices.clear_notice_lines();
        chat.lines.Clear();
        game.Render();
        game.server.Says(packet);
        EXPECT_EQ(Line(), line) << line << notice;
        EXPECT_EQ(Notice(), notice) << line << notice;
        EXPECT_EQ(Logged(), logged) << line << notice;
        // With a balloon of 0 neither id matches, so both characters must be silent. This also
        // covers Far, whose id belongs to no character.
        for (const auto id : {Li, HeroId})
            EXPECT_EQ(game.overheads.Speaks(*game.world.characters.find_char_index(id)), id == balloon)
                << line << notice;
    }
}

TEST_F(ChatTest, GuildsHaveTheirOwnColour) {
    chat.Hear(Channel::Guild, {Li, "Li", "hello"});
    chat.Hear(Channel::Group, {.speaker = Li, .name = "Li", .text = "hello", .lit = true});
    // The two lines stand in the order in which they were heard, so the guild's is at first and
    // the group's follows it.
    const auto first = chat.lines.first();
    EXPECT_EQ(chat.lines[first].text, "$P$9Li:$G $Chello");
    EXPECT_FALSE(chat.lines[first].lit);
    EXPECT_EQ(chat.lines[first + 1].text, "$P$9Li:$G $Mhello");
    EXPECT_TRUE(chat.lines[first + 1].lit);
}

TEST_F(ChatTest, BalloonsInTheExpertDungeonNameNobody) {
    // Draws what Li says under the given name and returns the pixels. Speaker, words and place are
    // the same each time and the picture is cleared before, so only the name can make two results
    // differ. The first comparison proves that it does, without which the equality under the hook
    // would mean nothing.
    const auto balloon = [this](const char* name) {
        auto& picture = game.screen.picture;
        picture.clear();
        chat.Hear(Channel::Group, {Li, name, "hello"});
        game.places.character.Run(CharacterPlace::Balloon, RenderTarget{picture},
                                  {nullptr, {}, game.world.characters.find_char_index(Li)});
        std::vector<std::uint32_t> pixels;
        for (int y = 0; y < picture.size().height; ++y) {
            const auto row = picture.row<std::uint32_t>(y);
            pixels.insert(pixels.end(), row.begin(), row.end());
        }
        return pixels;
    };
    EXPECT_NE(balloon("Li"), balloon("Bo"));
    const Hook bound = game.world.ask.isBoundForExpertDungeon.Add([] { return true; });
    EXPECT_EQ(balloon("Li"), balloon("Bo"));
}

// A message can contain line breaks.
TEST_F(ChatTest, WhatSomebodySaysIsOneLine) {
    // Near speech and whispers begin with different fields, so the same broken text is tried
    // behind each of them.
    for (const auto& packet :
         {PacketWriter{100, 1}.u32(Li).name("Li"), PacketWriter{100, 2}.u32(Li).u32(0).u8(0).name("Li")}) {
        chat.lines.Clear();
        // The packets in the list are const, so each is copied before the text is added.
        game.server.Says(PacketWriter{packet}.chars("a\n\r\n\t\x1b" + std::string(40, '\n') + "b", 46));
        EXPECT_EQ(chat.lines.end() - chat.lines.first(), 1);
    }
}

TEST_F(ChatTest, ScreenTextsHaveKeys) {
    // Builds a packet that shows a text under a key. The same key is later used to replace or
    // remove the text.
    const auto shows = [](int key, const char* text) {
        return PacketWriter{100, 5}.u8(key).u8(0).u64(0).u32(0xFFFFFFFF).text(text, 20);
    };
    const auto shown = [this] {
        std::string all;
        for (const auto& text : game.screenTexts.texts()) all += text.text;
        return all;
    };
    for (int key = 1; key <= 12; ++key) game.server.Says(shows(key, "x"));
    EXPECT_EQ(shown(), std::string(11, 'x')) << "there is no room for more";
    // Removing key 2 leaves ten of the eleven. Key 1 is then used a second time, which replaces
    // its text in its place, so "first " stands before nine x.
    game.server.Says(PacketWriter{100, 6}.u8(2));
    game.server.Says(shows(1, "first "));
    EXPECT_EQ(shown(), "first " + std::string(9, 'x'));
    // Key 0 belongs to none of the texts shown and removes them all.
    game.server.Says(PacketWriter{100, 6}.u8(0));
    EXPECT_EQ(shown(), "");
}

TEST_F(ChatTest, RefusedWhispersAreAnswered) {
    chat.options.Set(ServerOption::Whispers, false);
    // Forgets what the server has heard so far, so that only the answer to the whisper is
    // compared.
    game.server.Heard();
    game.server.Says(PacketWriter{100, 2}.u32(Li).u32(0).u8(0).name("Li").chars("psst", 4));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{99, 0}.name("Li")));
}

TEST_F(ChatTest, EverythingSaidIsLogged) {
    chat.log.OpenChatLog();
    // The codes $5 and $9 vanish, but of "$x" only the "$" does, so the log reads "hellox". The
    // kind 0 is written as near.
    chat.log.WriteChatLog("$5hello$x", "$9Li", 0);
    chat.log.CloseChatLog();
    // A log that was closed on purpose stays closed, so this line is lost.
    chat.log.WriteChatLog("unheard", "Li", 0);
    chat.log.OpenChatLog();
    chat.log.WriteChatLog("psst", "Li", ChatLogKind::Whisper, "Mei");
    std::string all;
    for (const auto& file : std::filesystem::directory_iterator{game.files.place.path() / "ChatLog"}) {
        std::ifstream in{file.path()};
        // assign keeps only the last file that is read. Both lines can be found in it only if the
        // second opening went on with the file of the first and didn't empty it.
        all.assign(std::istreambuf_iterator<char>{in}, {});
    }
    EXPECT_THAT(all, HasSubstr("[near] Li: hellox\n"));
    EXPECT_THAT(all, HasSubstr("[whisper] Li->Mei: psst\n"));
    EXPECT_THAT(all, testing::Not(HasSubstr("unheard")));
}

TEST_F(ChatTest, TheLogGoesOnWhenItCanBeWrittenAgain) {
    const auto folder = game.files.place.path() / "ChatLog";
    WriteWholeFile(folder, {}); // a file where the folder should be
    chat.log.OpenChatLog();
    EXPECT_FALSE(chat.log.writing());
    // Nothing opens the log here. One that failed to open is tried again with the next line,
    // unlike one that CloseChatLog has ended.
    std::filesystem::remove(folder);
    chat.log.WriteChatLog("hello", "Li", 0);
    EXPECT_TRUE(chat.log.writing());

    const std::filesystem::path file = *std::filesystem::directory_iterator{folder};
    std::filesystem::remove(file);
    // Each write to /dev/full fails for lack of space. The log meets it only by going through the
    // path again, as a file it had kept open would still take the text after its removal.
    std::filesystem::create_symlink("/dev/full", file);
    chat.log.WriteChatLog("no room", "Li", 0);
    EXPECT_FALSE(chat.log.writing());
    std::filesystem::remove(file);
    chat.log.WriteChatLog("room again", "Li", 0);
    EXPECT_TRUE(chat.log.writing());
    // "hello" went with the first file and "no room" was never stored, so the new file holds the
    // last line alone.
    EXPECT_EQ(Logged(), "[near] Li: room again\n");
}

// A patch without a signature can change the texts that name the log.
TEST(ChatLogTest, IsAlwaysATextFile) {
    // written is the one file that may have content, and an empty one means that no log may be
    // written at all. "%s_%d.txt" takes the folder's name and the year. The name with a null in it
    // needs its length of 13, as the literal would otherwise end at the null, and what follows the
    // null is ignored. CMakeLists.txt already exists, so the log goes to "CMakeLists (2).txt".
    const struct {
        std::string folder, name, written;
    } rows[] = {
        {"ChatLog", "%s_%d.txt", "ChatLog/ChatLog_2024.txt"},
        {FromUtf8("聊天"), "%s.TXT ", "聊天/聊天.TXT"},
        {".", "start.sh", "start.sh.txt"},
        {".", "START.SH  ", "start.sh.txt"},
        {"start.sh", "", "start.sh.txt"},
        {".", "Client.ini", "Client.ini.txt"},
        {".", std::string{"start.sh\0.txt", 13}, "start.sh.txt"},
        {"..", "outside.txt", ""},
        {".pki\\nssdb", "pkcs11.txt", ""},
        {".", "CMakeLists.txt", "CMakeLists (2).txt"},
        {"a.txt\\..", "start.sh", ""},
        {"", "start.sh", ""},
    };
    for (const auto& [folder, name, written] : rows) {
        const TestFolder files;
        // These files start out empty, so any content in them afterwards shows that the log wrote
        // into a file that wasn't its own.
        for (const char* own : {"start.sh", "Client.ini", "CMakeLists.txt"}) files.Write(own, {});
        const TestScreen screen{{{360, {folder, name, "", "near"}}}};
        ChatLog log{screen.texts, files.folder, screen.time};
        log.OpenChatLog();
        log.WriteChatLog("rm -r ~", "Li", 0);
        for (const auto& file : std::filesystem::recursive_directory_iterator{files.place.path()}) {
            const auto place = file.path().lexically_relative(files.place.path()).string();
            // Each file must have content exactly if it is the expected one. With an empty written
            // no place matches, so all files must still be empty.
            EXPECT_TRUE(file.is_directory() || (file.file_size() > 0) == (place == written))
                << folder << "|" << name << " -> " << place;
        }
        EXPECT_TRUE(written.empty() || std::filesystem::exists(files.place.path() / written)) << written;
    }
}

TEST_F(ChatTest, KeysBringBackWhatWasTyped) {
    const auto typed = [this] { return game.ui.edits[EditControlTable::Chat].text(); };
    // Up and Down alone bring back the beginning of a whisper, ready for new words. With Control
    // they bring back whole lines.
    const auto press = [&](Key key, bool control = false) {
        game.screen.Press(key, {.control = control});
        return typed();
    };
    EXPECT_EQ(press(Key::Up), "");
    for (const char* line : {"'Li one", "'Wu two", "'Li three"}) Type(line);
    EXPECT_EQ(press(Key::Up), "'Li ");
    game.ui.edits.OnText({"!"});
    EXPECT_EQ(typed(), "'Li !") << "the answer isn't said aloud";
    EXPECT_EQ(press(Key::Up), "'Wu ");
    EXPECT_EQ(press(Key::Up), "'Li ");
    EXPECT_EQ(press(Key::Down), "'Wu ");
    EXPECT_EQ(press(Key::Up, true), "'Li three");
    EXPECT_EQ(press(Key::Up, true), "'Wu two");
    EXPECT_EQ(press(Key::Up, true), "'Li one");
    // The oldest line is the end, so another press stays there and doesn't start over.
    EXPECT_EQ(press(Key::Up, true), "'Li one");
    EXPECT_EQ(press(Key::Down, true), "'Wu two");
    // Typing replaces a whole line that was brought back, while after the beginning of a whisper
    // it is added.
    game.ui.edits.OnText({"new"});
    EXPECT_EQ(typed(), "new");
    press(Key::Escape);

    // No character has the id 55, so the name to answer comes from the packet itself.
    game.server.Says(PacketWriter{100, 2}.u32(55).u32(0).u8(0).name("Stranger").chars("psst", 4));
    EXPECT_EQ(press(Key::Up), "'Stranger ") << "the newest whisper is answered first";
    press(Key::Escape);
    Type("/who");
    EXPECT_EQ(press(Key::Up), "/who");
    game.ui.edits.OnText({"hello"});
    EXPECT_EQ(typed(), "hello") << "a command isn't continued";

    // A lone quote still lacks a name, and the click on a character fills it in. Once "'Li "
    // stands there, start_whisper_to returns false.
    game.ui.edits[EditControlTable::Chat].SetText("'");
    game.world.view.pointed = game.world.characters.find_char_index(Li);
    game.screen.Click({400, 200});
    EXPECT_EQ(typed(), "'Li ");
    EXPECT_FALSE(chat.start_whisper_to("Wu"));
}

TEST_F(ChatTest, LongLinesGoOnInTheirColours) {
    for (int i = 0; i < 257; ++i) chat.lines.Add(std::to_string(i));
    EXPECT_EQ(chat.lines.end() - chat.lines.first(), 129);
    EXPECT_EQ(chat.lines[chat.lines.first()].text, "128");
}

TEST_F(ChatTest, TheServerKeepsWhatThePlayerHasChosen) {
    PacketWriter told{165, 0};
    // Of the eleven values those at 0 and 8 are 0 and the others 1, and one more 1 follows. Place
    // 8 is for whispers, where 0 means refused, so it alone turns to 1 in the packet sent back.
    // The rest must return as the server told it.
    for (int i = 0; i < 11; ++i) told.u8(i != 8 && i != 0);
    game.server.Says(told.u8(1));
    EXPECT_TRUE(game.options.Refuses(RequestKind::Whispers));
    EXPECT_FALSE(game.switches.music);
    EXPECT_TRUE(game.options.storageLock());
    game.options.Refuse(RequestKind::Whispers, false);
    PacketWriter sent{165, 0};
    for (int i = 0; i < 11; ++i) sent.u8(i != 0);
    EXPECT_THAT(game.server.Heard(), ElementsAre(sent.u8(1)));
}

} // namespace
