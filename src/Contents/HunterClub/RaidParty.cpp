/*
 * Shows the hero's club and passes the player's wishes on to HunterClub, which keeps all the data.
 * Buttons and edit boxes lead to the same two methods, Found() and Invite(), while the texts and
 * the list read the club through functions. Each of them copes with there being no club, because
 * it can come and go while the window exists.
 */
#include "HunterClub/RaidParty.h"

#include "Support/At.h"

namespace {

constexpr int Roles = 245, PlaceNames = 255; // groups of texts
constexpr TextId Elsewhere{446, 0};

enum Box { ClubBox = 59, NameBox = 60 };
constexpr std::size_t LongestName = 12;

} // namespace

RaidParty::RaidParty(Ui& ui, HunterClub& club)
    : window{ui, {.id = Id, .background = {"gamein", 12, 0}, .size = {286, 460}}}, m_club{club} {
    // The condition looks at the club when it is called, not when the window is built.
    const RowOptions inClub{.enabled = [this] { return m_club.own().has_value(); }};
    const RowOptions channel{.enabled = inClub.enabled, .checked = [this] { return m_club.talksHere(); }};
    GameButtons({
        {187, [this] { m_club.ToggleChannel(); }, channel},
        {188, [this] { Found(); }, {.enabled = [this] { return !m_club.own(); }}},
        {189, [this] { Invite(); }, inClub},
        {190,
         [this] {
             // The name can only be read while there is a club, so this is checked here as well as
             // by the button's condition.
             if (const auto& own = m_club.own()) m_club.AskToLeave(own->name);
         },
         inClub},
        {191, [this] { Hide(); }, {.key = Key::Escape}},
    });
    GameScroll(m_scroll, {192, 193, 194});
    Edits({{ClubBox, {}, [this](EditBox&) { Found(); }}, {NameBox, {}, [this](EditBox&) { Invite(); }}});
    Texts(
        {{[this] { return m_club.own() ? m_club.own()->name : std::string{}; },
          {132, 32},
          Align::Centre,
          "$6",
          {.width = 200}},
         {[this] { return m_club.own() ? m_club.own()->level : std::string{}; }, {132, 50}, Align::Centre}});

    constexpr int leader = 0, member = 2, step = 22;
    // Wraps a function of one member into a function of a row, which gives an empty text without a
    // club.
    const auto column = [this](auto part) {
        return [this, part](int row) { return members() ? part(At(members()->all(), row)) : std::string{}; };
    };
    List(
        {.scroll = m_scroll,
         .at = {44, 118},
         .step = step,
         .columns = {{column([this](auto& who) { return Text(Roles, who.leads ? leader : member); }), {0, 0}},
                     {column([](auto& who) { return who.name; }), {34, 0}},
                     {column([this](auto& who) { return PlaceOf(who); }), {122, 0}}}});
}

std::string RaidParty::PlaceOf(const ClubMember& who) const {
    constexpr int offline = 14;
    // The number 14 is both the text for a member who is logged out and the limit of the named
    // zones: zone 13 has its own text, zone 14 and above count as elsewhere.
    if (!who.online) return Text(PlaceNames, offline);
    return who.zone < offline ? Text(PlaceNames, who.zone) : Text(Elsewhere);
}

// The waiting rooms of dungeons use the same boxes for typing.
void RaidParty::OnOpen(int) {
    for (const int id : {WindowId::CInstDungeonUIAuto, WindowId::CInstDungeonUIRoom})
        ui().windows.ShowWindow(0, id);
    for (const int box : {ClubBox, NameBox}) ui().edits[box].data.maxBytes = LongestName;
}

void RaidParty::Found() {
    m_club.Found(ui().edits[ClubBox].text());
    // The box is emptied even if the name was empty and nothing was sent.
    ui().edits[ClubBox].SetText("");
}

void RaidParty::Invite() {
    m_club.Invite(ui().edits[NameBox].text());
    ui().edits[NameBox].SetText("");
}
