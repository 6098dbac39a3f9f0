/*
 * Adds a button to the inventory window that opens the storage in the mode ByTalisman. The
 * server's packets set the remaining time and the size; the time isn't counted down here, but
 * stays as last received until Forget. A click that opens the storage starts a pause, which the
 * button shows as a number.
 */
#include "Storage/TalismanButton.h"

#include "Storage/Storage.h"

namespace {

constexpr TextId NoSuchStorage{411, 0}, DaysLeft{411, 1}, NotHere{569, 6}, StillPauses{530, 8};

} // namespace

TalismanButton::TalismanButton(const GameTools& game, Storage& storage)
    : m_game{game}, m_storage{storage}, m_packets{game.net.game(), *this},
      m_rows{game.ui.windows.AddRows(WindowId::Inventory, "Inventory",
                                     [this](Controls& rows) { AddTo(rows); })} {
    m_packets.Attach({
        {251, 7, "P_BELONGING_STORAGE", "P_BELONGING_STORAGE_TIME", 0, &TalismanButton::RecvTime},
        {252, 7, "P_BELONGING_STORAGE_TALISMAN", "P_BELONGING_STORAGE_TIME", 0, &TalismanButton::RecvTime},
    });
}

void TalismanButton::AddTo(Controls& rows) {
    constexpr Point at{181, 148};
    constexpr ButtonLook look{"btn_game", 0, {56, 57, 58, 56}};
    rows.Buttons({{"Talisman", at, look, [this] { Click(); }}});
    // The size is known only after the button has been added.
    const Size size = rows.Button("Talisman").size;
    // Click makes the pause one second longer than 30, and the 1 is taken off here, so the count
    // starts at 30 and can show 0.
    rows.Texts({{[this] { return std::to_string(m_pause.Seconds(m_game.world.now()) - 1); },
                 at + Point{size.width / 2, 6},
                 Align::Centre,
                 "$P$9",
                 {.when = [this] { return !m_pause.IsOver(m_game.world.now()); }}}});
    rows.HoverTexts({{Rect::at(at, size), [this] {
                          constexpr int day = 86'400;
                          const auto& texts = m_game.world.texts;
                          // Whole days only: 200,000 seconds are shown as 2, and less than a day
                          // as 0.
                          return m_time == 0 ? texts.GetGameText(NoSuchStorage)
                                             : Sprintf(texts.GetGameText(DaysLeft), m_time / day);
                      }}});
}

void TalismanButton::Click() {
    constexpr int seconds = 30;
    World& world = m_game.world;
    const auto tell = [&](TextId why) { world.Tell(why, NoticeColour::BrightRed); };
    // These cases are passed over without a message.
    if (m_time == 0 || m_storage.isOpen() || m_storage.waits()) return;
    if (!world.data.zoneData.GetZoneFlagA(static_cast<std::uint32_t>(world.zones.number())))
        return tell(NotHere);
    if (!m_pause.IsOver(world.now())) return tell(StillPauses);
    // Set only once all checks are passed, so a refused click doesn't start a pause.
    m_pause = Deadline::In(seconds + 1, world.now());
    m_storage.Open(StorageMode::ByTalisman);
}

void TalismanButton::RecvTime(PacketReader in) {
    // A negative time counts as 0, which stands for no storage.
    m_time = std::max(in.i32(), 0);
    m_storage.SetSize(&StorageKind::grows, in.i16());
}
