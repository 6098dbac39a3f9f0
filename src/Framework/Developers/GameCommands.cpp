/*
 * Ties typed words to methods through one table. The constructor registers each row as a chat
 * command for developers, and the registered function compares the number of words with the row
 * before it calls the method. The methods therefore read the required words without a check of
 * their own and test only for the optional ones. They act on the world, on windows or, for
 * messages and boss buffs, hand the game's own dispatcher a packet built here. Answers appear as
 * blue notice lines through Say.
 */
#include "Framework/Developers/GameCommands.h"

#include "Interface/Dialogs/CHPBar.h"
#include "Interface/Dialogs/CTextListBox.h"
#include "Play/Chat/Chat.h"
#include "ServerReward/CServerRewardWindow.h"
#include "Support/Direction.h"
#include "World/Effects/Blows.h"
#include "World/HeroTravel.h"

namespace {

constexpr TextId PointsWord{428, 0};

} // namespace

// One command of the table. The words are counted with the command itself: "/big size 3 50" has
// four, and typed[2] is the "3". A method that reads a further word without testing for it needs a
// higher number in its row.
struct GameCommands::Row {
    const char* word;
    // Empty for a command of one word and for the bare "big", which lists the usage of the others.
    const char* subWord;
    std::size_t words; // with fewer words, the command explains itself
    const char* usage;
    void (GameCommands::*does)(const Words&);
};

// clang-format off
const GameCommands::Row GameCommands::Rows[] = {
    {"big", "",       1, "",                                                             &GameCommands::ShowBigUsage},
    {"big", "size",   4, "/big size [id] [num]",                                         &GameCommands::BigSize},
    {"big", "skill",  5, "/big skill [id] [num] [on/off]",                               &GameCommands::BigSkill},
    {"big", "effect", 5, "/big effect [id] [use] [on/off]",                              &GameCommands::BigEffect},
    {"big", "local",  7, "/big local [ownerid] [use] [on/off] [x] [y] ([xTo] [yTo])",    &GameCommands::BigLocal},
    {"big", "ui",     3, "/big ui [on/off] [server/user]",                               &GameCommands::BigReward},
    {"big", "uiicon", 4, "/big uiicon [left/center/right] [num]",                        &GameCommands::BigRewardSymbol},
    {"big", "bar",    3, "/big bar [on/off] [0~100]",                                    &GameCommands::BigBar},
    {"big", "time",   3, "/big time [on/off] [0~99] [type]",                             &GameCommands::BigTime},
    {"big", "point",  3, "/big point [on/off] [0~9999999]",                              &GameCommands::BigPoint},
    {"big", "name",   3, "/big name [str]",                                              &GameCommands::BigName},

    {"changezone",    "", 4, "/changezone [zoneNumber] [x] [y]",                         &GameCommands::ChangeZone},
    {"cleartestmap",  "", 1, "",                                                         &GameCommands::ReloadZone},
    {"testmapclear",  "", 1, "",                                                         &GameCommands::ReloadZone},
    {"ctm",           "", 1, "",                                                         &GameCommands::ReloadZone},
    {"tmc",           "", 1, "",                                                         &GameCommands::ReloadZone},
    {"msg",           "", 3, "/msg [FormType] [MsgType]",                                &GameCommands::ShowMessage},
    {"npcimg",        "", 2, "/npcimg [ImgNum 0:off]",                                   &GameCommands::SetNpcImage},
    {"ni",            "", 2, "/npcimg [ImgNum 0:off]",                                   &GameCommands::SetNpcImage},
    {"setcharpstate", "", 4, "/setcharpstate [name] [pstate] [value]",                   &GameCommands::SetCharPState},
    {"showbossbuf",   "", 3, "/showbossbuf [num] [on/off] [minute] [value]",             &GameCommands::ShowBossBuff},
    {"action",        "", 2, "/action at",                                               &GameCommands::Nothing},
    {"mana",          "", 4, "/mana [use] [level] [color]",                              &GameCommands::AddOverlay},
    {"setEffectSize", "", 3, "/setEffectSize [use] [mul:0 < mul = *, 0 > mul = /]",      &GameCommands::Nothing},
    {"setWeather",    "", 2, "/setWeather [1:  1:on]",                                   &GameCommands::SetWeather},
    {"botw",          "", 1, "",                                                         &GameCommands::Nothing},
    {"cmdall",        "", 1, "",                                                         &GameCommands::ListCommands},
};
// clang-format on

namespace {

// Text that isn't a number counts as 0, without a message.
int Number(const std::string& word) { return std::atoi(word.c_str()); }
// The usual value stands in only for a word that is missing. One that is there but isn't a number
// still gives 0.
int NumberAt(const CClientCommand::Words& typed, std::size_t place, int usual) {
    return typed.size() > place ? Number(typed[place]) : usual;
}

} // namespace

GameCommands::GameCommands(const Services& services)
    : m_with{services}, m_world{services.game.world}, m_ui{services.game.ui} {
    for (const auto& row : Rows) {
        // Keeps a reference to the row, which is possible because the table is static and outlives
        // the commands. It also keeps this, so the object must stay where it is.
        const auto run = [this, &row](const Words& typed) {
            typed.size() < row.words ? Say(row.usage) : (this->*row.does)(typed);
        };
        m_commands.push_back(
            services.game.chat.commands.Add({{{row.word, row.subWord}, run, ForWhom::Developers}}));
    }
}

void GameCommands::Say(std::string_view text) { m_world.notices.add_notice_line(text, NoticeColour::Blue); }

// Numbers start at 1.
char_type* GameCommands::CharacterBy(const std::string& number) {
    auto* found = m_world.characters.find_char_index_mask28(static_cast<std::uint32_t>(Number(number)) - 1);
    if (!found) Say("[id] is wrong");
    return found;
}

// Picks its lines from the table, so a new "big" row appears here by itself.
void GameCommands::ShowBigUsage(const Words&) {
    for (const auto& row : Rows)
        if (std::string_view{row.word} == "big" && row.subWord[0]) Say(row.usage);
}

void GameCommands::BigSize(const Words& typed) {
    constexpr int largest = 100;
    // A size of 250 becomes 100, and -3 becomes 0. A wrong number of the character has been
    // reported by CharacterBy already.
    if (auto* one = CharacterBy(typed[2])) one->identity.size = std::clamp(Number(typed[3]), 0, largest);
}

void GameCommands::BigSkill(const Words& typed) {
    const int blow = Number(typed[3]);
    auto* one = CharacterBy(typed[2]);
    // The answer comes only when the animator accepts the blow.
    if (one && m_world.animator.set_char_sub_attack(*one, blow, typed[4] == "on"))
        Say(Sprintf("skill ok : %d", blow));
}

void GameCommands::BigEffect(const Words& typed) {
    auto* one = CharacterBy(typed[2]);
    if (!one) return;
    // The effect is tied to the character, so switching it off needs the same character and effect
    // number.
    if (typed[4] == "on")
        m_world.effects.spawn_effect({.effect = Number(typed[3]), .on = *one});
    else
        m_world.effects.RemoveCharEffect(Number(typed[3]), *one);
}

void GameCommands::BigLocal(const Words& typed) {
    const auto owner = static_cast<std::uint32_t>(Number(typed[2]));
    // Switching off removes by owner alone. The effect and the place play no part then, yet they
    // must be typed, since the row asks for seven words.
    if (typed[4] != "on") return remove_big_objects(m_world, owner);
    // No zone is larger, and a typing error must not make a line without end.
    const auto place = [&](std::size_t word) { return std::clamp(Number(typed[word]), 0, 0xFFFF); };
    const Point from{place(5), place(6)};
    // The end of the line counts only when both of its numbers are there, which makes nine words.
    // Otherwise the line is the single cell at from.
    const Point to = typed.size() > 8 ? Point{place(7), place(8)} : from;
    // Places one object on each cell of the line. When one can't be made the command stops, and
    // those already placed remain.
    for (const Point cell : MakeLinePoints(from, to))
        if (!create_big_object(m_world, {.owner = owner, .at = {cell.x, cell.y}, .effect = Number(typed[3])}))
            return Say("Charactor Array is Full");
}

void GameCommands::BigBar(const Words& typed) {
    if (typed[2] != "on") return CHPBar::Close(m_ui);
    // The gauge takes a share from 0 to 1: 75 becomes 0.75, and without a number it is full.
    CHPBar::ShowRatio(m_ui, static_cast<float>(NumberAt(typed, 3, 100)) / 100);
    if (const auto bar = m_ui.windows.Find<CHPBar>(CHPBar::Id)) bar->ResetPosition();
}

void GameCommands::BigTime(const Words& typed) {
    // Switching off is a timer of 0. Switching on without a number starts at 70.
    CHPBar::ShowTimer(m_ui, typed[2] == "on" ? NumberAt(typed, 3, 70) : 0);
}

// "[two words]" counts as one name.
void GameCommands::BigName(const Words& typed) {
    // The chat has split the name at its spaces, so words are added until the closing bracket.
    // "[Red" and "Wolf]" become "[Red Wolf]" and then "Red Wolf". If the bracket is never closed,
    // the loop ends with the last word. Without an opening bracket only the first word counts.
    std::string name = typed[2];
    for (std::size_t i = 3; name.starts_with('[') && name.find(']') == name.npos && i < typed.size(); ++i)
        name += " " + typed[i];
    std::erase_if(name, [](char c) { return c == '[' || c == ']'; });
    CHPBar::SetTitle(m_ui, name);
}

void GameCommands::BigReward(const Words& typed) {
    using Window = CServerRewardWindow;
    // Without "user" as the fourth word, the window opens in the server's form.
    if (typed[2] != "on")
        m_ui.windows.ShowWindow(0, Window::Id);
    else if (const auto window = m_ui.windows.Find<Window>(Window::Id))
        window->Open(typed.size() > 3 && typed[3] == "user" ? Window::For::Player : Window::For::Server);
}

void GameCommands::BigRewardSymbol(const Words& typed) {
    const int symbol = Number(typed[3]);
    // The symbol is tested before the window is looked up, so a bad number is reported even when
    // no window is open.
    if (symbol < 0 || symbol >= PrizeReels::Faces) return Say("Number is Bad [0~21]");
    const auto window = m_ui.windows.Find<CServerRewardWindow>(CServerRewardWindow::Id);
    if (!window || !window->IsOpen()) return Say("No UI");
    // "left" is reel 0, "center" reel 1, and other words give reel 2. "all" turns every reel,
    // whatever was chosen here.
    const int chosen = typed[2] == "left" ? 0 : typed[2] == "center" ? 1 : 2;
    for (int reel = 0; reel < PrizeReels::Count; ++reel)
        if (reel == chosen || typed[2] == "all") window->TurnTo(reel, symbol);
}

void GameCommands::BigPoint(const Words& typed) {
    if (typed[2] != "on") return CTextListBox::Close(m_ui);
    const auto list = CTextListBox::Open(m_ui);
    // Without a number the line shows 0 points. The line after it is a fixed sample of a rank.
    list->AddLine(Sprintf("%s : %10d", m_ui.texts.GetGameText(PointsWord), NumberAt(typed, 3, 0)));
    list->AddLine(Sprintf(FromUtf8("第%d名"), 15));
}

void GameCommands::ChangeZone(const Words& typed) {
    const Cell at{Number(typed[2]), Number(typed[3])};
    // The zone comes first: when it can't be changed, this method leaves before it moves the hero
    // or the camera.
    if (!m_with.landscape.ChangeZone(Number(typed[1]))) return Say("BadZone");
    set_char_position(m_world.hero(), at);
    m_world.view.arrived = m_world.now();
    // Puts the camera where the hero's cell appears at his usual place on the screen. If the cell
    // began at x 4800 and that place were at x 400, the camera would stand at 4400. OnArrived
    // follows last, when position, time and camera are all set.
    m_world.view.camera = CellOrigin(at) - HeroOnScreen;
    m_world.OnArrived();
}

void GameCommands::ReloadZone(const Words&) { m_with.landscape.ChangeZone(m_world.zones.number(), true); }

// Shows a message as if the server had sent it.
void GameCommands::ShowMessage(const Words& typed) {
    // Keeps the lowest eight bits: 300 becomes 44.
    const auto byte = [&](std::size_t word) { return static_cast<std::uint8_t>(Number(typed[word])); };
    m_with.game.net.game().DispatchPacket(PacketWriter{226, 12}.u8(byte(1)).u8(byte(2)).u8(0));
}

void GameCommands::SetNpcImage(const Words& typed) {
    m_world.view.npcImage = Number(typed[1]);
    Say(Sprintf("/npcimg %d - OK", m_world.view.npcImage));
}

void GameCommands::SetCharPState(const Words& typed) {
    auto* one = m_world.characters.find_char_by_name(typed[1]);
    if (!one) return Say("NoFind");
    // As an unsigned value -1 becomes huge, so the one comparison below refuses negative numbers
    // as well as those past the end.
    const auto index = static_cast<std::size_t>(Number(typed[2]));
    if (index >= one->effects.status.size()) return Say("PState Index Error");
    // exchange stores the new value and returns the one before, so the answer shows both, such as
    // "OK 0 -> 3".
    const int old = std::exchange(one->effects.status[index], Number(typed[3]));
    Say(Sprintf("OK %d -> %d", old, Number(typed[3])));
}

void GameCommands::ShowBossBuff(const Words& typed) {
    const int number = Number(typed[1]);
    const bool on = Number(typed[2]) > 0;
    // The row asks for three words so that "/showbossbuf 1 0" is enough to switch off. Switching
    // on also needs the minutes and the value.
    if (on && typed.size() < 5) return Say("/showbossbuf [num] [on/off] [minute] [value]");
    if (number != 1 && number != 2) return;
    // When switching off, both values are 0 and typed isn't read, since those words may be
    // missing.
    const auto word = [&](std::size_t place) {
        return static_cast<std::uint16_t>(on ? Number(typed[place]) : 0);
    };
    // The value goes into the packet before the minutes, the reverse of the order in which they
    // are typed.
    m_with.game.net.game().DispatchPacket(
        PacketWriter{212, 37}.u16(static_cast<std::uint16_t>(number)).u16(word(4)).u16(word(3)));
}

void GameCommands::AddOverlay(const Words& typed) {
    m_world.effects.add_overlay_effect(m_world.hero(), Number(typed[1]), Number(typed[2]), Number(typed[3]));
}

void GameCommands::SetWeather(const Words& typed) {
    // Order 0 switches the option off and passes on weather 1 in place of 0. Any other number
    // switches the option on and is passed on as typed.
    constexpr int clearSky = 1;
    const int order = Number(typed[1]);
    m_with.game.option.WeatherEffect = order != 0;
    m_world.OnWeather(order == 0 ? clearSky : order);
}

void GameCommands::ListCommands(const Words&) {
    m_with.machine.showBox(BoxKind::Information, "CClientCommand", m_with.game.chat.commands.Listing());
}
