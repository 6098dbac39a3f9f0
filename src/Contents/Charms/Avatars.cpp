/*
 * Holds the avatars and their bonuses, read from two tables, together with the player's choice and
 * the state that the server reports. Begin clears choice and state, Ask requests the state, and
 * RecvInfoAns stores it. Buy checks the choice and sends the order; RecvChangeAns tells the result
 * and asks for the state again. The choice consists of indexes into the lists, while packets carry
 * ids, so both directions convert.
 */
#include "Charms/Avatars.h"

#include "Data/Tables/ReadTable.h"
#include "Support/At.h"

#include <algorithm>
#include <charconv>

namespace {

constexpr int Words = 563;
constexpr TextId AppliedWord{Words, 21};
constexpr std::size_t MostGifts = 5; // in one request

} // namespace

Avatars::Avatars(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({{128, 2, &Avatars::RecvChangeAns}, {128, 4, &Avatars::RecvInfoAns}});
    m_places.Attach({{EnterPlace::MainBar, &Avatars::Load},
                     {ResetPlace::Collections, [](Avatars& avatars) { avatars.m_order.Forget(); }}});
}

void Avatars::Load() {
    // Load can run again on a later entry, and without clearing the rows would pile up.
    m_avatars.clear();
    m_gifts.clear();
    const DataFolder& folder = m_game.world.files.folder;
    const auto check = [&folder](const auto& list, int number, const char* file) {
        if (list.empty()) folder.FileLoadFail("cAvatarManagementUI::Init_Interface", number, file);
    };
    ReadTable(folder, "avatar_type", [this](int id, int picture, int, const std::string& name, int price) {
        m_avatars.push_back({id, picture, name, price});
    });
    check(m_avatars, 1943, "data\\ext\\sdata\\Avatar_Type.dat");
    ReadTable(folder, "avatar_stat", [this](int id, int value, int more, int enabled, std::string text) {
        if (enabled == 0) return;
        // Underscores stand for spaces in the table. Those at the ends are cut off first, so
        // "_Attack_+%d_" becomes "Attack +%d".
        const auto first = text.find_first_not_of('_'), last = text.find_last_not_of('_');
        text = first == text.npos ? "" : text.substr(first, last - first + 1);
        std::ranges::replace(text, '_', ' ');
        m_gifts.push_back({id, value, more, std::move(text)});
    });
    check(m_gifts, 1948, "data\\ext\\sdata\\Avatar_Stat.dat");
}

// Reads the leading digits of a game text. A text without a number leaves 0, and a negative one is
// raised to 0.
int Avatars::Setting(Number text) const {
    const std::string& digits = m_game.ui.texts.GetGameText(Words, text);
    int value = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), value);
    return std::max(value, 0);
}

void Avatars::Tell(int text) const { m_game.world.Tell({Words, text}, NoticeColour::Red, neededGifts()); }

void Avatars::Ask() { m_game.net.game().Send({128, 3}); }

std::string Avatars::nameOfCurrent() const {
    const auto found =
        std::ranges::find_if(m_avatars, [this](const Avatar& avatar) { return IsCurrent(avatar); });
    if (found == m_avatars.end()) return {};
    return found->name + (m_applied ? " " + m_game.ui.texts.GetGameText(AppliedWord) : "");
}

void Avatars::Begin() {
    chosen = amount = 0;
    m_wished.clear();
    m_current = m_remaining = m_points = 0;
    m_applied = m_isDescribed = false;
}

void Avatars::ToggleGift(int number) {
    // Removing comes first, so that a bonus can be taken back even when the full number is chosen.
    if (m_wished.erase(number) > 0) return;
    if (std::ssize(m_wished) >= neededGifts()) return Tell(TooManyGifts);
    m_wished.insert(number);
}

// With a unit price of 10, an amount of 3 and an avatar for 50, this is 10 * 3 + 50 = 80. For the
// current avatar, PriceOf gives 0 and 30 remains. Without a valid choice the price is 0.
int Avatars::price() const {
    const auto number = static_cast<std::size_t>(chosen);
    return number < m_avatars.size() ? Setting(UnitPrice) * amount + PriceOf(m_avatars[number]) : 0;
}

void Avatars::Buy() {
    constexpr Milliseconds pause = 2000;
    const auto now = m_game.world.now();
    if ((m_bought && now <= *m_bought + pause) || m_order.IsOnItsWay(now)) return Tell(TooSoon);
    // Set before the other checks, so an attempt that they refuse also starts the pause of two
    // seconds.
    m_bought = now;
    const auto zone = static_cast<std::uint32_t>(m_game.world.zones.number());
    const auto number = static_cast<std::size_t>(chosen);
    if (!m_game.world.data.zoneData.GetZoneFlagB(zone)) return Tell(NotHere);
    if (number >= m_avatars.size()) return Tell(NoAvatar);
    // An amount of 0 is allowed while time remains, for instance to change only the avatar or its
    // bonuses.
    if (m_remaining == 0 && amount == 0) return Tell(TooFew);
    if (m_points < price()) return Tell(TooPoor);
    if (std::ssize(m_wished) != neededGifts() || m_wished.size() > MostGifts) return Tell(TooFewGifts);
    m_order.Ask(now);
    m_game.ui.presses.Changed();
    PacketWriter packet{128, 1};
    packet.u8(static_cast<std::uint64_t>(m_avatars[number].id));
    for (const int gift : m_wished) packet.u8(static_cast<std::uint64_t>(At(m_gifts, gift).id));
    m_game.net.game().Send(packet.upTo(12).u8(static_cast<std::uint64_t>(amount)));
}

void Avatars::RecvChangeAns(PacketReader in) {
    constexpr int answers[] = {Done, Failed, TooFew, TooFewGifts, TooPoor, NoAvatar};
    m_order.Take();
    // The result is an index into `answers`: 0 is Done, 4 is TooPoor. A result past the end shows
    // no text, but the state is asked for all the same.
    if (const std::size_t result = in.u8(); result < std::size(answers)) Tell(answers[result]);
    Ask();
}

// The first answer chooses the current avatar. After that, and when the player has been quicker, the choice is the
// player's: a later answer would change what is about to be paid.
void Avatars::RecvInfoAns(PacketReader in) {
    // The exchange stands first, so that the flag is set whichever way the rest turns out.
    const bool keeps = std::exchange(m_isDescribed, true) || chosen != 0 || !m_wished.empty();
    m_current = in.u8();
    for (std::size_t i = 0; i < MostGifts; ++i) {
        // All five ids are read even when the choice is kept, because the fields behind them
        // depend on the reading position.
        const int id = in.u8();
        const auto gift = std::ranges::find(m_gifts, id, &AvatarGift::id);
        if (!keeps && id != 0 && gift != m_gifts.end() && std::ssize(m_wished) < neededGifts())
            m_wished.insert(static_cast<int>(gift - m_gifts.begin()));
    }
    m_applied = in.u8() == 1;
    m_remaining = in.i32();
    m_points = in.u16();
    if (keeps) return;
    const auto current =
        std::ranges::find_if(m_avatars, [this](const Avatar& avatar) { return IsCurrent(avatar); });
    // When the hero is no avatar, the choice falls back to the first in the list.
    chosen = current == m_avatars.end() ? 0 : static_cast<int>(current - m_avatars.begin());
}
