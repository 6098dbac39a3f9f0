#include "Framework/Developers/GameCommands.h"

#include "Interface/Dialogs/CHPBar.h"
#include "Interface/Dialogs/CTextListBox.h"
#include "Support/Direction.h"
#include "World/Effects/Blows.h"
#include "World/HeroTravel.h"

namespace {

constexpr const char* BigUsage[] = {
    "/big size [id] [num]",
    "/big skill [id] [num] [on/off]",
    "/big effect [id] [use] [on/off]",
    "/big local [ownerid] [use] [on/off] [x] [y]",
    "/big ui [on/off]",
    "/big uiicon [left/center/right] [num]",
    "/big bar [on/off] [0~100]",
    "/big time [on/off] [0~99]",
    "/big point [on/off] [0~9999999]",
};

int Number(const std::string& word) { return std::atoi(word.c_str()); }
int NumberAt(const CClientCommand::Words& typed, std::size_t place, int usual) {
    return typed.size() > place ? Number(typed[place]) : usual;
}

} // namespace

GameCommands::GameCommands(const Services& services)
    : m_with{services}, m_world{services.game.world}, m_ui{services.game.ui}, m_commands{[this] {
          // Each with the words that it needs; fewer show how it is used.
          struct Row {
              CClientCommand::Name name;
              std::size_t words;
              const char* usage;
              std::function<void(const Words&)> does;
          };
          const auto reload = [this](const Words&) {
              m_with.landscape.ChangeZone(m_world.zones.number(), true);
          };
          const auto npcImage = [this](const Words& typed) {
              m_world.view.npcImage = Number(typed[1]);
              Say(Sprintf("/npcimg %d - OK", m_world.view.npcImage));
          };
          const auto notBuilt = [this](const Words& typed) {
              Say(Sprintf("/%s %s isn't built yet", typed[0], typed[1]));
          };
          const Row rows[] = {
              {{"big"},
               1,
               "",
               [this](const Words&) {
                   for (const auto* line : BigUsage) Say(line);
               }},
              {{"big", "size"},
               4,
               BigUsage[0],
               [this](const Words& typed) {
                   if (auto* one = CharacterBy(typed[2]))
                       one->identity.size = std::clamp(Number(typed[3]), 0, 100);
               }},
              {{"big", "skill"},
               5,
               BigUsage[1],
               [this](const Words& typed) {
                   auto* one = CharacterBy(typed[2]);
                   if (one && m_world.animator.set_char_sub_attack(*one, Number(typed[3]), typed[4] == "on"))
                       Say(Sprintf("skill ok : %d", Number(typed[3])));
               }},
              {{"big", "effect"},
               5,
               BigUsage[2],
               [this](const Words& typed) {
                   auto* one = CharacterBy(typed[2]);
                   if (one && typed[4] == "on")
                       m_world.effects.spawn_effect({.effect = Number(typed[3]), .on = *one});
                   else if (one)
                       m_world.effects.RemoveCharEffect(Number(typed[3]), *one);
               }},
              {{"big", "local"},
               7,
               "/big local [ownerid] [use] [on/off] [x] [y] ([xTo] [yTo])",
               [this](const Words& typed) { BigLocal(typed); }},
              {{"big", "ui"}, 1, "", notBuilt},
              {{"big", "uiicon"}, 1, "", notBuilt},
              {{"big", "bar"},
               3,
               BigUsage[6],
               [this](const Words& typed) {
                   if (typed[2] != "on") return CHPBar::Close(m_ui);
                   CHPBar::ShowRatio(m_ui, static_cast<float>(NumberAt(typed, 3, 100)) / 100);
                   if (const auto bar = m_ui.windows.Find<CHPBar>(CHPBar::Id)) bar->ResetPosition();
               }},
              {{"big", "time"},
               3,
               "/big time [on/off] [0~99] [type]",
               [this](const Words& typed) {
                   CHPBar::ShowTimer(m_ui, typed[2] == "on" ? NumberAt(typed, 3, 70) : 0);
               }},
              {{"big", "name"}, 3, "/big name [str]", [this](const Words& typed) { BigName(typed); }},
              {{"big", "point"}, 3, BigUsage[8], [this](const Words& typed) { BigPoint(typed); }},
              {{"changezone"},
               4,
               "/changezone [zoneNumber] [x] [y]",
               [this](const Words& typed) { ChangeZone(typed); }},
              {{"cleartestmap"}, 1, "", reload},
              {{"testmapclear"}, 1, "", reload},
              {{"ctm"}, 1, "", reload},
              {{"tmc"}, 1, "", reload},
              {{"msg"},
               3,
               "/msg [FormType] [MsgType]",
               [this](const Words& typed) {
                   const auto byte = [&](std::size_t word) {
                       return static_cast<std::uint8_t>(Number(typed[word]));
                   };
                   m_with.game.net.game().DispatchPacket(PacketWriter{226, 12}.u8(byte(1)).u8(byte(2)).u8(0));
               }},
              {{"npcimg"}, 2, "/npcimg [ImgNum 0:off]", npcImage},
              {{"ni"}, 2, "/npcimg [ImgNum 0:off]", npcImage},
              {{"setcharpstate"},
               4,
               "/setcharpstate [name] [pstate] [value]",
               [this](const Words& typed) { SetCharPState(typed); }},
              {{"action"}, 2, "/action at", [](const Words&) {}},
              {{"mana"},
               4,
               "/mana [use] [level] [color]",
               [this](const Words& typed) {
                   m_world.effects.add_overlay_effect(m_world.hero(), Number(typed[1]), Number(typed[2]));
               }},
              {{"setEffectSize"},
               3,
               "/setEffectSize [use] [mul:0 < mul = *, 0 > mul = /]",
               [](const Words&) {}},
              {{"setWeather"},
               2,
               "/setWeather [1:  1:on]",
               [this](const Words& typed) { SetWeather(typed); }},
              {{"cmdall"},
               1,
               "",
               [this](const Words&) {
                   m_with.machine.showBox(BoxKind::Information, "CClientCommand",
                                          m_with.game.chat.commands.Listing());
               }},
          };
          auto hooks = std::make_shared<std::vector<Hook>>();
          for (const auto& row : rows)
              hooks->push_back(m_with.game.chat.commands.Add({{row.name,
                                                               [this, row](const Words& typed) {
                                                                   if (typed.size() < row.words)
                                                                       return Say(row.usage);
                                                                   row.does(typed);
                                                               },
                                                               ForWhom::Developers}}));
          return hooks;
      }()} {}

void GameCommands::Say(std::string_view text) { m_world.notices.add_notice_line(text, NoticeColour::Blue); }

// Counted from 1.
char_type* GameCommands::CharacterBy(const std::string& number) {
    auto* found = m_world.characters.find_char_index_mask28(static_cast<std::uint32_t>(Number(number)) - 1);
    if (!found) Say(Sprintf("%s is wrong", number));
    return found;
}

void GameCommands::BigLocal(const Words& typed) {
    const auto owner = static_cast<std::uint32_t>(Number(typed[2]));
    if (typed[4] != "on") return remove_big_objects(m_world, owner);
    const Point from{Number(typed[5]), Number(typed[6])};
    const Point to = typed.size() > 8 ? Point{Number(typed[7]), Number(typed[8])} : from;
    for (const Point cell : MakeLinePoints(from, to))
        if (!create_big_object(m_world, {.owner = owner, .at = {cell.x, cell.y}, .effect = Number(typed[3])}))
            return Say("Charactor Array is Full");
}

// "[two words]" are one name.
void GameCommands::BigName(const Words& typed) {
    std::string name = typed[2];
    for (std::size_t i = 3; name.starts_with('[') && name.find(']') == name.npos && i < typed.size(); ++i)
        name += " " + typed[i];
    std::erase_if(name, [](char c) { return c == '[' || c == ']'; });
    CHPBar::SetTitle(m_ui, name);
}

void GameCommands::BigPoint(const Words& typed) {
    if (typed[2] != "on") return CTextListBox::Close(m_ui);
    const auto list = CTextListBox::Open(m_ui);
    list->AddLine(Sprintf("%s : %10d", m_ui.texts.GetGameText(428, 0), NumberAt(typed, 3, 0)));
    list->AddLine(Sprintf(FromUtf8("第%d名"), 15));
}

void GameCommands::ChangeZone(const Words& typed) {
    const Cell at{Number(typed[2]), Number(typed[3])};
    if (!m_with.landscape.ChangeZone(Number(typed[1]))) return Say("BadZone");
    set_char_position(m_world.hero(), at);
    m_world.view.arrived = m_world.now();
    m_world.view.camera = CellOrigin(at) - HeroOnScreen;
    m_world.OnArrived();
}

void GameCommands::SetCharPState(const Words& typed) {
    auto* one = m_world.characters.find_char_by_name(typed[1]);
    if (!one) return Say("NoFind");
    const auto index = static_cast<std::size_t>(Number(typed[2]));
    if (index >= one->effects.status.size()) return Say("PState Index Error");
    const int old = std::exchange(one->effects.status[index], Number(typed[3]));
    Say(Sprintf("OK %d -> %d", old, Number(typed[3])));
}

void GameCommands::SetWeather(const Words& typed) {
    const int order = Number(typed[1]);
    m_with.game.option.WeatherEffect = order != 0;
    m_with.orderWeather(order == 0 ? 1 : order); // a clear sky
}
