/*
 * Shows the reward cards of a DungeonRun and passes the player's picks back to it. Where a card
 * lies, whether it is face up and which step the game has reached are read from RewardCards, so
 * nothing here moves a card. The ordinary cards are drawn by index, while the bonus card has its
 * own button and is shown if the offer has at least one source. OnOpen takes a hold on another
 * window, and OnClose releases it and has the run put the cards away.
 */
#include "Dungeons/CInstDungeonUIReward.h"

#include "Dungeons/DungeonLook.h"
#include "Support/At.h"

using DungeonLook::Faces, DungeonLook::Picture, DungeonLook::WideButton;

namespace {

constexpr TextId TitleText{524, 0}, Close{524, 4}, Source{524, 1}, ExtraReward{524, 6}, DrawAgain{524, 2},
    Explanation{524, 3}, TicketCount{524, 5}, SecondsLeft{524, 7}, TicketsAreTaken{524, 9},
    TicketPrice{524, 10}, AnotherCard{524, 11}, ChooseCard{524, 8}, ChooseSecondCard{524, 13};

constexpr int CardTop = 86;
constexpr int Face = 28, Back = 25;
// The picture on the last card's back, by the number of reasons for it.
constexpr std::array BonusBacks = {Back, 26, 27, 24};

WindowData Look() {
    // Starts from the look that the dungeon windows share, then replaces its position and title
    // bar.
    auto data = DungeonLook::Window(CInstDungeonUIReward::Id, 5);
    data.at = TopMiddle(0, 5);
    data.titleBar = {};
    return data;
}

} // namespace

CInstDungeonUIReward::CInstDungeonUIReward(Ui& ui, World& world, DungeonRun& run)
    : window{ui, Look()}, m_world{world}, m_run{run}, m_cards{run.cards()} {
    // The callbacks keep this reference to the run's own offer, so they show its present values. A
    // local copy would be gone by the time they are called.
    const auto& offer = m_run.offer();
    // The marks are counted from 0 and appear up to the number of sources: with 2 sources the
    // first two of three are shown.
    Pictures({
        {Picture(34), {0, 0}, {.when = [&offer] { return offer.fromEvent; }}},
        {Picture(4),
         {64, 22},
         {.count = 3, .step = {19, 0}, .when = [&offer](int source) { return source < offer.sources; }}},
    });
    AddButtons();
    AddTexts();
}

void CInstDungeonUIReward::AddButtons() {
    // The places to click are as large as a card but stay fixed, while DrawCard follows the card's
    // own x.
    const Size size = ui().Picture(Picture(Face)).size;
    // The buttons are counted from 1 and the cards from 0, so "Select3" draws card 2.
    const auto pick = [this](int card) { m_run.Draw(static_cast<std::size_t>(card - 1)); };
    Buttons({
        {"AddSelect",
         {104, 294},
         Faces(14, 16, 15),
         [this] { m_explains = !m_explains; },
         {.when = [this] { return m_run.offer().ticket.item != 0; }}},
        {"Exit",
         {405, 279},
         WideButton,
         [this] {
             // Escape presses this button too, so neither way closes the window before the cards
             // allow it.
             if (m_cards.mayClose()) Hide();
         },
         {.key = Key::Escape}},
        {"Select%d",
         {RewardCards::Places[0], CardTop},
         Area(size.width, size.height),
         pick,
         {.count = 3, .step = {123, 0}, .first = 1}},
        {"Select4",
         {RewardCards::Places[3], CardTop},
         Area(size.width, size.height),
         [this] { m_run.TurnBonus(); }},
    });
}

void CInstDungeonUIReward::AddTexts() {
    const auto& offer = m_run.offer();
    const RowOptions ordinary{.when = [&offer] { return !offer.fromEvent; }};
    const RowOptions withTicket{.when = [&offer] { return offer.ticket.item != 0; }};
    const RowOptions picking{.when = [this] { return m_cards.step() == RewardCards::Step::Picking; }};
    // The explanation stays after a click on "AddSelect" and also appears while the mouse is over
    // it. Without a ticket that button isn't there, so the ticket is tested first.
    const RowOptions explained{.when = [this, &offer] {
        return offer.ticket.item != 0 && (m_explains || Button("AddSelect").state == ButtonState::Hover);
    }};
    const int middle = area().width() / 2;
    constexpr auto centre = Align::Centre;
    Texts({
        {TitleText, {middle, 23}, centre, "", {.font = FontSlot::Title}},
        {Close, {457, 290}, centre},
        {Source, {37, 24}, centre, "", ordinary},
        {ExtraReward, {458, 64}, centre, "", ordinary},
        {DrawAgain, {102, 278}, centre, "", withTicket},
        {Explanation, {130, 300}, centre, "", withTicket},
        {[this] { return Text(TicketCount, m_run.tickets()); }, {73, 300}, Align::Left, "", withTicket},
        {[this] { return Text(m_cards.drawsAgain() ? ChooseSecondCard : ChooseCard); },
         {200, 64},
         centre,
         "",
         picking},
        {[this] { return Text(SecondsLeft, m_cards.secondsLeft()); }, {middle, 250}, centre, "", picking},
        {TicketsAreTaken, {281, 274}, centre, "", explained},
        {[this, &offer] { return Text(TicketPrice, offer.ticket.name, offer.ticketCount); },
         {281, 290},
         centre,
         "",
         explained},
        {AnotherCard, {281, 306}, centre, "", explained},
    });
}

void CInstDungeonUIReward::OnOpen(int) {
    // The window object is used again, so a explanation left open the last time is folded up.
    m_explains = false;
    m_held = ui().held.Window(WindowId::WellPaper);
}

void CInstDungeonUIReward::OnClose() {
    m_held.reset();
    m_run.PutAwayCards();
}

const ImgRecord& CInstDungeonUIReward::PortraitOf(std::size_t card) {
    Portrait& portrait = m_portraits[card];
    const std::uint32_t item = m_cards.cards()[card].reward.item;
    // The exchange stores the new item and returns the old one, so the picture is loaded when the
    // item changes and not on every draw. The reference returned below stays valid because the
    // portraits are a member.
    if (std::exchange(portrait.item, item) != item)
        portrait.picture = PutItemData(m_world.files, m_world.data.itemImages, item);
    return portrait.picture;
}

void CInstDungeonUIReward::DrawCard(const Canvas& canvas, std::size_t card) {
    constexpr Point portraitAt{5, 23}, nameAt{0, 134};
    const auto& offer = m_run.offer();
    const RewardCards::Card& shown = m_cards.cards()[card];
    const bool isBonus = card == RewardCards::Bonus;
    // Without a source there is no bonus card. This also means that the first entry of BonusBacks
    // isn't used below: one source gives picture 26 and two give 27.
    if (isBonus && offer.sources == 0) return;
    const Canvas place = canvas.Moved({shown.x, CardTop});
    const int back = isBonus ? At(BonusBacks, offer.sources) : Back;
    const ImgRecord picture = ui().Picture(Picture(shown.faceUp ? Face : back));
    place.Picture({}, picture);
    // A card can be face up with no item yet, and then just its empty face is drawn.
    if (!shown.faceUp || shown.reward.item == 0) return;
    place.Picture(portraitAt, PortraitOf(card));
    // The name waits until the cards are dealt. It is centred and 4 narrower than the card, which
    // leaves 2 on either side.
    if (m_cards.dealt())
        place.Text(nameAt + Point{picture.size.width / 2, 0}, shown.reward.name,
                   TextStyle{.align = Align::Centre, .width = picture.size.width - 4});
}

void CInstDungeonUIReward::DrawContent(const Canvas& canvas) {
    // Keeps moving cards inside the table. The ticket's icon at 279 lies below this area, which
    // ends at 270, so it is drawn on the whole canvas.
    const Canvas table = canvas.Clipped({14, 56, 524, 270});
    // Later cards cover earlier ones, so during the shuffle the lowest must come first. The others
    // follow in a circle: if card 1 is lowest, the order is 1, 2, 0.
    const std::size_t first = m_cards.step() == RewardCards::Step::Shuffling ? m_cards.lowest() : 0;
    for (std::size_t card = 0; card < RewardCards::Bonus; ++card)
        DrawCard(table, (first + card) % RewardCards::Bonus);
    // The bonus card takes no part in that circle and is drawn after the others.
    DrawCard(table, RewardCards::Bonus);
    const auto& data = m_world.data;
    if (const auto ticket = m_run.offer().ticket.item; ticket != 0)
        canvas.Picture({29, 279}, data.itemPictures.Icon(data.itemImages.IconOf(ticket)));
}
