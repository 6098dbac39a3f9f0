#pragma once
// Turns the numbered properties that the server sends for an item into lines of text.
//
//     text.BuildItemDetailFromData(view, in); // `view` is the first half of the answer, `in` the second
//     for (const auto& line : text.lines) canvas.Text(at, line, Align::Centre);

#include "Data/Tables/GameData.h"
#include "Data/TextDeal.h"
#include "Network/PacketReader.h"

#include <array>
#include <optional>
#include <vector>

// The first half of the server's normal answer.
struct ItemView {
    std::uint32_t serial = 0;
    std::int32_t id = 0;
    std::string name;
    int help = 0;                 // not 0: an explanation follows
    std::uint32_t properties = 0; // property n exists when bit 31 - n is set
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
    int category = 0;        // an ItemCategory
    bool remarkable = false; // the first line says that the item is special
    std::string title;
    std::vector<std::string> lines;     // the first line is the heading
    std::vector<std::uint32_t> sockets; // what is in each socket; 0: empty

    void Clear(); // keeps the sockets
    void BuildItemDetailFromData(const ItemView& view, PacketReader values);
    void BuildAccessoryDetail(PacketReader in);
    void AppendItemDetailLines(std::string_view text);
    void AddItemDetailSection(std::string_view text); // with a gap before it
    void AddItemDetailTradeFlags();                   // who may use the item; always in the same position
    void SetItemDetailSockets(PacketReader in);

private:
    template <typename... Values>
    std::string Text(TextId text, const Values&... values) const {
        return Text(text.group, text.index, values...);
    }
    template <typename... Values>
    std::string Text(int group, int index, const Values&... values) const {
        return Sprintf(m_texts.GetGameText(group, index), values...);
    }
    struct Property {
        int number;
        std::int32_t value;
    };
    using Values = std::array<std::int32_t, 32>;

    void SetTitle(const std::string& name);
    void AddKindLine();
    void AddLotteryTicket(const Values& values);
    // `before` is the value of the previous property. Its line is already there if `hasLine` is set, and gives
    // way to one that shows both values.
    void AddProperty(Property property, std::int32_t before, bool hasLine);
    void AddRemark(int value);
    void AddTail(const ItemView& view);
    void AddAccessoryKind(const std::vector<Property>& all);
    void AddAccessoryWear(const std::vector<Property>& all);
    void AddAccessoryProperty(const std::vector<Property>& all, std::size_t which);

    const TextDeal& m_texts;
    const GameData& m_data;
    std::optional<std::size_t> m_tradeFlags; // index of their first line
};
