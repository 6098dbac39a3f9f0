#include "Hero/Titles.h"

#include "World/Overheads.h"

Titles::Titles(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this},
      m_hooks{game.world.OnMerit.Add([this] { Check(); }),
              game.world.OnHero.Add([this] { Wear(m_worn); })} { // the server may have told the title before
    m_packets.Attach({{144, 1, &Titles::RecvCharDegreeTitleSelect}});
    m_places.Attach({{ResetPlace::Collections, [](Titles& titles) {
                          titles.m_worn.reset();
                          titles.m_asked.Forget();
                      }}});
}

std::string Titles::TextOf(int title) const {
    constexpr int names = 384; // group of texts
    return m_game.world.texts.GetGameText(names, title);
}

void Titles::Wear(std::optional<int> title) {
    constexpr std::size_t longest = 12;
    m_worn = title;
    m_game.overheads.titles[m_game.world.hero()].degree.text =
        title ? std::string{CutText(TextOf(*title), longest)} : std::string{};
}

void Titles::TakeOff() {
    const int number = *m_worn + 1;
    m_game.world.log.Print("SEND::P_CHAR_DEGREE_TITLE_CANCEL index %d", number);
    m_game.net.game().Send(PacketWriter{144, 2}.u8(number));
    Wear({});
}

void Titles::Check() {
    if (m_worn && !IsEarned(*m_worn)) TakeOff();
}

// Another title can be requested after the server's answer, or when none has come for a while.
void Titles::Choose(int title) {
    if (IsWorn(title)) return TakeOff();
    const auto now = m_game.world.now();
    if (m_asked.IsOnItsWay(now)) return;
    m_asked.Ask(now);
    m_game.net.game().Send(PacketWriter{144, 1}.u8(title + 1));
}

void Titles::RecvCharDegreeTitleSelect(PacketReader in) {
    const int number = in.u8(); // 0: no title
    if (number > std::ssize(Merits)) return;
    m_asked.Take();
    Wear(number == 0 ? std::nullopt : std::optional{number - 1});
}
