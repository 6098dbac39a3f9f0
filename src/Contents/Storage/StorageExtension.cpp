/*
 * Adds lines to a storage that can grow, in two rounds with the server. Ask requests a line,
 * RecvCheckAsk shows a refusal or a question with the price, the player's consent goes out as a
 * second packet, and RecvAsk sets the new size. Prices come from a table that is read when one is
 * first needed.
 */
#include "Storage/StorageExtension.h"

#include "Data/Tables/ReadTable.h"
#include "Graphic/TextCodes.h"
#include "Interface/Dialogs/CMessageCheck.h"
#include "Storage/Storage.h"

namespace {

// The server's answers to the request for another line.
enum Answer { Free = 1, ForMoney, TooPoor, ForItems, TooFewItems, Full };

constexpr TextId MoreSlots{569, 0}, PriceInMoney{569, 1}, PriceInItems{569, 2};
constexpr std::pair<Answer, TextId> Refusals[] = {
    {TooPoor, {569, 3}}, {TooFewItems, {569, 4}}, {Full, {569, 5}}};

} // namespace

StorageExtension::StorageExtension(const GameTools& game, Storage& storage)
    : m_game{game}, m_storage{storage}, m_packets{game.net.game(), *this} {
    // The same two packets exist under 251 and 252. The consent goes out under the main command of
    // the question.
    for (const auto& [main, name] :
         {std::pair{251, "P_BELONGING_STORAGE"}, {252, "P_BELONGING_STORAGE_TALISMAN"}})
        m_packets.Attach({
            {main, 16, name, "P_BS_EXTEND_CHECK_ASK", 0, &StorageExtension::RecvCheckAsk},
            {main, 18, name, "P_BS_EXTEND_ASK", 0, &StorageExtension::RecvAsk},
        });
}

void StorageExtension::LoadStorageExtendTable() {
    ReadTable(m_game.world.files.folder, "belonging_storage", [this](const std::vector<std::uint64_t>& row) {
        // The first column is the line and the third its price; a row without a third column costs
        // 0.
        if (!row.empty()) m_prices[row[0]] = row.size() > 2 ? row[2] : 0;
    });
}

std::optional<std::uint64_t> StorageExtension::PriceOf(int line) {
    // If the table yields nothing, the next call reads it again.
    if (m_prices.empty()) LoadStorageExtendTable();
    const auto price = m_prices.find(static_cast<std::uint64_t>(line));
    return price == m_prices.end() ? std::nullopt : std::optional{price->second};
}

void StorageExtension::Ask(int line) {
    m_game.net.game().Send(PacketWriter{m_storage.kind().main, 15}.u8(line).u8(0));
}

void StorageExtension::Forget() {
    // The yes function holds the shared question, so m_question expires with it, and a message box
    // that asks something else stays open.
    if (!m_question.expired()) m_game.ui.windows.ShowWindow(0, CMessageCheck::Id);
}

void StorageExtension::RecvCheckAsk(PacketReader in) {
    const int main = in.main(), line = in.u8(), answer = in.u8();
    const TextDeal& texts = m_game.world.texts;
    for (const auto& [refused, why] : Refusals)
        if (answer == refused) return m_game.world.Tell(why, NoticeColour::BrightRed);
    if (answer < Free || answer > ForItems || !m_storage.isOpen()) return;
    std::vector<std::string> lines;
    // Without a known price, or when the line is free, the question has no price in it.
    if (const auto price = PriceOf(line); price && answer == ForMoney)
        lines.push_back(Sprintf(texts.GetGameText(PriceInMoney), Money(*price)));
    else if (price && answer == ForItems)
        lines.push_back(Sprintf(texts.GetGameText(PriceInItems), *price));
    lines.push_back(texts.GetGameText(MoreSlots));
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
    constexpr int lineSlots = 5, mostSlots = 50;
    const int line = in.u8(), answer = in.u8();
    if (answer == Free || answer == ForMoney || answer == ForItems)
        m_storage.SetSize(&StorageKind::grows, std::min(lineSlots * (line + 1), mostSlots));
}
