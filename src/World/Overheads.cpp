/*
 * Keeps what belongs over characters' heads and draws it. Packets fill the titles, signs and red
 * marks, Say adds speech, and the hooks made in the constructor draw all this at their places in
 * the frame. HeadOf gives names, marks and speech a place clear of a merchant's sign. Update must
 * come before the drawing, because it decides whether all names are shown and forgets the sign
 * that was under the pointer.
 */
#include "World/Overheads.h"

#include "Graphic/DrawImage.h"
#include "Graphic/Quads.h"
#include "Support/GameText.h"
#include "World/SpecialZones.h"

#include <algorithm>

namespace {

constexpr int OverHead = 4;
constexpr int RowHeight = 16;

// The colour depends on the kind of character, and for players on their grade.
Colour LightOf(const char_type& character, bool marked) {
    const auto& who = character.identity;
    if (marked) return Argb(0x40FF0000);
    if (IsMonster(character.id())) return Argb(0x40208040);
    if (!IsPlayer(character.id())) return Argb(0x4040C040);
    constexpr int master = 6, legend = 13;
    if (who.agi > 0 || who.step > master) return who.step < legend ? Argb(0x40FFFF00) : Argb(0x80000000);
    return who.sex == 0 ? Argb(0x400080FF) : Argb(0x40FF20C0);
}

} // namespace

Overheads::Overheads(World& world, CFenNetMngr& net, const InputState& input, CFontMng& fonts,
                     GuildMarks& marks, Places& places)
    : titles{world.characters}, boards{world.characters}, m_world{world}, m_input{input}, m_fonts{fonts},
      m_marks{marks}, m_balloons{world.characters}, m_marked{world.characters}, m_packets{net.game(), *this} {
    m_packets.Attach({
        {23, 8, &Overheads::RecvUserShopTitle},
        {23, 10, &Overheads::RecvUserShopTitleDel},
        {144, 3, &Overheads::RecvCharDegreeTitleOther},
        {212, 18, &Overheads::RecvCharInfoExtMark},
        {212, 19, &Overheads::RecvCharInfoFametitle},
    });
    // The functions hold this. As the last member, m_hooks is destroyed first, while everything
    // they use still exists.
    m_hooks = {
        places.move.Add(MovePlace::HeroDone, [this] { Update(); }),
        places.character.Add(
            CharacterPlace::Balloon,
            [this](const RenderTarget& view, const DrawObject& who) { DrawWhatIsOver(view, who); }),
        places.character.Add(
            CharacterPlace::HeadMarks,
            [this](const RenderTarget& view, const DrawObject& who) { DrawMark(view, *who.character); }),
        places.draw.Add(DrawPlace::Objects3D, [this](const RenderTarget& view) { DrawNames(view); }),
        // The server may have told the hero's fame before.
        world.OnHero.Add([this] {
            const auto& own = m_world.own;
            // Ranks are one higher than grades: no title is rank 1 and grade 0.
            titles[m_world.hero()].fame = {own.fame_title, own.fame_rank - 1};
        }),
        world.OnDeath.Add([this] { boards.Remove(m_world.hero()); }), // a stall ends with its merchant
    };
}

void Overheads::Say(const char_type& speaker, std::vector<HeadRow> rows, Colour ground) {
    constexpr Milliseconds life = 3000;
    m_balloons[speaker] = {std::move(rows), ground, m_world.now() + life};
}

bool Overheads::Speaks(const char_type& character) {
    const auto* balloon = m_balloons.Find(character);
    // A balloon stays stored until the next drawing removes it, so finding one isn't enough and
    // its time has to be checked.
    return balloon && m_world.now() < balloon->until;
}

void Overheads::Update() {
    // While the pointer is on a character only the names there are shown, even with the keys held.
    m_world.view.allNames = m_input.ctrl_shift_mode && !m_world.view.pointed;
    m_litBoard = NoCharacter; // is set again when the signs are drawn
}

// A merchant's sign stands on the head, and everything else above the sign, or below it at the top of the
// screen.
Point Overheads::HeadOf(const char_type& character, std::size_t rows) {
    const auto* board = boards.Find(character);
    const int height = RowHeight * static_cast<int>(rows),
              boardHeight = board ? RowHeight * static_cast<int>(board->size()) : 0;
    Point head = character.screen() + Point{0, character.box.top - OverHead};
    // Take a box of one row and a sign of two, 16 and 32 high. With the head at y 100 the box
    // stands at 68, on top of the sign. At 40 there is no room for 48, so it stands at 56, just
    // below the sign. Without a sign, a head at 10 is moved to 16 so that the row fits on the
    // screen.
    if (head.y >= boardHeight + height)
        head.y -= boardHeight;
    else if (board)
        head.y = std::max(head.y, boardHeight) + height;
    else
        head.y = height;
    return head;
}

void Overheads::DrawWhatIsOver(const RenderTarget& view, const DrawObject& who) {
    const TextPainter text{m_fonts, view};
    const char_type& character = *who.character;
    if (const auto* board = boards.Find(character); board && !board->empty()) {
        // Not taken from HeadOf, which would make room for this very sign.
        const Point head = character.screen() + Point{0, character.box.top - OverHead};
        const bool lit = HeadBoxArea(text, head, *board).contains(m_input.mouse);
        // Where signs overlap, the one drawn last replaces the others here, and it is also the one
        // seen on top.
        if (lit) m_litBoard = character.id();
        DrawHeadBox(text, head, *board,
                    {.ground = lit ? Argb(0x80505050) : Argb(0x80000000), .framed = true});
    }
    // Also clears away a balloon whose time is over. Past this line the entry surely exists, so
    // the lookup below doesn't create an empty one.
    if (!Speaks(character)) return m_balloons.Remove(character);
    const auto& balloon = m_balloons[character];
    DrawHeadBox(text, HeadOf(character, balloon.rows.size()), balloon.rows,
                {.ground = balloon.ground, .allies = PartyLight(m_world.now())});
}

// The mark isn't drawn while the name is shown, which has its own mark, or while the character speaks. In a fight
// the team's mark is there instead.
void Overheads::DrawMark(const RenderTarget& view, const char_type& character) {
    constexpr Point onHead{-6, -14}, behind{-2, -2};
    const auto& who = character.identity;
    const bool named = m_world.view.allNames || m_world.view.pointed == &character;
    if (who.guild == 0 || named || Speaks(character) || !m_world.ask.teamMark(character).empty()) return;
    // The mark takes the place of a box with one row, and so also keeps clear of a sign.
    const Point at = HeadOf(character, 1) + onHead;
    if (who.party) draw_solid_quad(view, Box::at(at + behind, PartyLightSize), PartyLight(m_world.now()));
    DrawImgRecord(view, at, m_marks.Of(who.guild));
}

void Overheads::DrawNames(const RenderTarget& view) {
    const TextPainter text{m_fonts, view};
    const auto& seen = m_world.view;
    if (seen.allNames) {
        constexpr std::ptrdiff_t most = 12; // names for each cell
        std::vector<const char_type*> players;
        for (const char_type& character : m_world.characters.all())
            if (IsPlayer(character.id()) && character.placed() && GameView.contains(character.screen()))
                players.push_back(&character);
        const auto cell = [](const char_type* player) {
            return std::pair{player->motion.at.y, player->motion.at.x};
        };
        // Players on one cell become neighbours, which the search for the end of a group relies
        // on. Equal ones keep their order, so the lit name, the first, follows the order of the
        // list.
        std::ranges::stable_sort(players, {}, cell);
        for (auto first = players.begin(); first != players.end();) {
            const auto last = std::find_if(first, players.end(),
                                           [&](auto* player) { return cell(player) != cell(*first); });
            // With 15 players on a cell the group is cut to 12, and the loop still goes on behind
            // all 15.
            DrawGroup(text, {first, std::min(last, first + std::min(most, last - first))}, *first);
            first = last;
        }
    }
    if (!seen.pointed || !seen.pointed->live()) return;
    // Only players are hidden in these zones; other characters under the pointer keep their names.
    if (IsPlayer(seen.pointed->id()) && HidesPointedPlayers(m_world.zones.number())) return;
    if (seen.stack.size() > 1)
        DrawGroup(text, seen.stack, seen.pointed);
    else if (!Speaks(*seen.pointed))
        DrawGroup(text, {&seen.pointed, 1}, seen.pointed);
}

// Draws one row for each character, over the head of the first.
void Overheads::DrawGroup(const TextPainter& text, std::span<const char_type* const> group,
                          const char_type* lit) {
    std::vector<HeadRow> rows;
    for (const auto* character : group) {
        if (character->identity.label.empty()) continue; // characters without a name stay anonymous
        rows.push_back(
            {strip_color_codes(character->identity.label),
             character == lit ? LightOf(*character, m_marked.Find(*character)) : Colour{0, 0, 0, 0},
             m_marks.Of(character->identity.guild), character->identity.party,
             m_world.ask.teamMark(*character)});
    }
    // Happens when nobody in the group has a label. Titles aren't drawn then either, as they need
    // the box to stand on.
    if (rows.empty()) return;
    constexpr std::size_t mostTitles = 2;
    const auto* pointed = m_world.view.pointed;
    const bool titled = pointed && titles.Find(*pointed);
    // Room for two titles is kept even if one is empty. One name with titles counts as three rows,
    // so near the top of the screen the name moves down far enough for the titles to fit above it.
    const Point head = HeadOf(*group[0], rows.size() + (titled ? mostTitles : 0));
    const Rect box =
        DrawHeadBox(text, head, rows, {.ground = Argb(0x50202020), .allies = PartyLight(m_world.now())});
    if (titled) DrawTitles(text, titles[*pointed], {(box.left + box.right) / 2, box.top - 1});
}

void Overheads::DrawTitles(const TextPainter& text, const Titles& has, Point head) const {
    constexpr int legend = 13;
    const auto draw = [&](const char* code, const std::string& title, Colour ground) {
        if (title.empty()) return;
        const HeadRow row{code + title};
        // The next title stands on the box just drawn. An empty one takes no room, so fame moves
        // down to the name when there is no degree.
        head.y = DrawHeadBox(text, head, {&row, 1}, {ground}).top - 1;
    };
    draw("$C", has.degree.text, Argb(0x80404040));
    draw("$6", has.fame.text, has.fame.grade >= legend ? Argb(0x80000000) : Argb(0x80208040));
}

// The hero's own title comes from the list in which the player chooses it.
void Overheads::RecvCharDegreeTitleOther(PacketReader in) {
    const auto* who = m_world.characters.find_char_index(in.u32());
    m_world.log.Write("RECV::P_CHAR_DEGREE_TITLE_OTHER 타인 품계");
    if (who && !m_world.characters.IsHero(*who)) titles[*who].degree.text = in.name();
}

void Overheads::RecvCharInfoExtMark(PacketReader in) {
    const auto* who = m_world.characters.find_char_index(in.u32());
    const int number = in.u16(), flag = in.u16();
    m_world.log.Print("RECV::P_CHAR_INFO_EXT_MARK num %d flag %d", number, flag);
    if (!who) return;
    // The entry itself is the mark and holds no value. Removing it first makes a flag of 0 clear
    // the mark, and a repeated packet changes nothing.
    m_marked.Remove(*who);
    if (flag != 0) m_marked[*who] = {};
}

namespace {

// The highest rank (from 2) that includes this title; 1 when there is none.
int RankOfFame(const TextDeal& texts, std::string_view title) {
    constexpr int ranks = 434, highest = 12;
    // An empty title would be found in every text, so it skips the search and gives 1. Otherwise
    // the search goes down from 12: a match there gives 14, one at 0 gives 2, and no match ends at
    // -1 and gives 1.
    int rank = title.empty() ? -1 : highest;
    while (rank >= 0 && texts.GetGameText(ranks, rank).find(title) == std::string::npos) --rank;
    return rank + 2;
}

} // namespace

void Overheads::RecvCharInfoFametitle(PacketReader in) {
    const auto id = in.u32();
    // The braces matter: they make sure that the name is read from the packet before the grade.
    Title title{in.name(), in.u8()};
    m_world.log.Print("RECV::P_CHAR_INFO_FAMETITLE 명호 %s", GameText{title.text});
    // Kept in own as well, because this packet can come before the hero exists; the OnHero hook
    // then fills in the title.
    if (id == m_world.own.user_id) {
        m_world.own.fame_title = title.text;
        m_world.own.fame_rank = RankOfFame(m_world.texts, title.text);
    }
    // Must stay last, since the move empties the title that the lines above still read.
    if (const auto* who = m_world.characters.find_char_index(id)) titles[*who].fame = std::move(title);
}

namespace {

// Breaks the text as the box did in which it was written.
std::string TakeLine(std::string_view& text) {
    constexpr std::size_t longest = 30;
    // Only what was taken is removed, so the rest of a long line becomes the next one: 40 plain
    // letters give 30 and then 10. A break is skipped only if it follows directly, be it one
    // character or the pair.
    const std::string line{CutText(text.substr(0, text.find_first_of("\r\n")), longest)};
    text.remove_prefix(line.size());
    if (text.starts_with('\r')) text.remove_prefix(1);
    if (text.starts_with('\n')) text.remove_prefix(1);
    return line;
}

} // namespace

void Overheads::RecvUserShopTitle(PacketReader in) {
    const auto* seller = m_world.characters.find_char_index(in.u32());
    if (!seller) return;
    const auto title = in.rest();
    std::string_view left = title;
    auto& board = boards[*seller];
    board.clear(); // and stays empty when the merchant has written nothing: there is nothing to draw
    // A text of nothing but blanks and breaks counts as empty, and the sign isn't drawn.
    if (title.find_first_not_of(" \r\n") == title.npos) return;
    board.push_back({TakeLine(left)});
    // A sign has two rows at most, and whatever follows is dropped. The first row is kept even if
    // it is empty, the second is not.
    if (auto second = TakeLine(left); !second.empty()) board.push_back({std::move(second)});
}

void Overheads::RecvUserShopTitleDel(PacketReader in) {
    if (const auto* seller = m_world.characters.find_char_index(in.u32())) boards.Remove(*seller);
}
