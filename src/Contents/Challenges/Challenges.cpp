/*
 * Keeps the challenges, whose texts Load reads from a file, and applies what the server reports
 * about them. Packets find their challenge by id and change its progress or its reached mark; the
 * window later fetches the outcome through Lines. m_quiet holds back the notices of completion
 * until RecvEnd arrives, and Reset turns it on again.
 */
#include "Challenges/Challenges.h"

#include "Challenges/Challenge.h"
#include "Support/GameText.h"

#include <algorithm>

Challenges::Challenges(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_window{game.ui.windows.Provide<Challenge>(*this)},
      m_places{game.places, *this} {
    m_packets.Attach({
        {117, 2, &Challenges::RecvEnd},
        {117, 3, &Challenges::RecvPoint},
        {117, 4, &Challenges::RecvCompletion},
        {117, 5, &Challenges::RecvIng},
        {117, 6, &Challenges::RecvDelete},
    });
    m_places.Attach(
        {{LoadingPlace::Messages7, &Challenges::Load}, {ResetPlace::Challenges, &Challenges::Reset}});
}

// Each group of texts is a challenge, except for the first one.
void Challenges::Load() {
    TextDeal table;
    if (!table.LoadFile(m_game.world.files.folder, "data\\ext\\misc_07.dat")) return;
    for (const auto& group : table.groups()) {
        Goal goal{static_cast<std::uint32_t>(group.number), table.GetText(group, 0), {}};
        for (int i = 1; i <= group.count; ++i) goal.texts.push_back(table.GetText(group, i));
        m_all.push_back(std::move(goal));
    }
    if (m_all.empty()) return;
    // Copied before the erase, which destroys the group that the name comes from.
    m_reached = m_all.front().name;
    m_all.erase(m_all.begin());
}

// The texts stay loaded, and only what the server has reported is dropped.
void Challenges::Reset() {
    for (Goal& goal : m_all) goal.Forget();
    m_points = {};
    m_quiet = true;
    m_game.ui.windows.ShowWindow(0, Challenge::Id);
}

// The pointer leads into m_all, so it is valid only until that list changes. An unknown id gives
// null, and the packet is then ignored.
Challenges::Goal* Challenges::Find(std::uint32_t id) {
    const auto found = std::ranges::find(m_all, id, &Goal::id);
    return found == m_all.end() ? nullptr : &*found;
}

std::vector<std::string> Challenges::Lines(int first) const {
    constexpr std::size_t enough = 18;
    std::vector<std::string> lines;
    // The limit is tested between challenges and not within one, so the result can exceed 18
    // lines: after 17, a challenge of 5 lines still brings it to 22.
    for (std::size_t i = static_cast<std::size_t>(first); i < m_all.size() && lines.size() < enough; ++i) {
        const Goal& goal = m_all[i];
        lines.push_back((goal.reached ? "$5" : "$8") + goal.name);
        if (goal.reached) {
            lines.push_back(m_reached);
        } else {
            lines.insert(lines.end(), goal.texts.begin(), goal.texts.end());
            for (const Progress& progress : goal.progress) lines.push_back(progress.text);
        }
        lines.emplace_back();
    }
    return lines;
}

void Challenges::RecvEnd() { m_quiet = false; }

// Elements in braces are evaluated from left to right, which fixes the order of the two reads.
void Challenges::RecvPoint(PacketReader in) { m_points = {in.u32(), in.u32()}; }

void Challenges::RecvCompletion(PacketReader in) {
    constexpr TextId hasReached{407, 2};
    Goal* goal = Find(in.u32());
    if (!goal) return;
    goal->reached = true;
    goal->progress.clear();
    if (!m_quiet) m_game.world.Tell(hasReached, NoticeColour::Red, goal->name);
}

void Challenges::RecvIng(PacketReader in) {
    enum Type { Beasts, Points, Steps, Others };
    constexpr std::size_t most = 20, longestName = 79; // more lines don't fit into the window
    Goal* goal = Find(in.u32());
    if (!goal) return;
    // The type decides which numbers count. For beasts, `first` is the number of the beast, and
    // current and total are the progress; for the other types, first and second are the progress.
    const int type = in.u8(), first = in.u16(), second = in.u16(), current = in.i16(), total = in.i16();
    if (type == Beasts) {
        const auto beast = static_cast<std::uint32_t>(first);
        const NpcInfo* info = m_game.world.data.npcs.FindNpcInfo(beast);
        const std::string name{info ? CutText(info->name, longestName) : std::string_view{}};
        m_game.world.log.Print("NPC_Proto : %d, Npc_Name : %s, CurrentCount : %d, TotalCount : %d", beast,
                               GameText{name}, current, total);
        const auto line = Sprintf("$C%s : %d / %d", name, current, total);
        // A beast that is already listed gets a new line in its old place, so the limit of 20
        // holds back new beasts only.
        const auto known = std::ranges::find(goal->progress, beast, &Progress::beast);
        if (known != goal->progress.end())
            known->text = line;
        else if (goal->progress.size() < most)
            goal->progress.push_back({beast, line});
    } else if (type <= Others) {
        if (type != Others) m_game.world.log.Print("CurrentCount : %d, TotalCount : %d", first, second);
        // These types have a single line, which replaces whatever was there. Points with 3 and 10
        // give "$33 / 10": the code $3, then 3 / 10.
        goal->progress = {{0, Sprintf("$%d%d / %d", type == Points ? 3 : 4, first, second)}};
    }
}

void Challenges::RecvDelete(PacketReader in) {
    const std::uint32_t id = in.u8(); // 0: all
    m_game.world.log.Print("Index : %d", id);
    for (Goal& goal : m_all)
        if (id == 0 || goal.id == id) goal.Forget();
}
