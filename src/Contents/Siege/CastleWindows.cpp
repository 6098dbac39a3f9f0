/*
 * Lays out and draws the castle windows: applying for a siege, looking up owners, developing a
 * castle, viewing guilds and showing an old castle. The constructors hand over functions that
 * fetch their values from the shared Siege, so new server data appears without a rebuild. OnOpen
 * resets a window's choice, DrawContent paints the highlights for it, and the buttons pass it on
 * to Siege. Siege must outlive the windows, since their functions keep referring to it.
 */
#include "Siege/CastleWindows.h"

#include "World/GuildMarks.h"

namespace {

constexpr TextId LevelWord{370, 5};

constexpr int Words = 469, Names = 227;
// The texts whose names begin with First each start a run: the headings take 1 to 4, just before
// OpenWord at 5, and the five works take 7 to 11.
constexpr TextId CastlesTitle{Words, 0}, OpenWord{Words, 5}, GrowthHeading{Words, 6}, FirstCastle{227, 4},
    FirstHeading{Words, 1}, FirstBuilding{Words, 7};
constexpr Colour Chosen = Argb(0x969B0F0F);

// The windows' backgrounds.
constexpr PictureId Board(int number) { return {"gamein", 13, number}; }
// These are picture numbers for Board, 0 to 3, so their order must stay as it is.
enum { Entry, Owners, Growth, Guilds };

// These windows lie where others do.
void CloseOthers(Ui& ui, int opened) { ui.windows.close_all_windows(KeepInformation, opened); }

} // namespace

BangpaSiege::BangpaSiege(Ui& ui, Siege& siege)
    : window{ui, {.id = Id, .background = Board(Entry), .at = {{0, -70}, 1, 1}}}, m_siege{siege} {
    Buttons({{"Select%d",
              {15, 77},
              Area(295, 18),
              [this](int castle) {
                  // The buttons count from 1, the rows from 0. A click also moves m_row, which
                  // picks the group whose five values are listed below, even when the click takes
                  // a tick away.
                  m_row = castle - 1;
                  auto& ticked = At(m_ticked, m_row);
                  ticked = !ticked;
              },
              {.count = Castles::Count, .step = {0, 20}, .first = 1}},
             {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
             {"Ok", {200, 424}, OkButton, [this] { Send(true); }, {.key = Key::Enter}},
             {"Cancel", {260, 424}, CancelButton, [this] { Send(false); }}});
    Texts({{CastlesTitle, {24, 31}},
           {OpenWord, {24, 154}},
           {GrowthHeading, {40, 299}},
           {FirstBuilding, {40, 322}, Align::Left, "", {.count = 5, .step = {0, 18}}},
           {[this](int value) {
                const auto& group = At(m_siege.entry().groups, m_row);
                return std::to_string(At(group.values, value));
            },
            {120, 322},
            Align::Right,
            "",
            {.count = 5, .step = {0, 18}}}});
    // AddCastles stores functions that refer to the list, so it must outlive the constructor;
    // without static they would be left with a dead vector. The same goes for the list of open
    // castles, which is read afresh through its reference.
    static const std::vector<int> all{0, 1, 2};
    AddCastles(52, 77, 22, all);
    AddCastles(178, 202, 23, siege.entry().open);
}

// Lists castles with their guilds.
void BangpaSiege::AddCastles(int headings, int y, int step, const std::vector<int>& castles) {
    constexpr int columns[] = {115, 186, 246, 298};
    for (int column = 0; column < 4; ++column)
        Texts({{FirstHeading + column, {columns[column], headings}, Align::Centre}});

    // A row of the lower list isn't the castle's number: with open = {0, 2}, row 1 is castle 2,
    // and its name is text 4 + 2 = 6.
    const auto castleIn = [&castles](int row) { return At(castles, row); };
    // The return type is spelled out because a plain auto return would copy the whole group on
    // each call.
    const auto groupIn = [this, castleIn](int row) -> const SiegeEntry::Group& {
        return At(m_siege.entry().groups, castleIn(row));
    };
    RowOptions rows{.count = Castles::Count, .step = {0, step}, .when = [&castles](int row) {
                        return row < std::ssize(castles);
                    }};
    const auto column = [&](int x, std::function<std::string(int)> text) {
        Texts({{std::move(text), {x, y}, Align::Centre, "", rows}});
    };
    column(40, [=, this](int row) { return Text(FirstCastle.group, FirstCastle.index + castleIn(row)); });
    // column uses rows as they are when it is called, so this stricter test applies to the columns
    // after it. A castle without a guild still shows its own name, with the rest of the row empty.
    // The size test stands first because groupIn would otherwise look past the end of a short
    // list.
    rows.when = [&castles, groupIn](int row) {
        return row < std::ssize(castles) && !groupIn(row).name.empty();
    };
    column(columns[0], [=](int row) { return groupIn(row).name; });
    column(columns[1], [=](int row) { return Sprintf("%d/%d", groupIn(row).present, groupIn(row).members); });
    column(columns[2], [=](int row) { return std::to_string(groupIn(row).level); });
    // Marks above 7 share picture 7.
    Pictures({{[=](int row) {
                   return PictureId{"mark_dummy", 0, std::min(groupIn(row).mark, 7)};
               },
               {columns[3] - 8, y},
               rows}});
}

void BangpaSiege::OnOpen(int) {
    CloseOthers(m_ui, Id);
    // The first castle starts out ticked, and the ticks of an earlier opening are gone.
    m_ticked = {true};
    m_row = 0;
}

void BangpaSiege::DrawContent(const Canvas& canvas) {
    // A row's highlight has four parts, one for each column beside the castle's name. Castle 2
    // gets them at 75 + 44 = 119.
    constexpr Rect parts[] = {{70, 0, 160, 18}, {162, 0, 210, 18}, {212, 0, 279, 18}, {281, 0, 312, 18}};
    for (std::size_t castle = 0; castle < m_ticked.size(); ++castle)
        if (m_ticked[castle])
            for (const Rect& part : parts)
                canvas.Fill(part + Point{0, 75 + 22 * static_cast<int>(castle)}, Chosen);
    // The castle for which the hero's guild has applied is highlighted.
    const int entered = m_siege.entry().entered;
    // The number counts from 1, and 0 means that the guild hasn't applied, so there is nothing to
    // frame.
    if (entered < 1 || entered > Castles::Count) return;
    // Moves on every 17 ms and starts again after 240 steps, which takes about four seconds.
    const auto step = static_cast<int>(ui().clock.GetElapsedMs() / 17 % 240);
    // The result lies between 15 and 254 and so fits into a byte. At step 100 the three channels
    // are 115, 175 and 95.
    const auto part = [step](int times) { return static_cast<std::uint8_t>(15 + step * times % 240); };
    const Colour light{part(1), part(4), part(8), 255};
    const int top = 70 + 22 * (entered - 1);
    // Four strips, each 5 thick, make a frame 28 high. For entered = 2 it begins at 70 + 22 = 92.
    for (const Rect& edge : {Rect{10, top, 15, top + 28}, Rect{310, top, 315, top + 28},
                             Rect{15, top, 310, top + 5}, Rect{15, top + 23, 310, top + 28}})
        canvas.Fill(edge, light);
}

void BangpaSiege::Send(bool comes) {
    // The copy is taken before Hide, so nothing that closing does to the ticks can change what
    // Apply receives. Cancel comes here too, with comes set to false, whereas Exit just hides the
    // window.
    const auto castles = m_ticked;
    Hide();
    m_siege.Apply(castles, comes);
}

BangpaSiegeListView::BangpaSiegeListView(Ui& ui, Siege& siege)
    : window{ui, {.id = Id, .background = Board(Owners)}}, m_siege{siege} {
    const auto close = [this] { Hide(); };
    // The castles' ids start at 359 and 362 is already the OK button, so there is room for three
    // castles.
    Buttons({{359,
              {100, 58},
              Area(120, 26),
              [this](button_type& button) {
                  // exchange stores the new row and returns the old one, so a second click on the
                  // chosen castle sends no request.
                  if (std::exchange(m_row, button.index - 359) != button.index - 359)
                      m_siege.AskAboutOwner(m_row);
              },
              {.count = Castles::Count, .step = {0, 38}}},
             {362, {161, 427}, OkButton, close, {.key = Key::Enter}},
             {363, {221, 427}, CancelButton, close},
             {364, {264, 0}, CloseButton, close, {.key = Key::Escape}}});
    // An empty guild name counts as no known owner. Without this test the works of an empty record
    // would be listed with degree 0.
    const auto isKnown = [this] { return !m_siege.owner().guild.empty(); };
    // Two lines describe the gift. Number 5 has texts 22 and 23; other numbers except 0 share text
    // 7 as the first line and have their own second one, so 3 gives text 10.
    const auto gift = [this](bool second) {
        constexpr int own = 5;
        const int hidden = m_siege.owner().gift;
        if (hidden == 0) return std::string{};
        if (hidden == own) return Text(Names, second ? 23 : 22);
        return Text(Names, second ? 7 + hidden : 7);
    };
    Texts({{FirstCastle, {160, 64}, Align::Centre, "", {.count = Castles::Count, .step = {0, 38}}},
           {[this] { return m_siege.owner().guild; }, {174, 208}, Align::Centre},
           {[this] { return m_siege.owner().leader; }, {174, 226}, Align::Centre},
           {[gift] { return gift(false); }, {174, 244}, Align::Centre, "", {.when = isKnown}},
           {[gift] { return gift(true); }, {174, 258}, Align::Centre, "", {.when = isKnown}},
           {FirstBuilding, {24, 320}, Align::Left, "", {.count = 5, .step = {0, 18}}},
           {[this](int work) {
                const auto& its = At(m_siege.owner().growth.works, work);
                return Sprintf("%d %s", its.degree, Text(LevelWord));
            },
            {120, 320},
            Align::Right,
            "",
            {.count = 5, .step = {0, 18}, .when = isKnown}},
           {[this](int work) {
                const auto& its = At(m_siege.owner().growth.works, work);
                return Sprintf("(%d %%)", its.Percent());
            },
            {125, 320},
            Align::Left,
            "",
            {.count = 5, .step = {0, 18}, .when = isKnown}}});
}

void BangpaSiegeListView::OnOpen(int) {
    CloseOthers(m_ui, Id);
    // No castle is chosen yet. As -1 differs from each row, the first click asks the server even
    // when it is on castle 0.
    m_row = -1;
}

void BangpaSiegeListView::DrawContent(const Canvas& canvas) {
    if (m_row >= 0) canvas.Fill(Rect::at({100, 58 + 38 * m_row}, {120, 26}), Chosen);
}

BangpaCastleDev::BangpaCastleDev(Ui& ui, Siege& siege)
    : window{ui, {.id = Id, .background = Board(Growth), .at = {0, 120}}}, m_siege{siege} {
    // A function and not a value, so that the OK button can follow a war that begins while the
    // window is open.
    const auto peace = [this] { return !m_siege.war().runs; };
    // Ids 365 to 369 are the five works, and 370 is already the OK button.
    Buttons({{365,
              {80, 55},
              Area(180, 18),
              [this](button_type& button) { m_row = button.index - 365; },
              {.count = 5, .step = {0, 18}}},
             {370, {150, 213}, OkButton, [this] { m_siege.Develop(m_row); }, {.enabled = peace}},
             {371, {210, 213}, CancelButton, [this] { Hide(); }},
             {372, {252, 0}, CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
    Texts({{FirstBuilding, {18, 60}, Align::Left, "", {.count = 5, .step = {0, 18}}},
           {[this](int work) {
                return Sprintf("%d %s", At(m_siege.growth().works, work).degree, Text(LevelWord));
            },
            {170, 60},
            Align::Centre,
            "",
            {.count = 5, .step = {0, 18}}},
           {[this] { return Sprintf("%d %%", At(m_siege.growth().works, m_row).Percent()); },
            {140, 184},
            Align::Centre}});
}

void BangpaCastleDev::OnOpen(int) {
    CloseOthers(m_ui, Id);
    // Starts on a real work, because Develop, the percentage and the bar use m_row without
    // checking it.
    m_row = 0;
}

void BangpaCastleDev::DrawContent(const Canvas& canvas) {
    constexpr int widest = 240;
    canvas.Fill(Rect::at({80, 55 + 18 * m_row}, {180, 18}), Chosen);
    const auto& work = At(m_siege.growth().works, m_row);
    // The bar is drawn for degrees 1 to 9. Percent can go up to 999, so it is capped here: 35
    // gives a width of 240 * 35 / 100 = 84, and 250 gives the full 240.
    if (work.degree >= 1 && work.degree <= 9)
        canvas.Fill(Rect::at({18, 189}, {widest * std::min(work.Percent(), 100) / 100, 6}), Argb(0x80A3FF53));
}

BangpaSiegeView::BangpaSiegeView(Ui& ui, Siege& siege)
    : window{ui, {.id = Id, .background = Board(Guilds), .at = {0, 83}}}, m_siege{siege} {
    const auto close = [this] { Hide(); };
    Buttons({{373, {160, 344}, OkButton, close, {.key = Key::Enter}},
             {374, {220, 344}, CancelButton, close},
             {375, {264, 0}, CloseButton, close, {.key = Key::Escape}}});
    Scroll(m_scroll, {{376, 377, 378}, {260, 57}, {260, 187}});
    // Wraps a column's function so that rows past the last guild stay empty. A negative row
    // becomes a huge number in the cast and fails the same test.
    const auto of7 = [this](auto part) {
        return [this, part](int row) {
            const auto& guilds = m_siege.guilds();
            const auto number = static_cast<std::size_t>(row);
            return number < guilds.size() ? part(guilds[number]) : std::string{};
        };
    };
    List({.scroll = m_scroll,
          .at = {0, 75},
          .step = 17,
          .columns = {
              {of7([](auto& guild) { return guild.name; }), {70, 0}, Align::Centre},
              {of7([](auto& guild) { return Sprintf("%d/%d", guild.present, guild.members); }),
               {145, 0},
               Align::Centre},
              {of7([](auto& guild) { return std::to_string(guild.level); }), {210, 0}, Align::Centre}}});
    Texts({{FirstHeading, {70, 56}, Align::Centre, "", {.count = 3, .step = {72, 0}}},
           {FirstBuilding, {24, 237}, Align::Left, "", {.count = 5, .step = {0, 18}}},
           {[this](int work) {
                return Sprintf("%d %s", At(m_siege.growth().works, work).degree, Text(LevelWord));
            },
            {170, 237},
            Align::Centre,
            "",
            {.count = 5, .step = {0, 18}}}});
}

void BangpaSiegeView::OnOpen(int) { CloseOthers(m_ui, Id); }

OldCastleInfo::OldCastleInfo(Ui& ui, Siege& siege) : window{ui, {.id = Id, .background = Board(Owners)}} {
    const auto close = [this] { Hide(); };
    // All three buttons just close the window, as it has nothing to send.
    GameButtons({{2, close, {.key = Key::Enter}}, {4, close, {.key = Key::Escape}}, {57, close}});
    // The mark and the texts are functions that ask for oldCastle() anew, so one window serves
    // whichever old castle Siege holds at the time.
    Pictures({{PictureSource{[&siege] { return siege.marks().Of(siege.oldCastle().owner); }}, {110, 98}}});
    Texts({{[&siege] { return siege.oldCastle().guild; }, {142, 98}, Align::Centre},
           {[&siege] { return siege.oldCastle().second; }, {142, 136}, Align::Centre},
           {[&siege] { return std::to_string(siege.oldCastle().first); }, {142, 208}, Align::Centre},
           {[&siege] { return std::to_string(siege.oldCastle().last); }, {142, 226}, Align::Centre}});
}
