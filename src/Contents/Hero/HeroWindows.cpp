#include "Hero/HeroWindows.h"

#include "Hero/CBuffUI.h"
#include "Hero/CharStatus.h"
#include "Hero/ProvideInfo.h"

namespace {

constexpr TextId ButtonName{323, 8}, FirstBuff{573, 0};

} // namespace

HeroWindows::HeroWindows(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    m_packets.Attach({
        {112, 0, &HeroWindows::RecvKiStrike},
        {212, 37, &HeroWindows::RecvCharInfoBuff},
    });
    UIRenderManager& windows = game.ui.windows;
    m_windows = {windows.Provide<CharStatus>(game), windows.Provide<CBuffUI>(game),
                 windows.Provide<ProvideInfo>(game, m_titles),
                 windows.AddRows(WindowId::WellPaper, "Hero", [this](Controls& bar) { AddToMainBar(bar); })};
}

void HeroWindows::AddToMainBar(Controls& bar) {
    const auto open = [&game = m_game] { return game.ui.windows.IsShown(ProvideInfo::Id); };
    constexpr Point corner{7, 3};
    const auto toggle = [this] { ToggleProvideInfo(); };
    bar.Buttons(
        {{BarButtonId::HeroInfo,
          corner,
          UpButton,
          toggle,
          {.when = [open] { return !open(); }, .hoverText = ButtonName}},
         {BarButtonId::CloseHeroInfo, corner, DownButton, toggle, {.when = open, .hoverText = ButtonName}}});

    // Two icons above the main bar, with their values.
    constexpr Point signs{758, -44};
    const auto& buffs = m_game.world.own.buff_list;
    const auto at = [&buffs](int number) { return At(buffs, number); };
    const RowOptions shown{
        .count = 2, .step = {-40, 0}, .when = [&buffs](int number) { return number < std::ssize(buffs); }};
    const auto& data = m_game.world.data;
    bar.Pictures(
        {{[at, &data](int number) { return data.itemPictures.Icon(data.itemImages.IconOf(at(number).icon)); },
          signs, shown}});
    bar.HoverTexts({{Rect::at(signs, {30, 30}),
                     [at, &bar](int number) {
                         return "$P$9" + bar.Text(FirstBuff + (at(number).kind - 1), at(number).value1);
                     },
                     shown}});
}

// Only opens when no other window covers its place; some windows only let it close.
void HeroWindows::ToggleProvideInfo() {
    auto& windows = m_game.ui.windows;
    const auto isOpen = [&windows](int id) { return windows.IsShown(id); };
    const int others[] = {WindowId::ItemTrade,   WindowId::ChangeJobs, WindowId::ChannelChatting,
                          WindowId::Fabrication, WindowId::Shop,       WindowId::CStorageUI,
                          WindowId::BaseCamp};
    if (std::ranges::any_of(others, isOpen)) return;
    const bool closes = isOpen(ProvideInfo::Id) || isOpen(WindowId::Lottery);
    windows.ShowWindow(closes ? 0 : ProvideInfo::Values, ProvideInfo::Id);
}

void HeroWindows::RecvKiStrike(PacketReader in) {
    constexpr std::size_t shortLength = 8;
    m_game.world.own.ki_strike = in.length() == shortLength ? in.u16() : in.u32();
}

// Only two kinds have an icon.
void HeroWindows::RecvCharInfoBuff(PacketReader in) {
    constexpr std::uint32_t signs[] = {35000, 46087};
    const int kind = in.u16(), value1 = in.u16(), value2 = in.i16();
    auto& buffs = m_game.world.own.buff_list;
    const auto known = std::ranges::find(buffs, kind, &OwnCharData::Buff::kind);
    if (value1 == 0 || value2 == 0) {
        if (known != buffs.end()) buffs.erase(known);
    } else if (known == buffs.end() && kind >= 1 && kind <= std::ssize(signs)) {
        buffs.push_back({kind, value1, value2, signs[kind - 1]});
    }
}
