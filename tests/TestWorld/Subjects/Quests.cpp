// People with quests: the guide and the old master, who help new players, a storyteller, a clerk with
// questions, and an official. Also the heroes' journals.

#include "Graphic/Jpeg.h"
#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Subject.h"

using namespace std::chrono_literals;

namespace {

// A page of a story. The numbers are those of pictures.
struct TalePage {
    // The views point into string literals. Tell converts and sends them before it returns, so a
    // tale may be a temporary, but text put together at run time must live until then.
    std::string_view speaker;
    int portrait = 0; // 0: the hero
    int scene = 0, figure = 0;
    std::vector<std::string_view> lines = {};
};
using Tale = std::vector<TalePage>;
constexpr int Elder = 12, Guard = 14, Monk = 17, Lady = 43, Nobody = 99;

// The person to whom the player is listening, and what follows the answer.
struct Listening {
    // Empty when nobody waits for an answer. The handler of 85, 4 takes the function out before it
    // calls it, so each one runs once at most, and a new conversation replaces one that was never
    // answered.
    std::function<void(int answer, const std::string& word)> then;
};

// Sends the whole conversation at once: for each page a head (112) and its lines (111), then the
// answer offered (114) and the end (113). Whatever should happen after the answer goes into then,
// because the call returns before the player has read anything.
void Tell(Player& player, const Tale& tale, int answer = 0,
          std::function<void(int, const std::string&)> then = {}) {
    enum { GoesOn, Ends, EndsInTheMiddle };
    for (const auto& [speaker, portrait, scene, figure, lines] : tale) {
        player.Send(PacketWriter{85, 112}.u16(scene).u16(portrait).u16(figure).text(FromUtf8(speaker), 40));
        // The last line is found by its address and not by its text, so the text may occur twice
        // on a page. This needs the loop to run over references. Three lines are sent with 0, 0
        // and 1, a single line with 2.
        for (const auto& line : lines)
            player.Send(PacketWriter{85, 111}
                            .u16(&line != &lines.back() ? GoesOn
                                 : lines.size() == 1    ? EndsInTheMiddle
                                                        : Ends)
                            .text(FromUtf8(line), 68));
    }
    if (answer != 0) player.Send(PacketWriter{85, 114}.u16(answer));
    // 1 when nothing follows, 0 when an answer is awaited. It must be sent before then is moved
    // away below.
    player.Send(PacketWriter{85, 113}.u8(!then));
    // Also clears the old function when then is empty, so a late answer to an earlier conversation
    // does nothing.
    player.character->Its<Listening>().then = std::move(then);
}

// The typed word comes back through the same request as a chosen answer, as the text behind the
// number. It therefore takes the one place in Listening too.
void AskForWord(Player& player, int question, std::string_view prompt,
                std::function<void(int, const std::string&)> then) {
    player.Send(PacketWriter{85, 115}.u16(0).u16(question).text(FromUtf8(prompt), 120));
    player.character->Its<Listening>().then = std::move(then);
}

// A hero's progress in the tutorial. Heroes who start in the village don't need it.
struct Apprenticeship {
    // The steps from SeekMaster, 1, to Over, 5, must follow one another without a gap, since
    // AskMaster moves on by adding 1. Experienced is above Over and Unknown below SeekMaster, so a
    // plain comparison sorts both correctly.
    enum { Unknown = -1, SeekMaster = 1, GetStrong, GetToLevel11, Listen, Over, Experienced = 999 };
    int step = Experienced;
    bool wantsArrow = false; // over the head of whoever helps the hero next
};
// Quests gives these numbers to the two people, and PointAt recognises them by the same numbers.
constexpr int Guide = 1, OldMaster = 1986;

// Runs when the player meets a being, and for all beings in sight when the step or the wish for
// arrows changes.
void PointAt(Game& game, Player& player, const Being& being) {
    enum { Appears, Vanishes = 2 };
    constexpr int arrow = 6;
    const auto& [step, wantsArrow] = player.character->Its<Apprenticeship>();
    // Without the wish, who is 0 and fits neither helper, so nothing is sent.
    const int who = wantsArrow ? InhabitantOf(game, being) : 0;
    if (who != Guide && who != OldMaster) return;
    // The guide helps below step 2 and the old master below step 5. At step 1 both have an arrow;
    // at step 2 the guide loses his. For an experienced hero, 999, both vanish.
    const bool helps = step < (who == Guide ? Apprenticeship::GetStrong : Apprenticeship::Over);
    player.Send(PacketWriter{85, 116}.u32(being.RecordId()).u16(arrow).u16(helps ? Appears : Vanishes));
}

void PointAtHelpers(Game& game, Player& player) {
    for (const Being* being : player.sees) PointAt(game, player, *being);
}

// The step is stored first because PointAtHelpers reads it. The client gets it under the number
// 1300, and under that number it also reports its own progress to Serve.
void Lead(Game& game, Player& player, int step) {
    player.character->Its<Apprenticeship>().step = step;
    player.Send(PacketWriter{85, 20}.u32(1300).u32(step));
    PointAtHelpers(game, player);
}

void MeetGuide(Game& game, Player& player) {
    Tell(player,
         {{"引路人", Guard, 1, 0, {"你终于醒了。昨夜的雷雨真大！", "是我在河边发现了你。"}},
          {"", 0, 0, 0, {"这是什么地方？"}},
          {"引路人",
           Guard,
           2,
           0,
           {"这里是青溪村的南郊。", "去村南的广场找老师傅吧，", "他会教你怎么在江湖上走。"}}},
         1, [&game, &player](int, const std::string&) {
             Tell(player, {{"引路人", Guard, 2, 0, {"再单击我一次，我就送你去。", "路上先看看小地图！"}}});
             // Only a hero who hasn't begun yet is moved on. Listening to the guide again later
             // must not set the tutorial back to its first step.
             if (player.character->Its<Apprenticeship>().step == Apprenticeship::Unknown)
                 Lead(game, player, Apprenticeship::SeekMaster);
         });
}

void GoToVillage(Game& game, Player& player) {
    player.Send({85, 122});
    Bring(game, *player.character, {0, Corner::Quests.cell + Point{1, -2}}); // beside the old master
}

void AskMaster(Game& game, Player& player) {
    // Kept as it was when the conversation began; the answer adds 1 to this value. A hero who asks
    // at GetStrong, 2, is led to 3 after answering, even if the client has reported another step
    // in between.
    const int step = player.character->Its<Apprenticeship>().step;
    const auto next = [&game, &player, step](int, const std::string&) {
        Tell(player, {{"老师傅", Elder, 3, 0, {"去吧，年轻人。"}}});
        if (step < Apprenticeship::Over) Lead(game, player, step + 1);
    };
    switch (step) {
    case Apprenticeship::SeekMaster:
        return Tell(player, {{"老师傅", Elder, 3, 0, {"你太瘦弱了。先练练力气，", "不懂的就按 F1。"}}}, 1,
                    next);
    case Apprenticeship::GetStrong:
        return Tell(player, {{"老师傅", Elder, 3, 0, {"不错，有力气了！", "再练到十一级给我看看。"}}}, 1,
                    next);
    case Apprenticeship::GetToLevel11:
        return Tell(player, {{"老师傅", Elder, 3, 0, {"好！只剩最后一课了。"}}}, 1, next);
    case Apprenticeship::Listen:
        return Tell(player,
                    {{"老师傅",
                      Elder,
                      3,
                      0,
                      {"江湖路远，多交朋友。", "北边发光的门通向百草谷，", "去采一株草药吧！"}}},
                    1, next);
    // Reached by Unknown, Over, Experienced and any other number that the client has reported. No
    // answer is offered, so the step stays as it is.
    default:
        return Tell(player, {{"老师傅", Elder, 3, 0, {"你已经不需要我了。"}}});
    }
}

void Practise(Game& game, Player& player) {
    Train(game, player, 4);
    player.Send({85, 122});
}

// A story with pictures, a figure, portraits, and a page with a single line.
void TellLegend(Game&, Player& player) {
    // No function follows, so the story ends with 113 and a 1. Empty lines within a page are sent
    // like the others and make a gap.
    Tell(player,
         {{"说书人",
           Monk,
           4,
           0,
           {"话说三百年前，青溪还只是一条小溪。", "溪边住着一位剑客。", "$5谁也不知道他的名字。"}},
          {"无名剑客", Nobody, 5, 2, {"我的剑，只为不平而出。"}},
          {"说书人", Monk, 5, 0, {"那一夜，赤焰巨猿从黑风林里走了出来……"}},
          {"村里最有名望也最爱唠叨的老人家", Elder, 0, 0, {"后来呢？后来呢？"}},
          {"说书人", Monk, 0, 0, {"欲知后事如何，且听下回分解！", "", "$6（说书人把碗伸到了你面前）"}}});
}

// First the player chooses an answer, and then has to type one.
void AskRiddle(Game&, Player& player) {
    // The first is the answer that the player can choose, the second the number of the question.
    // Both come back as the answer in the reply, so the first function has to compare it.
    constexpr int river = 7, name = 12;
    Tell(player, {{"文书", Lady, 0, 0, {"村里的人口册要重写了。", "请把你的话说清楚。"}}}, river,
         [&player](int answer, const std::string&) {
             // Any other answer ends the conversation without a word. The function was already
             // taken out of Listening, so a second try has no effect either.
             if (answer != river) return;
             // Puts the next function into Listening while this one is still running. That works
             // only because the handler has moved this one out first.
             AskForWord(player, name, "你从哪里来？\\n我来自_", [&player](int, const std::string& word) {
                 const std::string said = word.empty() ? FromUtf8("不想说") : word;
                 // Sent by hand and not with Tell, which would convert its lines from UTF-8. The
                 // typed word comes straight from the packet and must be joined to the converted
                 // text unchanged.
                 player.Send(PacketWriter{85, 112}.u16(0).u16(Lady).u16(0).text(FromUtf8("文书"), 40));
                 player.Send(PacketWriter{85, 111}.u16(1).text(FromUtf8("我记下了：") + said, 68));
                 player.Send(PacketWriter{85, 113}.u8(1));
             });
         });
}

// The server starts this conversation itself, and names the quest.
void CallByWind(Game& game, Player& player) {
    // Remembers the character and not the player, who may have left within the two seconds. The
    // search finds whoever plays this character by then, and if nobody does, nothing is sent.
    game.loop.After(2s, [&game, hero = player.character] {
        for (Player* there : game.players())
            if (there->character == hero) {
                // The number of the quest goes ahead of the conversation.
                there->Send(PacketWriter{85, 103}.u32(2110));
                Tell(*there, {{"风", Nobody, 2, 0, {"（风里好像有人在叫你的名字……）"}}});
            }
    });
}

void BeginByItself(Game& game, Player& player) {
    player.Send({85, 122});
    CallByWind(game, player);
}

void WantItems(Game&, Player& player) {
    player.Send(PacketWriter{85, 162}.u16(0).u16(3).text(FromUtf8("请把三颗丹药\\n放进九宫格里。"), 100));
}

void ReadOut(Game&, Player& player) {
    player.Send(PacketWriter{85, 112}.u16(0).u16(Guard).u16(0).text(FromUtf8("营官：今日的名册"), 40));
    // A page with a single line that ends with 1, where Tell would send 2.
    player.Send(PacketWriter{85, 111}.u16(1).text("#12 34 56 78 90 12 34 56", 68));
    player.Send(PacketWriter{85, 114}.u16(5));
    player.Send(PacketWriter{85, 113}.u8(0));
}

void ShowCamp(Game&, Player& player) {
    constexpr int window = 49, numbers = 2;
    OpenWindow(player, window, numbers);
    PacketWriter camp{229, 1};
    camp.u8(3).u8(0);
    // The twelve bytes all come before the twelve numbers and not in pairs. The largest are 12 * 7
    // = 84, which fits a byte, and 1,481,472.
    for (int i = 1; i <= 12; ++i) camp.u8(i * 7);
    for (int i = 1; i <= 12; ++i) camp.u32(i * 123'456);
    player.Send(camp);
}

void ShowHunt(Game& game, Player& player) {
    const auto show = [](Player& to, int points) {
        to.Send(PacketWriter{85, 165}.u8(points > 0).u8(points).u16(points * 100));
    };
    player.Send({85, 122});
    // Sets eleven timers at once, one for each second. The third sends 1, 3 and 300; the eleventh
    // sends three zeros, which ends the count. Each looks for the character again, as the player
    // may leave meanwhile.
    for (int points = 1; points <= 11; ++points)
        game.loop.After(std::chrono::seconds{points}, [&game, show, points, hero = player.character] {
            for (Player* there : game.players())
                if (there->character == hero) show(*there, points > 10 ? 0 : points);
        });
}

void ShowOldList(Game&, Player& player) {
    constexpr int window = 241;
    player.Send({85, 122});
    player.Send({85, 11});
    // The eight entries, each a title (12) with its text (13), stand between the packets 11 and
    // 14. The window opens only after the list is complete.
    for (int quest = 1; quest <= 8; ++quest) {
        player.Send(PacketWriter{85, 12}.text(FromUtf8(Sprintf("第%d件差事", quest)), 40));
        player.Send(PacketWriter{85, 13}.text(
            FromUtf8("村长说过的话很长很长，一行是写不下的，所以要分成几行来写，才能让人看得清楚。"), 100));
    }
    player.Send({85, 14});
    OpenWindow(player, window, 1);
}

void ShowOfficial(Game&, Player& player) {
    player.Send({85, 122});
    OpenWindow(player, 133, 1);
}

// The journal. Some journeys are expensive, and they are forbidden in the forest.
struct Errands {
    std::uint32_t type, quest, stage;
};
// Rows of type, quest and stage. Quests 15 to 20 also stand in #quest_ui_info below, so both
// tables have to change together.
constexpr Errands Open[] = {{1, 1, 2},  {1, 15, 1}, {1, 16, 1}, {1, 17, 1}, {1, 18, 1},
                            {1, 19, 1}, {1, 20, 1}, {2, 2, 1},  {3, 3, 1},  {4, 4, 1}};

void ListQuests(Player& player, std::uint32_t type) {
    PacketWriter list{85, 31};
    // Counted beforehand because the number stands in front of the entries. Type 1 gives 7; a type
    // without errands gives 0 and an empty list.
    const auto count = std::ranges::count(Open, type, &Errands::type);
    list.u8(type).u8(1).u8(static_cast<std::uint64_t>(count)).u8(0);
    for (const auto& errand : Open)
        if (errand.type == type) list.u32(errand.quest).u32(errand.stage);
    player.Send(list);
}

void TravelToQuest(Game& game, Player& player, std::uint32_t destination) {
    // Destination 1 costs 500 and every other one 9,999,999, but all of them lead to the same
    // cell.
    const std::uint64_t price = destination == 1 ? 500 : 9'999'999;
    auto& wallet = player.character->Its<Wallet>();
    // Someone with too little gold gets no answer. Testing before the subtraction keeps the gold
    // from falling below zero.
    if (wallet.gold < price) return;
    wallet.gold -= price;
    TellWallet(player);
    Bring(game, *player.character, {0, {15, 34}});
}

void TellHistory(Player& player) {
    const struct {
        int kind, value;
        std::uint32_t number;
        std::string_view text;
    } events[] = {{1, 1, 0, ""},
                  {2, 2, 0, "灰狼"},
                  {4, 3, 0, "赤焰巨猿"},
                  {7, 1, 2, ""},
                  {12, 11, 0, ""},
                  {14, 0, 0, "在青溪村的集市上，遇到了一位不愿意说出自己姓名的老人，他送了一本旧书。"}};
    // Six events in each of three years make eighteen packets, and 104 closes the list. The day is
    // 10 plus the kind, from 11 to 24, so it always has the two digits that the field holds. The
    // kind also lines up with the place of a sentence in text 287, counted from 1: kind 2 fits the
    // second one.
    for (int year = 24; year <= 26; ++year)
        for (const auto& [kind, value, number, text] : events)
            player.Send(PacketWriter{83, 102}
                            .u8(kind)
                            .chars(std::to_string(year), 2)
                            .chars("03", 2)
                            .chars(std::to_string(10 + kind), 2)
                            .u16(value)
                            .u32(number)
                            .text(FromUtf8(text), 100));
    player.Send({83, 104});
}

// Connects the packets with the functions above. The conversations themselves start from the
// errands listed in Quests; what arrives here are the answers to them, the progress reported by
// the client, and the requests of the journal. The arrows hang on two events: meeting a being, and
// the wish typed by the player.
void Serve(Game& game) {
    game.met.push_back([&game](Player& player, const Being& being) { PointAt(game, player, being); });
    // Some servers begin a story while the newcomer still watches the first one.
    game.entered.push_back([&game](Player& player) {
        const bool isNew = player.character->Its<Apprenticeship>().step == Apprenticeship::Unknown;
        if (isNew && !game.loop.habits.usual()) CallByWind(game, player);
    });
    LocalsOf(game).OnWish("/charmark on", [&game](Local&, Player& player) {
        // Set before the helpers are looked up, because PointAt reads it. Helpers already in sight
        // get their arrows now, others when the player meets them.
        player.character->Its<Apprenticeship>().wantsArrow = true;
        PointAtHelpers(game, player);
    });
    game.InWorld(85, 4, [](Player& player, PacketReader in) {
        in.skip(4);
        const int answer = in.u16();
        // Takes the function out before the call. It may start a new conversation, which stores
        // its own function in the same place; without the exchange that would destroy the one
        // still running.
        const auto then = std::exchange(player.character->Its<Listening>().then, {});
        // The text is read only if somebody waits for it. An answer that nobody asked for is
        // dropped.
        if (then) then(answer, in.text(64));
    });
    game.InWorld(85, 6, [](Player& player, PacketReader) { player.Send({85, 122}); });
    game.InWorld(85, 21, [](Player& player, PacketReader in) {
        // The first number must be 1300, the second is the new step. It is only stored and not
        // sent back, and the arrows don't change until PointAt runs the next time.
        if (in.u32() == 1300) player.character->Its<Apprenticeship>().step = static_cast<int>(in.u32());
    });
    game.InWorld(85, 30, [](Player& player, PacketReader in) { ListQuests(player, in.u8()); });
    game.InWorld(85, 33, [&game](Player& player, PacketReader in) { TravelToQuest(game, player, in.u32()); });
    game.InWorld(83, 2, [](Player& player, PacketReader) { TellHistory(player); });
    game.InWorld(75, 182, [](Player& player, PacketReader) {
        Tell(player, {{"官差", Guard, 0, 0, {"你的请求已经记下了。"}}});
    });
}

// A picture for a story: a background with people and, in the prologue, a line that tells what happens.
ByteWriter Photograph(Art::Backdrop place, Size size, const std::vector<std::pair<int, Point>>& people,
                      std::u32string_view line = {}) {
    // Everything is painted at this size, and the places of people and text refer to it. Only the
    // finished picture is reduced to size, so a scene can be used for both formats.
    constexpr Size whole{800, 600};
    Art::Canvas canvas{whole};
    canvas.draw(Art::DrawBackdrop(place), {});
    // Numbers from 4 on are the same four portraits in their other form: 4 is portrait 0 with the
    // second argument true.
    for (const auto& [who, at] : people) canvas.draw(Art::DrawPortrait(who % 4, who >= 4), at);
    if (!line.empty()) {
        constexpr float top = 500, solid = 540;
        // The ground darkens between 500 and 540, so the line at 544 stands on its darkest part.
        canvas.fill(Art::Everywhere(), [=](float, float y) {
            return Art::Ink{Art::DarkWood * 0.5f, 0.82f * Art::Smooth(top, solid, y)};
        });
        const Art::Picture words = Art::Lettering{}.draw(line, 34);
        canvas.draw(words, {(whole.width - words.size.width) / 2, 544});
    }
    const Art::Picture large = canvas.picture();

    // The reduction multiplies before it divides, since 800 / 512 would be just 1 in whole
    // numbers. Column 100 of 512 starts at 100 * 800 / 512 = 156 and takes in 157 as well.
    PixelBuffer picture{size, PixelDepth::Rgb888};
    for (int y = 0; y < size.height; ++y)
        for (int x = 0; x < size.width; ++x) {
            // The average of the four nearest pixels.
            const int left = x * whole.width / size.width, top = y * whole.height / size.height;
            std::uint32_t sum[3]{};
            for (const Point by : {Point{0, 0}, {1, 0}, {0, 1}, {1, 1}}) {
                // The limit keeps the neighbours inside the picture. At a width of 512 the last
                // column reads 798 and 799 and doesn't need it; at the full 800 it would otherwise
                // read column 800.
                const std::uint32_t pixel =
                    large.at(std::min(left + by.x, whole.width - 1), std::min(top + by.y, whole.height - 1));
                // The channels are added up separately, because four times 255 is 1020 and would
                // run over into the next channel of a packed pixel. The shift comes before the
                // mask.
                for (int i = 0; i < 3; ++i) sum[i] += pixel >> 8 * i & 0xFF;
            }
            // Each sum is divided before it is shifted back to its place, which leaves at most 255
            // for each channel.
            picture.row<std::uint32_t>(y)[static_cast<std::size_t>(x)] =
                sum[0] / 4 | sum[1] / 4 << 8 | sum[2] / 4 << 16;
        }
    return ByteWriter{}.bytes(WriteJpeg(picture).value());
}

// The help screen with its explanations, and the help book's background and buttons.
ByteWriter HelpPictures() {
    using Art::Sign;
    const struct {
        std::u32string_view text;
        Point at;
    } notes[] = {{U"小地图：看看大家在哪里", {300, 400}},
                 {U"气血", {140, 440}},
                 {U"内力", {628, 440}},
                 {U"在这里说话", {330, 540}},
                 {U"人物　物品　武功　系统", {590, 400}},
                 {U"单击地面，走过去", {300, 200}},
                 {U"单击别人，和他说话", {300, 230}},
                 {U"更多的话，写在手册里", {560, 40}}};
    Art::Canvas screen{{800, 600}};
    Art::Lettering letters;
    for (const auto& [text, at] : notes) {
        const Art::Picture words = letters.draw(text, 14);
        // The panel is 16 wider and 12 higher than the words and starts 8 and 6 before them, which
        // centres it behind them.
        screen.draw(Art::DrawPanel({words.size.width + 16, words.size.height + 12}), at - Point{8, 6});
        screen.draw(words, at);
    }

    const auto next = DrawButton({16, 16}, Sign::Right), back = DrawButton({16, 16}, Sign::Left);
    const auto book = DrawButton({90, 22}, letters.draw(U"帮助手册", 13));
    const Image board = Board({285, 460}, {{12, 66, 250, 382}}, {{U"帮助手册", {105, 14}, 18}});
    Art::Canvas page{{285, 460}};
    page.draw(board.picture, {});
    // The buttons' first faces are painted into the page itself. Only the remaining ones are added
    // as separate pictures below.
    page.draw(next[0], {237, 390});
    page.draw(back[0], {118, 390});
    page.draw(DrawButton({46, 35}, letters.draw(U"是", 14))[0], {204, 413});
    ImageGroup images{{page.picture(), Stored::Packed}};
    const auto add = [&images](const Art::ButtonFaces& faces, std::size_t first) {
        for (std::size_t i = first; i < faces.size(); ++i) images.push_back({faces[i], Stored::Packed});
    };
    // next and back start at 1 because their face 0 is already on the page. The book's button
    // isn't on it, so all its faces are added, and twice. This order sets the numbers of the
    // pictures.
    add(next, 1), add(back, 1), add(book, 0), add(book, 0);
    return GroupedImages(std::array{ImageGroup{{screen.picture(), Stored::Packed}}, images});
}

// The first page carries a list between //st and //ed: the number of pages, 4, and then their
// paths. A new page needs an entry here, its path in that list and a higher count. A link is the
// text between $Y and $y, with the path of its page after $L.
constexpr std::pair<std::string_view, std::string_view> HelpTexts[] = {
    {"data\\ext\\hlp\\hlp01.dat", "//st\r\n4\r\ndata\\ext\\hlp\\hlp01.dat\r\ndata\\ext\\hlp\\hlp02.dat\r\n"
                                  "data\\ext\\hlp\\hlp03.dat\r\ndata\\ext\\hlp\\hlp04.dat\r\n//ed\r\n"
                                  "$6欢迎来到青溪！$0\r\n\r\n想知道什么？\r\n\r\n"
                                  "$Y$8怎样走路$y$Ldata\\ext\\hlp\\hlp02.dat$0\r\n"
                                  "$Y$8怎样和人说话$y$Ldata\\ext\\hlp\\hlp03.dat$0\r\n"
                                  "$Y$8所有的按键$y$Ldata\\ext\\hlp\\hlp04.dat$0\r\n"
                                  "$Y$8没有写完的一页$y$Ldata\\ext\\hlp\\hlp99.dat$0\r\n"},
    {"data\\ext\\hlp\\hlp02.dat",
     "$6怎样走路$0\n\n单击地面，英雄就会走过去。\n按住左键，他会一直跟着。\n\n"
     "走到发光的门里，就到了别处。\n\n$Y$8回到目录$y$Ldata\\ext\\hlp\\hlp01.dat$0\n"},
    {"data\\ext\\hlp\\hlp03.dat",
     "$6怎样和人说话$0\n\n单击他。有的人会给你看他的菜单。\n$5红色$0的第一行是他最拿手的事。\n\n"
     "别的玩家也听得见你：\n在下面的横条里打字，再按回车。\n\n"
     "$Y$8所有的按键$y$Ldata\\ext\\hlp\\hlp04.dat$0\n"},
    {"data\\ext\\hlp\\hlp04.dat",
     "$6所有的按键$0\n\nF1　帮助\nF2 到 F4　武功\nF5　吃药\nF6　喝茶\nF7　用东西\n"
     "F9　人物\nF10　物品\nF11　武功\nF12　系统\n"
     "Tab　小地图\nEsc　关上窗口\nCtrl+1　第一个快捷栏\nCtrl+2　第二个快捷栏\nCtrl+3　第三个快捷栏\n"
     "Ctrl+4　第四个快捷栏\nCtrl+5　第五个快捷栏\nAlt+1　第一套武功\nAlt+2　第二套武功\nAlt+3　第三套武功\n"
     "PrtSc　截图\nAlt+F4　离开\n\n就这么多了。\n\n$Y$8回到目录$y$Ldata\\ext\\hlp\\hlp01.dat$0\n"}};

// Gives names with functions, so nothing is painted until a function is called.
std::vector<PictureFile> Pictures() {
    using enum Art::Backdrop;
    const struct {
        Art::Backdrop place;
        std::vector<std::pair<int, Point>> people;
        std::u32string_view line;
    } scenes[] = {{Night, {{1, {300, 190}}}, U"雨停了，守夜人听见河上有人呼救。"},
                  {Morning, {{1, {140, 190}}, {0, {460, 190}}}, U"天亮的时候，他在岸边找到了你。"},
                  {Hall, {{3, {300, 190}}}, U"你忘了自己是谁，只记得想学武功。"},
                  {Silk, {{0, {120, 190}}, {2, {480, 190}}}, U"江湖上，正派和侠派争了三百年。"},
                  {Gate, {{2, {120, 190}}, {4, {480, 190}}}, U"青溪村的门开着，你的故事开始了。"}};
    std::vector<PictureFile> files;
    for (int number = 1; const auto& [place, people, line] : scenes) {
        // The functions are called after this one has returned, when scenes no longer exists. They
        // therefore hold copies of place and people; the line is a view of a literal and may be
        // copied as it is.
        files.push_back({Sprintf("data\\quest\\q1_%03d.dat", number), [place, people] {
                             return Photograph(place, {512, 384}, people);
                         }});
        files.push_back({Sprintf("data\\quest\\p1_%03d.dat", number), [place, people, line] {
                             return Photograph(place, {600, 450}, people, line);
                         }});
        // Counts once for each scene, after both of its files, so q1_003 and p1_003 show the same
        // one.
        ++number;
    }
    for (int who : {1, 2})
        files.push_back({Sprintf("data\\quest\\q3_%05d.dat", who),
                         [who] { return QuestPicture(Art::DrawPortrait(who, false)); }});
    files.push_back({"data\\quest\\qframe.dat", [] { return QuestPicture(Art::DrawWindow({604, 112})); }});
    // The journal's lists, the hero's history, and the old list of quests.
    files.push_back({"data\\inter\\QuestInfoUI.dat", [] {
                         constexpr Size panel{300, 459};
                         const std::vector<Rect> lists{{18, 112, 272, 230}, {12, 262, 292, 378}};
                         return GroupedImages(std::array{
                             ImageGroup{Board(panel, lists, {{U"任务", {130, 5}, 14}}),
                                        Board(panel, {{18, 114, 272, 408}}, {{U"经历", {130, 5}, 14}}),
                                        Board({230, 278}, {{4, 38, 210, 270}}, {{U"任务", {98, 12}, 14}})}});
                     }});
    files.push_back({"data\\ext\\help.dat", HelpPictures});
    for (const auto& [name, text] : HelpTexts)
        files.push_back({std::string{name}, [text] {
                             const std::string page = FromUtf8(text);
                             return ByteWriter{}.bytes(std::as_bytes(std::span{page}));
                         }});
    return files;
}

// In this raw string \n stays a backslash and an n, so a long help text remains one row. The last
// number before a quest's name is the key of its row in #quest_ui_help: the lost score has 15, and
// row 15 tells where it is.
constexpr std::string_view Tables = R"(#quest_ui_info
12 1 15 1 1 11 远行的商队
0 1 16 1 1 12 断剑之谜
1 1 17 1 0 13 已了的恩怨
0 1 18 1 1 14 雨夜来客
0 1 19 1 1 15 失落的琴谱
0 1 20 1 1 16 山贼的信

#quest_ui_help
11 商队已经走远了，路费很贵。
12 铁匠铺里有一把断剑。\n没有人知道它的来历。\n去问问村长，\n再问问和尚，\n然后到河边等到天黑。\n如果有人来，\n不要出声。\n把剑交给他。
13 这件事已经过去了。
14 昨夜有人敲过门。
15 琴谱在迷雾谷里。
16 信上没有署名。

#quest_ui_move
12 99999999
)";

// Each group has a number and its texts are found by position. The empty ones hold a place, and
// removing one would shift all those after it.
const std::vector<TextGroup> Texts = {
    {292,
     {"",
      "",
      "新手引导",
      "欢迎来到青溪！",
      "你面前的引路人会帮助你。",
      "单击他，再选“醒来”。",
      "",
      "这些话太挡眼睛的时候，",
      "按 Esc 收起来，",
      "再按一次又出来。",
      "听他把话说完，",
      "然后回答他。",
      "请引路人送你回村，",
      "再去广场上找老师傅。",
      "先看看小地图：",
      "单击发光的按钮，或按 Tab。",
      "地图上的亮点就是人。",
      "选引路人的“回村子”，",
      "他会送你去广场。",
      "",
      "老师傅在村南的广场上，",
      "单击他，选“请教”。",
      "听老师傅把话说完，",
      "然后回答他。",
      "你还不够强壮：力气要到 55。",
      "请老师傅陪你练功。",
      "右下角有两个按钮在发光，",
      "看看自己和自己的东西。",
      "不明白的时候，",
      "按 F1 打开帮助。",
      "这里说明屏幕上的一切。",
      "想知道得更多，",
      "就单击右上角的按钮，",
      "打开帮助手册。",
      "",
      "手册可以一页一页地翻，",
      "也可以单击带线的词。",
      "看完了就去练功：",
      "力气到 55 的时候，",
      "老师傅在等你。",
      "恭喜，你已经十一级了！",
      "老师傅还有最后一课。",
      "单击他，",
      "再选“请教”。",
      "",
      "按 Esc 就不用再学了，",
      "江湖自己会教你。",
      "引导结束了。江湖路远，多保重！",
      "不明白的时候，请按 F1。",
      "要不要一支金箭头，",
      "指着你该找的人？",
      "引路人就在你面前。",
      "现在要练到十一级。",
      "进北边的大门，往西打泥怪，",
      "老师傅也可以陪你练。",
      "",
      "",
      "",
      "",
      "",
      "",
      "",
      "",
      "",
      "",
      "",
      "",
      "好吧。引路人就在你面前。"}},
    {608, {"上页", "下页"}},
    {561,
     {"主线", "日常", "其他", "经历", "任务", "状态", "说明", "前往", "日期", "事件", "完成", "进行中",
      "前往那里要花 %s 文。\n现在就走吗？", "现在去不了那里。"},
     3},
    {217, {"官府"}},
    {218, {"有事请讲"}},
    {227, {"递交请求"}},
    {467, {"官府每天只受理一次请求。\n请在 %d 分钟内说完。"}},
    {241, {"请写清楚一些。"}},
    {287,
     {"来到了江湖，那时 %d 级。", "%d 级时第一次打败了%s。", "%d 级时学会了%s。", "%d 级时打败了%s。", "", "",
      "%d 级时得到了%s。", "", "", "", "", "升到了 %d 级，离 %d 级更近了。", "", "%s", ""}},
    {288, {"一把剑", "一匹马"}},
};

} // namespace

// Has to run before the hero enters the world, since the handler for entering looks at the step.
// Heroes who don't pass through here keep the default, Experienced.
void BeginAsNewcomer(Character& hero) {
    hero.place = {Corner::Prologue.zone, Corner::Prologue.cell + Point{2, 3}};
    hero.Its<Apprenticeship>().step = Apprenticeship::Unknown;
}

// Repeats the stored step to the client, with 999 for experienced heroes, and sets the arrows
// anew. Unknown isn't sent: such a hero gets the first step from the conversation with the guide.
void TellApprenticeship(Game& game, Player& player) {
    const int step = player.character->Its<Apprenticeship>().step;
    if (step != Apprenticeship::Unknown) Lead(game, player, step);
}

Subject Quests() {
    using enum Art::Dweller;
    // 2110 is left out of the errands because CallByWind uses it for the quest that the server
    // starts itself. An errand added here should take another number.
    return {.ground = Corner::Quests,
            .people =
                {{.looks = {Guide, 1, Art::Dweller::Guard, "引路人"},
                  .at = {{55, 275}},
                  .zone = 0,
                  .greeting = "你醒了？",
                  .errands = {{454, "醒来", MeetGuide}, {2101, "回村子", GoToVillage}}},
                 {.looks = {OldMaster, 744, Art::Dweller::Elder, "老师傅"},
                  .at = {{0, 0}},
                  .greeting = "年轻人，过来。",
                  .errands = {{301, "请教", AskMaster}, {2102, "练功", Practise}},
                  .onMap = true},
                 {.looks = {1987, 745, Art::Dweller::Monk, "说书人"},
                  .at = {{3, 0}},
                  .greeting = "三百年前的故事，要听吗？",
                  .errands = {{2103, "听故事", TellLegend}, {2104, "听风", BeginByItself}}},
                 {.looks = {1988, 746, Art::Dweller::Lady, "文书"},
                  .at = {{0, 3}},
                  .errands = {{2105, "登记", AskRiddle}, {2106, "交丹药", WantItems}}},
                 {.looks = {1989, 2, Art::Dweller::Guard, "官差"},
                  .at = {{3, 3}},
                  .services = {"递交请求"},
                  .errands = {{2107, "官府", ShowOfficial}, {2108, "旧任务", ShowOldList}}},
                 {.looks = {1990, 747, Art::Dweller::BanditChief, "营官"},
                  .at = {{0, 6}},
                  .errands = {{2109, "名册", ReadOut}, {2111, "大营", ShowCamp}, {2112, "围猎", ShowHunt}}}},
            .texts = Texts,
            .tables = std::string{Tables},
            .pictures = Pictures(),
            .serve = Serve};
}
