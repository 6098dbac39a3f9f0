/*
 * Asks the server for an item's description and builds the text from the packets that answer.
 * Toggle records the item in m_asked and sends the request; the window opens only when a handler
 * calls Refresh. The text comes in parts: the view data is stored, its sub packet turns it into
 * text, and a string, ring, bracelet or accessory packet can add to it. The description changes
 * only while something is asked, so after Forget late answers have no effect on it.
 */
#include "Play/Items/ItemDetail.h"

#include "Play/Items/ItemDetailView.h"
#include "Support/At.h"
#include "Support/GameText.h"
#include "World/Items/ItemKinds.h"

#include <algorithm>

namespace {

// Groups of texts.
constexpr int RingEffects = 412, RingWear = 413, BraceletLines = 427, BraceletEffects = 450;

} // namespace

ItemDetail::ItemDetail(World& world, CFenNetMngr& net, ItemRequests& requests, Ui& ui)
    : m_world{world}, m_requests{requests}, m_ui{ui}, m_text{world.texts, world.data},
      m_packets{net.game(), *this}, m_window{ui.windows.Provide<ItemDetailView>(*this)} {
    m_packets.Attach({
        {189, 1, &ItemDetail::RecvItemDataViewData},
        {189, 8, &ItemDetail::RecvItemDataViewDataSub},
        {189, 2, &ItemDetail::RecvItemDataViewString},
        {189, 3, &ItemDetail::RecvItemDataViewEnduranstat},
        {189, 7, &ItemDetail::RecvItemDataViewExRing},
        {189, 9, &ItemDetail::RecvItemDataViewExBracelet},
        {189, 10, &ItemDetail::RecvItemDataViewExBraceletNew},
        {189, 12, &ItemDetail::RecvItemDataViewExAccessory},
        {189, 13, &ItemDetail::RecvItemDataViewExSocketInfo},
    });
}

// A second call for the item that is already asked closes the description instead, and an empty
// item changes nothing.
void ItemDetail::Toggle(const equip_data& item, int where, std::uint32_t owner) {
    if (item.empty()) return;
    if (IsAsked(item.id)) return Close();
    if (where == Letter)
        m_world.log.Print("[아이템상세보기요청] local_serial : %d, name : %s", item.id, GameText{item.name});
    m_ui.presses.OnWindow(); // the second half of a double click doesn't close the description again
    m_asked = item.id;
    m_text.sockets.clear();
    m_picture = PutItemData(m_world.files, m_world.data.itemImages, item.serial);
    if (where == Others)
        m_requests.SendItemDataViewExTarget(owner, item.id);
    else
        m_requests.SendItemDataViewEx(where, item.id);
}

void ItemDetail::Tell(std::string_view text) {
    if (!m_asked) return;
    m_text.Clear();
    m_text.AppendItemDetailLines(text);
    Refresh();
}

void ItemDetail::Forget() {
    m_asked.reset();
    m_text.Clear();
    m_text.sockets.clear();
}

void ItemDetail::Close() {
    Forget();
    m_ui.windows.ShowWindow(0, ItemDetailView::Id);
}

void ItemDetail::Refresh() { m_ui.windows.ShowWindow(1, ItemDetailView::Id); }

void ItemDetail::RecvItemDataViewData(PacketReader in) {
    // Stored without a look at m_asked. The sub packet compares m_view.id, so it depends on this
    // packet having come before.
    m_view = ItemView{in};
    m_world.log.Print(
        "serial %u local %u name %s help_str %d help_bits: %lu 강화연무석 %u 무기연마 %d 염력타입 %d "
        "염력값 %d 속성타입 %d 속성값 %d",
        m_view.serial, m_view.id, GameText{m_view.name}, m_view.help, m_view.properties, m_view.stones,
        m_view.polish, m_view.forceType, m_view.force, m_view.elementType, m_view.element);
}

void ItemDetail::RecvItemDataViewDataSub(PacketReader in) {
    // A copy for the log, so that reading the 14 values leaves the original at its start for the
    // text.
    PacketReader again = in;
    std::string values;
    for (auto value : again.entries(14, 4)) values += " " + std::to_string(value.i32());
    m_world.log.Print("RECV::P_ITEM_DATA_VIEW_DATA_SUB help_value:%s", values);
    if (!IsAsked(m_view.id)) return;
    m_text.BuildItemDetailFromData(m_view, in);
    // The explanation comes first, if there is one.
    const int category = m_text.category, help = m_view.help;
    const bool accessory = category == ItemCategory::Accessory;
    // The trade flags end the description, so they wait while a later packet still adds text.
    // Goods with help 3 wait for RecvItemDataViewString, which adds text and flags and then
    // refreshes. With help 0 and no accessory, flags and window come at once.
    const bool waits = accessory || (help != 0 && (category == ItemCategory::Goods || m_text.remarkable)) ||
                       (category == ItemCategory::Weapon && help == 1);
    if (!waits) m_text.AddItemDetailTradeFlags();
    if (help == 0 && !accessory) Refresh();
}

void ItemDetail::RecvItemDataViewString(PacketReader in) {
    const auto id = in.i32();
    if (!IsAsked(id)) return;
    // A known jewel is described from the tables, and the text in the packet is left unread.
    if (const Jewel* jewel = m_world.jewels.FindJewelItemIndex(id)) {
        BuildJewelDetailText(*jewel);
    } else {
        m_text.AddItemDetailSection(in.rest());
        m_text.AddItemDetailTradeFlags();
    }
    Refresh();
}

namespace {

// Texts in the tables have another code for line breaks.
std::string BreakLines(std::string text) {
    for (std::string_view mark : {"<br>", "<BR>"})
        for (auto at = text.find(mark); at != text.npos; at = text.find(mark, at))
            text.replace(at, mark.size(), "\n");
    return text;
}

} // namespace

void ItemDetail::BuildJewelDetailText(const Jewel& jewel) {
    const auto add = [this](const std::string& text) {
        if (!text.empty()) m_text.AddItemDetailSection(BreakLines(text));
    };
    // slot serves as a count: 2 reads values[0] and values[1]. The size of the array is the upper
    // limit.
    const auto count = std::min<std::size_t>(static_cast<std::size_t>(jewel.slot), jewel.values.size());
    for (std::size_t i = 0; i < count; ++i) add(m_world.data.items.GetItemName(jewel.values[i]));
    add(m_world.data.jewels.GetArmorJewelOption(jewel.extra).name);
}

void ItemDetail::RecvItemDataViewEnduranstat(PacketReader in) {
    const auto spot = m_world.items.find_item_by_id(in.i32());
    // Values above 4 become 4. This changes the item itself and not the description, so m_asked
    // plays no part.
    const auto endurance = std::min<std::uint8_t>(in.u8(), 4);
    if (spot) m_world.items.Edit(*spot, [=](equip_data& item) { item.endurance = endurance; });
}

void ItemDetail::Append(std::string_view text) {
    // The ring and bracelet packets that end here are compared with no id; an open request is the
    // only condition.
    if (!m_asked) return;
    m_text.AppendItemDetailLines(text);
    m_text.AddItemDetailTradeFlags();
    Refresh();
}

void ItemDetail::RecvItemDataViewExRing(PacketReader in) {
    const int index = in.i16(), value = in.u8(), endurance = in.u8();
    m_world.log.Print("RECV::P_ITEM_DATA_VIEW_EX_RING index %d, value %d, endunum %d", index, value,
                      endurance);
    // The packet counts from 1 and the texts from 0, so index 1 takes the first text.
    const auto effect = Sprintf(m_world.texts.GetGameText(RingEffects, index - 1), value);
    Append("\n" + m_world.texts.GetGameText(RingWear, endurance) + "\n\n" + effect);
}

void ItemDetail::RecvItemDataViewExBracelet(PacketReader in) {
    constexpr int nothing = 0, first = 1, second = 2, third = 4;
    constexpr std::array lines = {
        nothing, first | second | third, first | second, first | third, second | third, first, second, third};
    const int index = in.i16();
    m_world.log.Print("RECV::P_ITEM_DATA_VIEW_EX_BRACELET index %d", index);
    const int shown = index >= 0 && index < std::ssize(lines) ? At(lines, index) : nothing;
    std::string text;
    for (int line = 0; line < 3; ++line)
        if (shown & 1 << line) text += "\n" + m_world.texts.GetGameText(BraceletLines, line);
    Append(text);
}

namespace {

std::optional<std::string> FillBracelet(std::string pattern, std::vector<int> values) {
    constexpr std::string_view percent = "%b"; // stands for a percentage: the value in hundredths, minus 100
    if (const auto at = pattern.find(percent); at != pattern.npos) {
        if (pattern.find(percent, at + 1) != pattern.npos) return {};
        // Counts the %d before %b to find its value. With "%d, %b" and the values 7 and 50, i is 1
        // and 50 becomes (50 + 100) / 100 = 1.5. That value is then erased, so the 7 is left for
        // the %d.
        std::size_t i = 0;
        for (auto before = pattern.find("%d"); before < at; before = pattern.find("%d", before + 1)) ++i;
        if (i >= values.size()) return {};
        pattern.replace(at, percent.size(), Sprintf("%.1f", (values[i] + 100) / 100.0));
        values.erase(values.begin() + static_cast<std::ptrdiff_t>(i));
    }
    if (values.size() > 4) return {};
    // Fills up with zeros, as Sprintf gets four values here however few the pattern uses.
    values.resize(4);
    return Sprintf(pattern, values[0], values[1], values[2], values[3]);
}

} // namespace

void ItemDetail::RecvItemDataViewExBraceletNew(PacketReader in) {
    std::string all;
    for (int left = in.u16(); left > 0 && in.left() > 0; --left) {
        const int number = in.u16();
        std::vector<int> values;
        for (auto value : in.entries(in.u16(), 2)) values.push_back(value.u16());
        // Skipped only now, because its values had to be read to reach the next entry.
        if (number == 0) continue;
        const auto text = FillBracelet(m_world.texts.GetGameText(BraceletEffects, number - 1), values);
        // One pattern that can't be filled drops the whole answer, with no flags and no Refresh.
        if (!text) return;
        all += (all.empty() ? "" : "\n") + *text;
    }
    Append(all);
}

void ItemDetail::RecvItemDataViewExAccessory(PacketReader in) {
    PacketReader start = in;
    // The id is read from a copy, so that BuildAccessoryDetail gets the packet from its beginning.
    if (!IsAsked(start.skip(4).i32())) return;
    m_text.BuildAccessoryDetail(in);
    Refresh();
}

void ItemDetail::RecvItemDataViewExSocketInfo(PacketReader in) {
    if (!m_asked) return;
    m_text.SetItemDetailSockets(in);
    Refresh();
}
