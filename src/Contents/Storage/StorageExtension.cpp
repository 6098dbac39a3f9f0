#include "Storage/StorageExtension.h"

#include "Data/Tables/ReadTable.h"
#include "Graphic/TextCodes.h"
#include "Interface/Dialogs/CMessageCheck.h"
#include "Storage/Storage.h"

namespace {

constexpr int Words = 569;

} // namespace

StorageExtension::StorageExtension(const GameTools& game, Storage& storage)
    : m_game{game}, m_storage{storage}, m_packets{game.net.game(), *this} {
    for (const auto& [main, name] :
         {std::pair{251, "P_BELONGING_STORAGE"}, {252, "P_BELONGING_STORAGE_TALISMAN"}})
        m_packets.Attach({
            {main, 16, name, "P_BS_EXTEND_CHECK_ASK", 0, &StorageExtension::RecvCheckAsk},
            {main, 18, name, "P_BS_EXTEND_ASK", 0, &StorageExtension::RecvAsk},
        });
}

void StorageExtension::LoadStorageExtendTable() {
    ReadTable(m_game.world.files.folder, "belonging_storage", [this](const std::vector<std::uint64_t>& row) {
        if (!row.empty()) m_prices[row[0]] = row.size() > 2 ? row[2] : 0;
    });
}

std::optional<std::uint64_t> StorageExtension::PriceOf(int line) {
    if (m_prices.empty()) LoadStorageExtendTable();
    const auto price = m_prices.find(static_cast<std::uint64_t>(line));
    return price == m_prices.end() ? std::nullopt : std::optional{price->second};
}

void StorageExtension::Ask(int line) {
    m_game.net.game().Send(PacketWriter{m_storage.kind().main, 15}.u8(line).u8(0));
}

void StorageExtension::Forget() {
    if (!m_question.expired()) m_game.ui.windows.ShowWindow(0, CMessageCheck::Id);
}

void StorageExtension::RecvCheckAsk(PacketReader in) {
    enum Answer { Free = 1, ForMoney, Refused, ForItems, RefusedToo, RefusedAsWell };
    const int main = in.main(), line = in.u8(), answer = in.u8();
    const auto text = [this](int index) { return m_game.world.texts.GetGameText(Words, index); };
    if (answer == Refused || answer == RefusedToo || answer == RefusedAsWell) {
        const int why = answer == Refused ? 3 : answer - 1;
        return m_game.world.notices.add_notice_line(text(why), Argb(0xFFFF0000));
    }
    if (answer < Free || answer > ForItems || !m_storage.isOpen()) return;
    std::vector<std::string> lines;
    if (const auto price = PriceOf(line); price && answer == ForMoney)
        lines.push_back(Sprintf(text(1), Money(*price)));
    else if (price && answer == ForItems)
        lines.push_back(Sprintf(text(2), *price));
    lines.push_back(text(0));
    const auto question = std::make_shared<const char>();
    m_question = question;
    CMessageCheck::ShowMessage(m_game.ui,
                               {.lines = lines,
                                .yes =
                                    [this, question, main, line] {
                                        m_game.net.game().Send(PacketWriter{main, 17}.u8(line).u8(0));
                                    }},
                               {.buttons = MessageLook::OkAndCancel});
}

void StorageExtension::RecvAsk(PacketReader in) {
    constexpr int LineSlots = 5, MostSlots = 50;
    const int line = in.u8(), answer = in.u8();
    if (answer == 1 || answer == 2 || answer == 4)
        m_storage.SetSize(std::min(LineSlots * (line + 1), MostSlots));
}
