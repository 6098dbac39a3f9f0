/*
 * Keeps the account's membership as the server's messages describe it and passes it on to the
 * windows, the main bar, the shop and the world. The static data and the licence both set the
 * grade and rebuild m_benefits, while only the licence starts the time in m_until, on which
 * IsMember rests. Choices of blessings stay local until SendBlessings. A bad grade or a licence
 * without time leads to End, which takes off the costume and hides the pages.
 */
#include "Premium/Premium.h"

#include "Premium/PremiumPages.h"
#include "Shop/Shopping.h"
#include "World/Items/ItemTypes.h"
#include "World/Items/WornItems.h"

namespace {

// The index is the page number for ShowPage and must match the number that each page gives to
// PremiumPage.
constexpr int Pages[] = {PremiumMainInfoUI::Id, PremiumEffectUI::Id, PremiumAvatarUI::Id};
constexpr std::uint32_t Costume = 107; // type of the worn item

} // namespace

Premium::Premium(const GameTools& game, Shopping& shopping)
    : m_game{game}, m_packets{game.net.game(), *this} {
    constexpr auto family = "P_PREMIUM_SERVICE";
    m_packets.Attach({
        {179, 1, family, "P_PREMIUM_STATIC_DATA", 0, &Premium::RecvStaticData},
        {179, 2, family, "P_PREMIUM_LISENCE", 0, &Premium::RecvLicence},
        {179, 6, family, "P_PREMIUM_POINT", 0, &Premium::RecvPoint},
        {179, 8, family, "P_PREMIUM_EFFECT_ASK", 0, &Premium::RecvEffects},
    });
    auto& windows = game.ui.windows;
    m_hooks = {
        windows.Provide<PremiumMainInfoUI>(*this),
        windows.Provide<PremiumMenefitDetailUI>(*this),
        windows.Provide<PremiumEffectUI>(*this),
        windows.Provide<PremiumAvatarUI>(game.world, *this),
        windows.AddRows(WindowId::WellPaper, "PremiumService", [this](Controls& bar) { AddToMainBar(bar); }),
        // Until the server has answered, the player counts as a member, so that the costume stays on. The next hero
        // may belong to another account.
        game.world.ask.isMember.Add([this] { return !m_told || IsMember(); }),
        game.places.reset.Add(ResetPlace::CashShop, [this] { m_told = false; }),
        shopping.purses.Add(
            [this](Purse purse) -> std::uint64_t { return purse == Purse::Premium ? m_points : 0; }),
    };
}

void Premium::AddToMainBar(Controls& bar) {
    bar.Buttons({{"VIPOpen",
                  {70, 104},
                  {"VIPBtn", 0, {0, 1, 2, 3}},
                  [this] {
                      const bool isOpen = m_game.ui.windows.IsShown(Pages[0]);
                      ShowPage(isOpen ? -1 : 0);
                  },
                  {.enabled = [this] { return IsMember(); }}}});
}

// The number -1 matches no page, so it hides them all.
void Premium::ShowPage(int number) {
    constexpr int blessings = 1;
    for (int page = 0; page < std::ssize(Pages); ++page)
        if (page != number) m_game.ui.windows.ShowWindow(0, Pages[page]);
    if (number == blessings) m_game.net.game().Send({179, 7});
    if (number >= 0) m_game.ui.windows.ShowWindow(1, Pages[number]);
}

std::string Premium::TimeLeft() const {
    constexpr Milliseconds minute = 60'000, hour = 60 * minute;
    // A time that is already over counts as 0, which reads "0(00 min)"; 5 minutes read "0(05 min)"
    // and 150 minutes read "2".
    const Milliseconds now = m_game.world.now(), left = m_until && *m_until > now ? *m_until - now : 0;
    return left >= hour ? std::to_string(left / hour) : Sprintf("0(%02d min)", left / minute);
}

const GradeData* Premium::BlessingData() const {
    // The first benefit is that of ChosenBlessings, because its kind is 0 and RecvStaticData
    // always fills it. Its grade already includes an upgrade.
    return m_benefits.empty() ? nullptr : m_membership.DataOf(m_benefits.front().grade);
}

void Premium::Toggle(int blessing) {
    bool& chosen = At(m_chosen, blessing);
    // Switching off always works. With a limit of 3 and three chosen, a fourth stays off.
    chosen = !chosen && std::ranges::count(m_chosen, true) < std::int64_t{MostBlessings()};
}

void Premium::SendBlessings() const {
    PacketWriter packet{179, 3};
    for (const bool chosen : m_chosen) packet.u8(chosen);
    m_game.net.game().Send(packet);
}

// Sends the opposite of what the hero wears now.
void Premium::SendCostume() const { m_game.net.game().Send(PacketWriter{179, 4}.u8(!wearsCostume())); }

bool Premium::CheckGrade(int grade) const {
    if (IsGrade(grade)) return true;
    if (m_game.inHouse)
        m_game.world.notices.add_notice_line(
            Sprintf("Error:License(0:Disable 1:platinum 2:premium 3:gold) Recv %d", grade),
            NoticeColour::BrightRed);
    return false;
}

void Premium::RecvStaticData(PacketReader in) {
    using namespace BenefitKind;
    const int grade = in.u8();
    m_membership.grade = IsGrade(grade) ? grade : 0;
    if (!CheckGrade(grade)) {
        m_membership = {};
        m_chosen = {};
        Update();
        return End();
    }
    // Replaces the whole entry, so no value of earlier data remains. Grade 2 goes to index 1.
    GradeData& data = At(m_membership.grades, grade - 1).emplace();
    data.benefits[ChosenBlessings] = in.skip(4).u32();
    for (auto& blessing : data.blessings) blessing = in.u32();
    for (const auto kind : {SavedPoints, Experience}) data.benefits[kind] = in.u32();
    // These kinds have no number, but the 0 makes them exist for Benefits().
    for (const auto plain : {Market, OwnMarket, Death}) data.benefits[plain] = 0;
    in.skip(4);
    for (const auto kind : {AutoHunt, Food}) data.benefits[kind] = in.u32();
    for (const auto rare : {Ring, Dungeon, JewelMaking})
        if (const auto value = in.u32(); value != 0) data.benefits[rare] = value;
    Update();
}

void Premium::RecvLicence(PacketReader in) {
    const int grade = in.u8();
    const bool isKnown = CheckGrade(grade);
    m_membership.grade = isKnown ? grade : 0;
    // Read even for an unknown grade, since the time and the points follow.
    for (bool& upgrade : m_membership.upgrades) upgrade = in.u8() != 0;
    const Milliseconds seconds = in.u32();
    const auto points = in.u32();
    m_points = isKnown ? points : 0;
    m_told = true;
    Update();
    if (!isKnown || seconds == 0) return End();
    m_until = m_game.world.now() + seconds * 1000;
}

void Premium::RecvEffects(PacketReader in) {
    auto left = MostBlessings();
    for (bool& chosen : m_chosen) {
        // The byte comes before the check of the limit, so all flags are read. With a limit of 2,
        // a third flag is dropped, and `left` can't fall below 0.
        chosen = in.u8() != 0 && left > 0;
        left -= chosen;
    }
}

void Premium::End() {
    // Comes first, so that IsMember is already false during the steps below.
    m_until.reset();
    if (wearsCostume()) SendCostume();
    if (const auto spot = *TypeOf(Costume).worn; m_game.world.items[spot].id != 0)
        TakeOff(m_game.world, m_game.itemRequests, spot);
    ShowPage(-1);
}
