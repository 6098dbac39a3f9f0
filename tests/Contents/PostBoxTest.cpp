/*
 * Plays the post box against a scripted server: letters are listed, read, emptied, returned and
 * deleted, and parcels are written and sent. Requests and answers of one kind are matched by their
 * order, since most answers don't name a letter, so many tests let an answer come late or twice.
 * While a parcel is under way its items still count as the hero's, and they go when the server
 * confirms. Sending runs in steps: the letter goes out, the server asks back with 114, 12, the
 * player agrees or refuses, and 114, 14 or 114, 13 ends it.
 */
#include "Letters/PostBox.h"
#include "Letters/Mail.h"
#include "Play/Chat/Chat.h"
#include "Play/Invitations.h"
#include "Play/Items/ShopFrontWin.h"
#include "Play/MainBar/MainBar.h"
#include "Play/NpcServices.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

#include <bit>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum ItemContainer;

// Numbered texts let a test tell by the notice which entry was used. The three with placeholders
// get values filled in, such as the receiver's name in number 16.
std::vector<std::string> PostTexts() {
    std::vector<std::string> texts(22);
    for (std::size_t i = 0; i < texts.size(); ++i) texts[i] = "post " + std::to_string(i);
    texts[7] = "%d coins, %d things";
    texts[9] = "for %s";
    texts[16] = "gone to %s";
    return texts;
}

struct PostBoxTest : testing::Test {
    TestGame game{{{386, PostTexts()}, {260, {"", "", "", "", "", "worn"}}, {294, {"no room"}}}};
    PostBox post{game.tools};
    Items& items = game.world.items;
    // The two replies of the player to the server's question. The server's own 114, 13 and 114, 14
    // have the same numbers but mean that sending has failed or succeeded.
    const PacketWriter refuses{114, 13}, agrees = PacketWriter{114, 14}.u8(0);

    void SetUp() override {
        game.Start();
        game.world.own.gold = 1000;
    }
    // 0 stands for a closed window, as it does in ShowWindow, whatever mode the window had before.
    int Mode() const {
        const auto shown = game.ui.windows.GetWindow(Mail::Id);
        return shown->IsOpenFlag() ? shown->mode() : 0;
    }
    void Show(int mode) { game.ui.windows.ShowWindow(mode, Mail::Id); }
    void Has(int slot, std::uint32_t type, std::int32_t id, int amount = 1, std::uint8_t flags = 8) {
        game.Give(slot, {.type = type, .id = id, .amount = amount, .flags = flags});
    }
    // Drags a whole stack from the bag into the form, or only some of it.
    void PutIn(int slot, int some = 0) {
        // This is a copy, taken before the move, because the slot may be empty or changed
        // afterwards while the amount is still needed.
        const auto item = items[{Inventory, slot}];
        game.moves.Move(Inventory, item.id, {post.parcel.place(), -1});
        // For a stack the game asks how many to move. 0 for some means the whole amount, which may
        // be more than the form accepts.
        if (game.ui.windows.IsShown(ShopFrontWin::Id)) {
            game.screen.Type(std::to_string(some ? some : item.amount));
            game.screen.Press(Key::Enter);
            game.screen.Frame();
        }
    }
    // Sums amounts, not slots, so a stack that is split between two places keeps its total.
    int In(ItemContainer place) const {
        int sum = 0;
        for (const auto& item : items[place]) sum += item.amount;
        return sum;
    }
    void Lists() {
        const auto letter = [this](int number, const char* sender, const char* title, int official) {
            game.server.Says(PacketWriter{114, 2}
                                 .u8(static_cast<unsigned>(number))
                                 .name(sender)
                                 .chars(title, 24)
                                 .u32(20001)
                                 .u8(30)
                                 .u8(0)
                                 .u8(static_cast<unsigned>(official)));
        };
        // The server numbers letters from 1 and the box from 0: letter 1 is found at index 0 and
        // letter 20 at index 19.
        letter(1, "Li", "A gift", 0);
        letter(20, "Office", "Tax", 1);
        letter(21, "Nobody", "Lost", 0);
        game.server.Says({114, 3});
    }
    void Sends(std::uint64_t gold = 0) {
        // A hundred characters don't fit into one piece of 80, so the text goes out in two
        // packets. These are dropped here, and the tests see just what follows them.
        post.parcel.Send({"Mei", "Hello", std::string(100, 'x'), gold});
        game.server.Heard();
    }
    void Asked() {
        game.server.Says({114, 12});
        ASSERT_TRUE(game.ui.windows.IsShown(WindowId::MailFrontWin));
    }
};

TEST_F(PostBoxTest, ALetterIsOpenedAndEmptied) {
    game.services.Serve(NpcService::PostBox, {});
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{114, 1}));
    EXPECT_EQ(Mode(), 0);
    Lists();
    EXPECT_EQ(Mode(), Mail::List);
    EXPECT_EQ(post.letter(0).title, "A gift");
    post.Read(1);
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "there is none";
    // Two letters are asked for but one request goes out; the second has to wait for the first
    // one's answer.
    post.Read(0);
    post.Read(19);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{114, 4}.u8(1))) << "one after the other";

    const auto thing = [](int slot, std::uint32_t id) {
        return PacketWriter{114, 22}
            .u8(static_cast<unsigned>(slot))
            .u32(20001)
            .u32(id)
            .u8(2)
            .u16(1)
            .u32(1)
            .text("Sword", 25)
            .u8(4);
    };
    // The date is a double sent as its 64 bits, counting days from 30 December 1899: 46'388 is 1
    // January 2027 and the half is noon.
    game.server.Says(PacketWriter{114, 4}.u64(std::bit_cast<std::uint64_t>(46'388.5)).u64(88));
    game.server.Says(thing(1, 7));
    game.server.Says(thing(5, 8));
    const std::string text(80, 'a');
    // A full piece of 80 characters has no room for a terminating zero, so its end must come from
    // the field's length. The pieces 0 and 1 are joined; the one numbered 3 is left out.
    game.server.Says(PacketWriter{114, 23}.u32(0).u8(0).chars(text, 80));
    game.server.Says(PacketWriter{114, 23}.u32(0).u8(1).chars("end", 80));
    game.server.Says(PacketWriter{114, 23}.u32(0).u8(3).chars("lost", 80));
    EXPECT_EQ(Mode(), Mail::Reading);
    EXPECT_EQ(post.content().date, "2027-01-01 12:00");
    EXPECT_EQ(post.content().text, text + "end");
    EXPECT_FALSE(items.find_item_by_id(7)) << "the item is still in the letter";

    // Gold and item are asked for twice but requested once. Nothing leaves the letter until the
    // server's 114, 9 and 114, 6 arrive.
    post.TakeGold();
    post.TakeGold();
    game.moves.Use({Letter, 1});
    game.moves.Use({Letter, 1});
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{114, 8}.u8(1).u64(88), //
                                                 PacketWriter{114, 5}.u8(1).u8(1).u32(7)));
    game.server.Says({114, 9});
    game.server.Says(PacketWriter{114, 6}.u32(7));
    EXPECT_EQ(post.content().gold, 0);
    EXPECT_TRUE((items[{Letter, 1}].empty()));
    EXPECT_EQ(post.letter(0).thing, 0);
    EXPECT_EQ(In(Inventory), 0) << "the server brings it";
}

TEST_F(PostBoxTest, LettersAreReturnedAndDeleted) {
    Lists();
    post.Choose(19);
    post.ReturnChosen();
    // Letter 19 comes from an office. It is refused on the spot with text 21.
    EXPECT_EQ(game.TakeNotice(), "post 21") << "not to an office";
    const auto flag = [](int sub, int value) {
        return PacketWriter{114, sub}.u8(static_cast<unsigned>(value));
    };
    // 114, 18 and 114, 21 are refusals, after which the letter stays; 21 carries a reason, and an
    // unknown one such as 9 gives no notice. 114, 20 and 114, 17 confirm a return and a deletion,
    // and the letter goes.
    const struct {
        bool deletes;
        PacketWriter answer;
        std::string notice;
        bool stays;
    } rows[] = {{true, {114, 18}, "post 13", true},    {false, flag(21, 1), "post 15", true},
                {false, flag(21, 2), "post 18", true}, {false, flag(21, 9), "", true},
                {false, {114, 20}, "", false},         {true, {114, 17}, "", false}};
    for (const auto& [deletes, answer, notice, stays] : rows) {
        // The list is told anew for each row, because a confirmed row has removed letter 0.
        Lists();
        post.Choose(0);
        deletes ? post.DeleteChosen() : post.ReturnChosen();
        EXPECT_THAT(game.server.Heard(), ElementsAre(flag(deletes ? 16 : 19, 1)));
        game.server.Says(answer);
        EXPECT_EQ(game.TakeNotice(), notice);
        EXPECT_EQ(post.letter(0).empty(), !stays);
        // The request has been answered already, so this confirmation belongs to nothing and
        // mustn't delete a further letter.
        game.server.Says({114, 17}); // an answer without a request
        EXPECT_FALSE(post.letter(19).empty());
    }
}

TEST_F(PostBoxTest, LateAnswersAreAboutTheirOwnLetters) {
    const auto opens = [this](std::uint32_t sword, std::uint64_t gold) {
        game.server.Says(PacketWriter{114, 4}.u64(0).u64(gold));
        game.server.Says(PacketWriter{114, 22}
                             .u8(sword)
                             .u32(20001)
                             .u32(sword)
                             .u8(2)
                             .u16(1)
                             .u32(1)
                             .text("Sword", 25)
                             .u8(4));
    };
    Lists();
    post.Choose(0);
    post.DeleteChosen();
    // After this time a second request is possible although the first is unanswered.
    game.Pass(3500);
    post.Choose(19);
    post.DeleteChosen();
    // The confirmation belongs to the older request: letter 0 goes, although letter 19 is the one
    // chosen now. The refusal that follows is then about letter 19.
    game.server.Says({114, 17});
    EXPECT_TRUE(post.letter(0).empty());
    EXPECT_FALSE(post.letter(19).empty());
    game.server.Says({114, 18});

    Lists();
    post.Read(0);
    game.Pass(3500);
    post.Read(19);
    game.server.Heard();
    // This answers the request for the first letter. Its content is thrown away, and the request
    // for letter 20 goes out after it.
    opens(1, 88);
    EXPECT_EQ(Mode(), Mail::List) << "the player has chosen another letter";
    game.Frame(300);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{114, 4}.u8(20)));
    // The second round repeats the whole answer. Gold and things are set anew and not added up, so
    // there are still 5 coins and one sword.
    for (int answer = 0; answer < 2; ++answer) {
        opens(2, 5);
        EXPECT_EQ(Mode(), Mail::Reading);
        EXPECT_EQ(post.content().gold, 5);
        EXPECT_EQ(In(Letter), 1) << "the first letter's sword isn't among the things";
    }
    game.server.Says({114, 9}); // once more, for gold that was taken out of another letter
    EXPECT_EQ(post.content().gold, 5);
}

TEST_F(PostBoxTest, AParcelTakesWhatMayBeSent) {
    const struct {
        int type, amount;
        std::uint8_t flags;
        int goes;
        std::string notice;
    } rows[] = {{4, 1, 8, 1, ""}, {4, 1, 7, 0, "post 2"}, {14, 30, 8, 30, ""}, {14, 130, 8, 100, ""}};
    // Flags of 7 forbid sending and give text 2, while 8 allows it. A parcel takes at most 100 of
    // a stack, so of 130 the other 30 stay in the bag. Closing the form returns what was in it.
    for (const auto& [type, amount, flags, goes, notice] : rows) {
        items.Clear();
        Show(Mail::Writing);
        Has(0, static_cast<std::uint32_t>(type), 5, amount, flags);
        PutIn(0);
        EXPECT_EQ(In(post.parcel.place()), goes);
        EXPECT_EQ(In(Inventory), amount - goes);
        EXPECT_EQ(game.TakeNotice(), notice);
        Show(0);
        EXPECT_EQ(In(post.parcel.place()), 0);
        EXPECT_EQ(In(Inventory), amount) << "it comes back";
    }
    Show(Mail::Writing); // the stack of 130 is still there
    // The first 60 fit; of the second just 40 do, which makes 100 and leaves 30.
    for (int times = 0; times < 2; ++times) PutIn(0, 60);
    EXPECT_EQ(In(post.parcel.place()), 100);
    EXPECT_EQ(In(Inventory), 30);
}

TEST_F(PostBoxTest, TheServerHearsAllOfIt) {
    Show(Mail::Writing);
    // The missing title is reported and nothing is sent, which the count of three packets below
    // confirms.
    post.parcel.Send({"Mei", "", "text"});
    EXPECT_EQ(game.TakeNotice(), "post 1");
    Has(0, 14, 5, 30);
    Has(1, 4, 6);
    PutIn(0);
    PutIn(1);
    // 81 characters make two pieces: the first packet is 11 bytes and 80 characters long, 91 in
    // all. The second bears the number 2 at byte 10, as pieces are counted from 1, and the last
    // character at byte 11.
    post.parcel.Send({"Mei", "Hello", std::string(80, 'a') + "b", 500});
    const auto sent = game.server.Heard();
    ASSERT_EQ(sent.size(), 3);
    EXPECT_EQ(sent[0].packet().size(), 91);
    EXPECT_EQ(sent[1].packet()[10], std::byte{2});
    EXPECT_EQ(sent[1].packet()[11], std::byte{'b'});
    PacketWriter parcel{114, 11};
    parcel.name("Mei").chars("Hello", 24);
    // The five ids come first and the five amounts after them, with zeros for empty places: item 5
    // thirty times and item 6 once.
    for (const unsigned value : {5, 6, 0, 0, 0, 30, 1, 0, 0, 0}) parcel.u32(value);
    EXPECT_EQ(sent[2], parcel.u64(500));
}

// Whatever goes wrong, no item is lost or duplicated.
TEST_F(PostBoxTest, ItemsStayWithTheHeroUntilTheServerHasThem) {
    // Returns a step to be run later, inside the loop. The packet is captured by copy, since the
    // argument is gone by then.
    const auto says = [this](const PacketWriter& packet) {
        return [this, packet] { game.server.Says(packet); };
    };
    const auto press = [this](Key key) {
        return [this, key] { game.screen.Read(), game.screen.Press(key); };
    };
    const auto close = [this] { Show(0); };
    const auto wait = [this] { game.Frame(11'000); };
    const auto examined = says({114, 12}), fails = says(PacketWriter{114, 13}.u8(2)), sent = says({114, 14});
    // The hero starts with 2 + 1 = 3 things, and a row ends with all or none of them. Closing the
    // form before the server asks, or while its question is open, refuses the parcel. Once the
    // player has agreed, closing can't call it back: success still takes the things and failure
    // keeps them. A wait of eleven seconds gives the things back, yet a success that comes even
    // later takes them after all.
    const struct {
        const char* name;
        std::vector<std::function<void()>> steps;
        std::vector<PacketWriter> answers;
        int left; // how many the hero still has
        int mode;
    } rows[] = {
        {"sent", {examined, press(Key::Enter), sent}, {agrees}, 0, 0},
        {"too dear", {examined, press(Key::Escape)}, {refuses}, 3, Mail::Writing},
        {"refused", {fails}, {}, 3, Mail::Writing},
        {"refused at last", {examined, press(Key::Enter), fails}, {agrees}, 3, Mail::Writing},
        {"closed at once", {close, examined}, {refuses}, 3, 0},
        {"closed when asked", {examined, close}, {refuses}, 3, 0},
        {"closed too late", {examined, press(Key::Enter), close, sent}, {agrees}, 0, 0},
        {"closed, and refused", {examined, press(Key::Enter), close, fails}, {agrees}, 3, 0},
        {"no answer", {examined, press(Key::Enter), wait}, {agrees}, 3, Mail::Writing},
        {"a very late answer", {examined, press(Key::Enter), close, wait, sent}, {agrees}, 0, 0},
        {"another request",
         {examined, [this] { game.invitations.cancel_pending_requests(); }},
         {refuses},
         3,
         Mail::Writing},
    };
    for (const auto& [name, steps, answers, left, mode] : rows) {
        SCOPED_TRACE(name);
        items.Clear();
        Has(0, 14, 5, 2);
        Has(1, 4, 6);
        Show(Mail::Writing);
        PutIn(0);
        PutIn(1);
        Sends();
        for (const auto& step : steps) step();
        EXPECT_EQ(game.server.Heard(), answers);
        // Bag and form are added up, as it depends on the row where the things are at this point.
        // After closing, the bag alone must hold them.
        EXPECT_EQ(In(Inventory) + In(post.parcel.place()), left);
        EXPECT_EQ(Mode(), mode);
        EXPECT_FALSE(game.ui.windows.IsShown(WindowId::MailFrontWin));
        Show(0);
        EXPECT_EQ(In(Inventory), left);
    }
}

TEST_F(PostBoxTest, ALateAnswerDoesntTakeTheThingsOfTheNextLetter) {
    Has(0, 4, 6);
    Has(1, 4, 8);
    Show(Mail::Writing);
    PutIn(0);
    Sends();
    Asked();
    game.screen.Answer(WindowId::MailFrontWin, true);
    // The wait for the answer is given up here, and the first thing returns to the bag when the
    // form is closed.
    game.Frame(11'000);
    Show(0);
    Show(Mail::Writing);
    PutIn(1);
    post.parcel.Send({"Li", "Hello", "text"});
    game.server.Says({114, 14});
    // The confirmation belongs to the first letter: its receiver is named and thing 6 goes, while
    // thing 8 stays although it lies in the form of the letter now under way.
    EXPECT_EQ(game.TakeNotice(), "gone to Mei");
    EXPECT_FALSE(items.find_item_by_id(6));
    EXPECT_TRUE(items.find_item_by_id(8));
}

TEST_F(PostBoxTest, ALateAnswerTakesOnlyWhatWasSentOfAStack) {
    Has(0, 14, 5, 5);
    Show(Mail::Writing);
    PutIn(0, 2);
    Sends();
    Asked();
    game.screen.Answer(WindowId::MailFrontWin, true);
    game.Frame(11'000);
    Show(0);
    // The two that were sent have joined the stack again, so the late answer can't take the whole
    // item: 5 - 2 = 3.
    ASSERT_EQ(In(Inventory), 5);
    game.server.Says({114, 14});
    EXPECT_EQ(In(Inventory), 3);
}

TEST_F(PostBoxTest, ALetterThatIsSentAgainIsAskedAboutOnce) {
    Show(Mail::Writing);
    Sends();
    game.Frame(11'000);
    Sends();
    // The server asks once for each of the two sendings. They are the same letter to the player,
    // so he answers once and one agreement goes out.
    for (int answer = 0; answer < 2; ++answer) Asked();
    game.screen.Answer(WindowId::MailFrontWin, true);
    EXPECT_THAT(game.server.Heard(), ElementsAre(agrees));
}

TEST_F(PostBoxTest, ASignTellsOfNewLetters) {
    MainBar bar{game.tools};
    // The windows are created here because the bar was made after SetUp had already started the
    // game.
    game.ui.windows.CreateWindows();
    game.ui.windows.ShowWindow(1, WindowId::WellPaper);
    // Reads a square of 10 by 10 pixels where the sign is drawn; comparing the pixels shows
    // whether something covers it.
    const auto sign = [this] {
        constexpr Point middle{200, 546};
        constexpr std::size_t width = 10;
        game.Render();
        std::vector<std::uint32_t> pixels;
        for (int y = 0; y < 10; ++y) {
            const auto row = game.screen.picture.row<std::uint32_t>(middle.y + y).subspan(middle.x, width);
            pixels.insert(pixels.end(), row.begin(), row.end());
        }
        return pixels;
    };
    const auto without = sign();
    game.server.Says({114, 15});
    const auto shown = sign();
    EXPECT_NE(shown, without);
    // Six lines bring the chat down to its last line. If it were drawn over the sign, the pixels
    // would differ.
    for (int line = 0; line < 6; ++line) game.chat.Hear(Channel::Near, {7, "Li", "MMM"});
    EXPECT_EQ(sign(), shown) << "the chat's last line lies below it";
    EXPECT_EQ(Mode(), 0);
    Lists();
    // Nothing is compared here; each mode of the window just has to be drawn without failing.
    for (const int mode : {Mail::List, Mail::Reading, Mail::Writing}) {
        Show(mode);
        game.Render();
    }
}

} // namespace
