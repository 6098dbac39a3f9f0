#pragma once
// What can be read about an item. The server lists numbered properties; here they become lines.
//
//     text.BuildItemDetailFromData(view, in); // both halves of an answer
//     for (const auto& line : text.lines) canvas.Text(at, line, Align::Centre);

#include "Data/Tables/GameData.h"
#include "Data/TextDeal.h"
#include "Network/PacketReader.h"

#include <optional>
#include <vector>

// The first half of the server's usual answer.
struct ItemView {
    std::uint32_t serial = 0;
    std::int32_t id = 0;
    std::string name;
    int help = 0;                 // not 0: an explanation follows
    std::uint32_t properties = 0; // bit 31 - n: property n is there
    int stones = 0, polish = 0;
    int forceType = 0, force = 0;
    int elementType = 0, element = 0;
    bool marked = false;
    int bound = 0, boundToo = 0;

    ItemView() = default;
    explicit ItemView(PacketReader in);
};

class ItemDetailText {
public:
    ItemDetailText(const TextDeal& texts, const GameData& data) : m_texts{texts}, m_data{data} {}

    std::uint32_t serial = 0;
    std::int32_t id = 0;
    int category = 0;
    bool remarkable = false; // a line in front says so
    std::string title;
    std::vector<std::string> lines;     // the first is the heading
    std::vector<std::uint32_t> sockets; // what is set into each; 0: nothing yet

    void Clear(); // the sockets stay
    void BuildItemDetailFromData(const ItemView& view, PacketReader values);
    void BuildAccessoryDetail(PacketReader in);
    void AppendItemDetailLines(std::string_view text);
    void AddItemDetailSection(std::string_view text); // apart from what is there
    void AddItemDetailTradeFlags();                   // who may use it; always in one place
    void SetItemDetailSockets(PacketReader in);

private:
    template <typename... Values>
    std::string Text(int group, int index, const Values&... values) const {
        return Sprintf(m_texts.GetGameText(group, index), values...);
    }
    void SetTitle(const std::string& name);
    void AddKindLine(int kind);
    void AddRemark(int value);
    void AddTail(const ItemView& view);
    bool IsTool() const { return serial >= 24001 && serial <= 29000; }

    const TextDeal& m_texts;
    const GameData& m_data;
    std::optional<std::size_t> m_tradeFlags; // where they begin
};
