/*
 * Lays out the hero's guild pages: condition with an editable notice, members, two lists of merits
 * with a details window, and the chronicle. The constructors register buttons, texts and lists
 * once, mostly as lambdas that read the shared Guild when they are called, so the pages keep
 * little state beyond scroll positions, the visible notice and the chosen merit. Opening a page
 * resets part of that state, and drawing refreshes the scroll counts of the merits and the
 * chronicle. A click on a merit hands its row to the details window, which looks the merit up
 * again by that row and its own mode.
 */
#include "Guild/OwnPages.h"

#include "Guild/MemberActions.h"

namespace {

// MemberHeadings and ChronicleHeadings each begin a run of texts: the member list adds the
// column's index to the first, and AddDeeds adds the kind of chronicle to the second.
constexpr TextId LevelLabel{470, 5}, MembersLabel{470, 6}, OwnMeritLabel{470, 7}, NoticeLabel{470, 8},
    NoNotice{472, 0}, MemberHeadings{470, 9}, LevelHeading{470, 12}, ContentHeading{470, 21},
    EarnedHeading{470, 22}, ConditionsLabel{470, 26}, Confirm{471, 0}, RewardsLabel{470, 27},
    DateHeading{470, 23}, ChronicleHeadings{470, 24}, HereWord{237, 0}, AwayWord{237, 1};
constexpr int Actions = 475; // group of texts

constexpr int NoticeBox = 96;

} // namespace

GuildMainInfomationUI::GuildMainInfomationUI(Ui& ui, Guild& guild) : GuildPage{ui, guild, Id, 0, 0} {
    // The lambdas below outlive this constructor and read through this reference, so header() must
    // keep returning a reference to the same object while the window exists.
    const auto& header = guild.header();
    AddTabs();
    LowerButton("Chat", {27, 417}, 2, [&guild] { guild.ToggleChannel(); },
                {.checked = [&guild] { return guild.TalksHere(); }});
    // One button both starts and ends editing, and it stays checked in between.
    Buttons({{"Notice",
              {240, 252},
              {"btn_game", 0, {56, 57, 58, 56}},
              [this] { EditNotice(); },
              {.checked = [this] { return m_edits; }}},
             {"Mark", {38, 121}, Area(40, 40), [this] {
                  m_ui.windows.ShowWindow(1, WindowId::GuildMarkRegistUI);
              }}});
    Edits({{NoticeBox}});
    Pictures({{[&guild] { return guild.marks().Of(guild.number()); }, {52, 135}},
              {[&header] {
                   return PictureId{"mark_dummy", 0, header.icon};
               },
               {145, 97},
               {.when = [&header] { return header.members > 0; }}}});
    Texts({{LevelLabel, {145, 125}},
           {MembersLabel, {145, 183}},
           {OwnMeritLabel, {145, 202}},
           {NoticeLabel, {173, 257}},
           {[&header] { return header.name; }, {236, 98}, Align::Centre}});
    // With zero members these values stay hidden, so an empty header doesn't appear as level 0 or
    // 0/0.
    const RowOptions known{.when = [&header] { return header.members > 0; }};
    Texts({{[&header] { return std::to_string(header.level); }, {272, 125}, Align::Right, "$1", known},
           {[&header] { return Sprintf("%d/%d", header.experience, header.nextLevel); },
            {218, 152},
            Align::Centre,
            "",
            known},
           {[&header] { return Sprintf("$6%d$2/$0%d", header.present, header.members); },
            {272, 183},
            Align::Right,
            "",
            known},
           {[&guild] {
                // The hero may not be in the list, and then the contribution is shown as 0.
                const auto* self = guild.FindMember(guild.heroName());
                return std::to_string(self ? self->contribution : 0);
            },
            {272, 202},
            Align::Right,
            "$1",
            known}});
}

// Typed text that wasn't sent before the window was closed is dropped here.
void GuildMainInfomationUI::OnOpen(int) {
    m_edits = false;
    ShowNotice();
}

void GuildMainInfomationUI::ShowNotice() {
    // m_notice keeps the notice as it is in the header, even when the box shows the NoNotice text
    // instead. DrawContent and EditNotice rely on this difference.
    m_notice = m_guild.header().notice;
    auto& box = m_ui.edits[NoticeBox];
    box.data.maxBytes = GuildHeader::LongestNotice;
    box.SetText(m_notice.empty() ? Text(NoNotice) : m_notice);
    box.readOnly = true;
}

// Text that the player is typing isn't overwritten when somebody else changes the notice.
void GuildMainInfomationUI::DrawContent(const Canvas& canvas) {
    constexpr Rect gauge{127, 148, 311, 168};
    const auto& header = m_guild.header();
    if (!m_edits && m_notice != header.notice) ShowNotice();
    // Leaves before the division below, which would otherwise divide by zero.
    if (header.nextLevel == 0) return;
    // The bar stops at full width even if the experience exceeds nextLevel, and the product is
    // calculated in 64 bits so that large values don't overflow. On a gauge 184 wide, 50 of 200
    // gives 50 * 184 / 200 = 46.
    const auto width = std::uint64_t{std::min(header.experience, header.nextLevel)} *
                       static_cast<unsigned>(gauge.width()) / header.nextLevel;
    canvas.Fill(Rect::at(gauge.origin(), {static_cast<int>(width), gauge.height()}), Argb(0xFF406090));
}

void GuildMainInfomationUI::EditNotice() {
    auto& box = m_ui.edits[NoticeBox];
    // exchange flips m_edits and returns its old value. The first click gets false and opens the
    // box; the second gets true and sends the text, with m_edits already false again, so
    // DrawContent resumes following the header.
    if (std::exchange(m_edits, !m_edits)) {
        m_guild.ChangeNotice(box.text());
        m_ui.edits.focus_edit(EditControlTable::Chat);
        ShowNotice(); // the old notice stays until the server sends the new one
    } else {
        box.readOnly = false;
        // Removes the NoNotice text, which would otherwise be sent as the guild's notice at the
        // second click.
        if (m_notice.empty()) box.SetText("");
        m_ui.edits.focus_edit(NoticeBox);
    }
}

GuildMainMemberListUI::GuildMainMemberListUI(Ui& ui, Guild& guild) : MemberPage{ui, guild, Id, 0, 1} {
    AddTabs();
    // This page makes way before the list of guilds is requested.
    LowerButton("GuildList", {27, 417}, 3, [this, &guild] {
        Hide();
        guild.AskForGuilds();
    });
    constexpr int columns[] = {33, 103, 170, 204, 242, 289};
    // i runs along with the columns, so heading 3 stands over the column at 204, which shows the
    // level.
    for (int i = 0; const int middle : columns) Texts({{MemberHeadings + i++, {middle, 87}, Align::Centre}});
    Scroll(m_scroll, {{1093, 1094, 1095}, {322, 79}, {322, 372}});
    AddMembers({{13, 104}, {300, 22}, 5},
               {{columns[0], [this](auto& member) { return GradeOf(member); }},
                {columns[1], [this](auto& member) { return NameOf(member); }},
                {columns[2], [this](auto& member) { return JobOf(member); }},
                {columns[3], [this](auto& member) { return ColourOf(member) + LevelOf(member, AwayWord); }},
                {columns[4],
                 [](auto& member) {
                     // The honour of an absent member is shown as a question mark instead of a
                     // number.
                     return member.grade == GuildGrade::Absent ? "$2?" : std::to_string(member.honour);
                 }},
                {columns[5], [this](auto& member) {
                     return ColourOf(member) + Text(member.grade == GuildGrade::Absent ? AwayWord : HereWord);
                 }}});
    // The menu is created empty and filled by OfferActions each time, since the actions depend on
    // the member.
    m_menu = &Menu({}, [this](Point at) { return OfferActions(at); });
}

// Opens the menu on the member under the pointer, who is chosen at the same time.
bool GuildMainMemberListUI::OfferActions(Point at) {
    const auto* member = MemberAt(at);
    if (!member) return false;
    Choose(*member);
    // The same menu serves all members, so the items for the previous one have to go first.
    for (int button = MemberAction::FirstButton; button <= MemberAction::LastButton; ++button)
        m_menu->RemoveItem(button);
    // Copied for the menu's commands: they run later, when the list may have changed and the
    // member pointer may no longer be valid.
    const auto name = member->name;
    // The offer depends on both grades and on whether the hero has picked himself.
    const auto actions = ActionsOn(member->grade, m_guild.seat().grade, name == m_guild.heroName());
    for (const auto& [button, text, command] : actions)
        m_menu->AddItem({button, Text(Actions, text), [this, command, name] { m_guild.Say(command, name); }});
    return !actions.empty();
}

namespace {

// The differences between the two pages of merits.
struct MeritPage {
    int id, picture;
    std::array<ButtonId, 3> scroll;
};
const MeritPage& PageOf(MeritKind kind) {
    // The kind is the index into this array, so its order must match the values of MeritKind.
    static const std::array<MeritPage, 2> pages{
        {{WindowId::GuildMainBaseCostListUI, 2, {1096, 1097, 1098}},
         {WindowId::GuildMainAchieveCostListUI, 3, {1099, 1100, 1101}}}};
    return At(pages, kind);
}

} // namespace

GuildMainCostListUI::GuildMainCostListUI(Ui& ui, Guild& guild, MeritKind kind)
    : GuildPage{ui, guild, PageOf(kind).id, 0, PageOf(kind).picture}, m_kind{kind} {
    constexpr Point top{19, 111};
    constexpr int step = 52;
    AddTabs();
    Texts({{LevelHeading, {45, 93}, Align::Centre},
           {ContentHeading, {166, 93}, Align::Centre},
           {EarnedHeading, {285, 93}, Align::Centre}});
    Scroll(m_scroll, {PageOf(kind).scroll, {317, 79}, {317, 372}});

    // Makes the column for the effect with the given number. A merit with fewer effects leaves
    // that line blank.
    const auto effect = [this](std::size_t number) {
        return [this, number](int row) {
            const auto& effects = At(row).effects;
            return number < effects.size() ? Marked(row, DescribeEffect(effects[number], m_kind, m_ui.texts))
                                           : "";
        };
    };
    // Turns a position on the page into an offset within a row, using the first row as the model:
    // in(45, 130) becomes {26, 19}.
    const auto in = [top](int x, int y) { return Point{x, y} - top; };
    List({.scroll = m_scroll,
          .at = top,
          .step = step,
          .columns = {{[this](int row) { return Marked(row, std::to_string(At(row).level)); }, in(45, 130),
                       Align::Centre},
                      {[this](int row) {
                           const auto& merit = At(row);
                           return Marked(row, m_kind == MeritKind::Base ? DescribeLevel(merit, m_ui.texts)
                                                                        : DescribeFeat(merit, m_ui.texts));
                       },
                       in(78, 115)},
                      {effect(0), in(80, 131)},
                      {effect(1), in(80, 147)},
                      {[this](int row) -> std::string {
                           // The X has the same "$E" prefix that Marked puts before the other
                           // texts of an unavailable merit.
                           return At(row).IsAvailable(m_guild.header().level) ? "O" : "$EX";
                       },
                       in(285, 130), Align::Centre}},
          .row = {293, 51},
          .onClick = [this](int row) {
              auto& windows = m_ui.windows;
              // The row is passed on before the window is shown, so that it opens with the new
              // choice.
              if (const auto detail = windows.Find<GuildSubCostDetailUI>(GuildSubCostDetailUI::Id))
                  detail->Choose(row);
              // Modes 1 and 2 stand for the kinds of merit; GuildSubCostDetailUI::merit()
              // translates them back, so both places must agree.
              windows.ShowWindow(m_kind == MeritKind::Base ? 1 : 2, GuildSubCostDetailUI::Id);
          }});
}

std::string GuildMainCostListUI::Marked(int row, std::string text) const {
    return At(row).IsAvailable(m_guild.header().level) ? text : "$E" + text;
}

// Scrolls to the next merit that the guild can get.
void GuildMainCostListUI::OnOpen(int) {
    const auto& merits = m_guild.merits(m_kind);
    const auto level = m_guild.header().level;
    // The count must be current before MoveTo, since DrawContent sets it only when the page is
    // drawn.
    m_scroll.SetCount(merits.count());
    // Passes the available merits below the guild's level. At level 5, with merits for levels 1,
    // 3, 5 and 7 of which the first two are available, it stops at row 2.
    int next = 0;
    while (next < merits.count() && At(next).IsAvailable(level) && At(next).level < level) ++next;
    m_scroll.MoveTo(next);
}

void GuildMainCostListUI::OnClose() {
    // The details belong to a row of this page, so they don't stay open without it.
    m_ui.windows.ShowWindow(0, GuildSubCostDetailUI::Id);
    GuildPage::OnClose();
}

GuildSubCostDetailUI::GuildSubCostDetailUI(Ui& ui, Guild& guild)
    : window{ui,
             {.id = Id,
              .images = {{"GuildSubUI", "data\\inter\\Guild_Sub.dat"}},
              .background = {"GuildSubUI"},
              .at = {{0, -60}, 1, 1}}},
      m_guild{guild} {
    const int height = 359;
    Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
             {"Ok", TopMiddle(0, height), LargeButton, [this] { Hide(); }}});
    Texts({{ConditionsLabel, {28, 192}}, {Confirm, TopMiddle(0, height + 5), Align::Centre}});
}

const Merit* GuildSubCostDetailUI::merit() const {
    // Looked up at each call rather than kept as a pointer, so a merit that has gone gives null.
    // Any mode except 1 means achievements.
    return m_guild.merits(mode() == 1 ? MeritKind::Base : MeritKind::Achievement).Find(m_merit);
}

void GuildSubCostDetailUI::DrawContent(const Canvas& canvas) {
    if (const auto* shown = merit())
        canvas.Picture({area().width() / 2, 106}, m_ui.Picture({"GuildSubUI", mode(), shown->picture}),
                       {.anchor = Anchor::Centre});
}

void GuildSubCostDetailUI::DrawOver(const Canvas& canvas) {
    constexpr int left = 68, line = 16;
    const auto* shown = merit();
    if (!shown) return;
    const auto kind = mode() == 1 ? MeritKind::Base : MeritKind::Achievement;
    // The same height as ConditionsLabel in the constructor, so the first condition stands beside
    // its label.
    int y = 192;
    canvas.Text({left, y}, DescribeLevel(*shown, m_ui.texts));
    if (shown->feat) canvas.Text({left, y += line}, DescribeFeat(*shown, m_ui.texts));
    // Leaves one line blank. The rewards start at 224, or at 240 when a feat has taken a second
    // line.
    y += 2 * line;
    // y isn't advanced here, so the first reward shares the label's line.
    canvas.Text({28, y}, Text(RewardsLabel));
    for (const auto& effect : shown->effects) {
        canvas.Text({left, y}, DescribeEffect(effect, kind, m_ui.texts));
        y += line;
    }
}

GuildMainChronicleUI::GuildMainChronicleUI(Ui& ui, Guild& guild) : GuildPage{ui, guild, Id, 0, 4} {
    AddTabs();
    AddDeeds(Chronicle::Guild, 87, 106, {1102, 1103, 1104});
    AddDeeds(Chronicle::Members, 243, 263, {1105, 1106, 1107});
}

// Adds one table of dates and texts with its own scroll bar. The guild's table starts at 87 + 21 =
// 108, and its five rows of 23 end at 223, above the second heading at 243.
void GuildMainChronicleUI::AddDeeds(Chronicle kind, int y, int scrollBar,
                                    const std::array<ButtonId, 3>& buttons) {
    constexpr int dates = 68, texts = 213, step = 23;
    auto& scroll = At(m_scrolls, kind);
    Texts({{DateHeading, {dates, y}, Align::Centre},
           {ChronicleHeadings + static_cast<int>(kind), {texts, y}, Align::Centre}});
    Scroll(scroll, {buttons, {305, scrollBar}, {305, scrollBar + 104}});
    // Takes a pointer to a field of GuildDeed, so one lambda serves both the dates and the texts.
    const auto column = [this, kind](std::string GuildDeed::*part) {
        return [this, kind, part](int row) { return At(m_guild.chronicle(kind), row).*part; };
    };
    List({.scroll = scroll,
          .at = {0, y + 21},
          .step = step,
          .columns = {{column(&GuildDeed::date), {dates, 0}, Align::Centre},
                      {column(&GuildDeed::text), {texts, 0}, Align::Centre}}});
}

void GuildMainChronicleUI::OnOpen(int) {
    for (auto& scroll : m_scrolls) scroll.MoveTo(0);
}

// Counted at each draw, since deeds can be added while the page is open.
void GuildMainChronicleUI::DrawContent(const Canvas&) {
    for (const auto kind : {Chronicle::Guild, Chronicle::Members})
        At(m_scrolls, kind).SetCount(static_cast<int>(m_guild.chronicle(kind).size()));
}
